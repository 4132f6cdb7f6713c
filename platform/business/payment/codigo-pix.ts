interface DadosDoPix {
  /** Who receives it. */
  nome: string;
  cidade: string;
  valor: number;
  /** Names the charge to the acquirer. */
  cobranca: string;
}

/** The text that a banking app reads, from the QR code or pasted, in the format of Brazil's central bank. */
export function codigoPix({ nome, cidade, valor, cobranca }: DadosDoPix): string {
  const codigo = [
    campo('00', '01'),
    campo('26', campo('00', 'br.gov.bcb.pix') + campo('25', `pix.example.com/${cobranca}`)),
    campo('52', '0000'),
    campo('53', '986'),
    campo('54', valor.toFixed(2)),
    campo('58', 'BR'),
    campo('59', semAcentos(nome, 25)),
    campo('60', semAcentos(cidade, 15)),
    campo('62', campo('05', '***')),
    '6304',
  ].join('');
  return codigo + somaDeControle(codigo);
}

function campo(id: string, valor: string): string {
  return id + String(valor.length).padStart(2, '0') + valor;
}

function semAcentos(texto: string, tamanho: number): string {
  const simples = texto.normalize('NFD').replace(/[^\x20-\x7e]/g, '');
  return simples.slice(0, tamanho).trim() || '-';
}

/** CRC-16/CCITT-FALSE, in four hexadecimal digits. */
export function somaDeControle(texto: string): string {
  let soma = 0xffff;
  for (const byte of new TextEncoder().encode(texto)) {
    soma ^= byte << 8;
    for (let i = 0; i < 8; i++) soma = (soma & 0x8000 ? (soma << 1) ^ 0x1021 : soma << 1) & 0xffff;
  }
  return soma.toString(16).toUpperCase().padStart(4, '0');
}
