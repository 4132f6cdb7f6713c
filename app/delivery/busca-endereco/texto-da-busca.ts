import type { Endereco } from '../../core/business-document/endereco';

const TIPOS_DE_RUA = /^(Área|Av|Avenida|Campo|Colônia|Estrada|R|Rua|Travessa|Trecho|Trevo|Via)$/;

/** What a search text asks for: a postal code, a place, or nothing yet. */
export function lerBusca(texto: string): 'cep' | 'lugar' | 'nada' {
  if (!texto.trim()) return 'nada';
  if (/^\d*$/.test(texto.replace('-', '').replace(/\s/g, ''))) return 'cep';
  const palavras = texto.split(' ').filter(Boolean);
  // The beginning of any street name.
  return palavras.length === 1 && TIPOS_DE_RUA.test(palavras[0]!.replace(/[.,]/g, '')) ? 'nada' : 'lugar';
}

/** What a text such as "Rua Nova 77, Centro, Curitiba, PR" tells of an address. The door may have a comma before it. */
export function lerEndereco(texto: string): Partial<Endereco> {
  const [rua = '', ...resto] = texto.split(',').map((parte) => parte.trim());
  const depoisDaVirgula = /^\d+\s?[a-z]?$/i.test(resto[0] ?? '') ? resto.shift() : undefined;
  const [, nome, porta] = /^(.*\S)\s+(\d+[a-z]?)$/i.exec(rua) ?? [];
  // "Rua 15" is the name of a street.
  const noFim = nome && !new RegExp(TIPOS_DE_RUA, 'i').test(nome.replace('.', '')) && !depoisDaVirgula;
  const numero = depoisDaVirgula ?? (noFim ? porta : undefined);
  const [bairro, cidade, uf] = resto;
  return {
    logradouro: noFim ? nome : rua,
    ...(numero && { numero }),
    ...(bairro && { bairro }),
    ...(cidade && { cidade }),
    ...(uf && { uf }),
  };
}
