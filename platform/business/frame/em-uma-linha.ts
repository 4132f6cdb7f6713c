import { isRecord } from './plain-values';

/** Those that command a printer, turn the writing round or, in a name, break the line. */
const SINAIS_DE_CONTROLE = /[\p{Cc}\u2028-\u202e\u2066-\u2069]+/gu;

/** Whatever shows as a gap, also such as no keyboard has: by the blanks, others know where a name ends. */
const LACUNAS = /[\p{Zs}\u115f\u1160\u2800\u3164\uffa0]/gu;

/** What commands a printer is no part of a text. */
export function emUmaLinha(texto: string): string {
  return texto.replace(SINAIS_DE_CONTROLE, ' ').replace(LACUNAS, ' ');
}

/** Whether anything of it can be read. Some signs have no width. */
export function legivel(texto: string | null | undefined): boolean {
  return /[\p{L}\p{N}]/u.test(emUmaLinha(texto ?? ''));
}

/** In one line, each text in a value, such as an address. */
export function textosEmUmaLinha<Valor>(valor: Valor): Valor {
  if (typeof valor === 'string') return emUmaLinha(valor) as Valor;
  if (Array.isArray(valor)) return valor.map(textosEmUmaLinha) as Valor;
  if (!isRecord(valor)) return valor;
  return Object.fromEntries(Object.entries(valor).map(([nome, membro]) => [nome, textosEmUmaLinha(membro)])) as Valor;
}
