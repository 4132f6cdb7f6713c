const TIPOS_DE_RUA = /^(Área|Av|Avenida|Campo|Colônia|Estrada|R|Rua|Travessa|Trecho|Trevo|Via)$/;

/** What a search text asks for: a postal code, a place, or nothing yet. */
export function lerBusca(texto: string): 'cep' | 'lugar' | 'nada' {
  if (!texto.trim()) return 'nada';
  if (/^\d*$/.test(texto.replace('-', '').replace(/\s/g, ''))) return 'cep';
  const palavras = texto.split(' ').filter(Boolean);
  // The beginning of any street name.
  return palavras.length === 1 && TIPOS_DE_RUA.test(palavras[0]!.replace(/[.,]/g, '')) ? 'nada' : 'lugar';
}
