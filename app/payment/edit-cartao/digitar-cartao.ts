import type { MaskitoOptions } from '@maskito/core';

/** Four by four; the fifteen digits of some cards go by 4, 6 and 5. */
export const numeroDoCartao: MaskitoOptions = {
  mask: /^[\d ]*$/,
  postprocessors: [({ value, selection }) => noFim(agruparNumero(value), value, selection)],
};

/** "12/27", once all four digits are there. */
export const vencimento: MaskitoOptions = {
  mask: /^[\d/]*$/,
  postprocessors: [({ value, selection }) => noFim(separarVencimento(value), value, selection)],
};

/** As it is printed: capitals without accents. */
export const nomeImpresso: MaskitoOptions = {
  mask: /^.*$/,
  postprocessors: [({ value, selection }) => noFim(nomeNoCartao(value), value, selection)],
};

export const codigoDeSeguranca: MaskitoOptions = { mask: /^\d{0,4}$/ };

export function agruparNumero(texto: string): string {
  const digitos = texto.replace(/\D/g, '').slice(0, 16);
  if (digitos.length === 15) return digitos.replace(/(.{4})(.{6})(.{5})/, '$1 $2 $3');
  return digitos.replace(/(.{4})(?=.)/g, '$1 ');
}

export function separarVencimento(texto: string): string {
  const digitos = texto.replace(/\D/g, '').slice(0, 4);
  return digitos.length === 4 ? `${digitos.slice(0, 2)}/${digitos.slice(2)}` : digitos;
}

export function nomeNoCartao(texto: string): string {
  const semAcentos = texto.normalize('NFD').replace(/\p{M}/gu, '');
  return semAcentos.replace(/[^a-zA-Z\s]/g, '').toUpperCase();
}

/** Where the cursor goes on after the text has changed its shape: as far from the end as before. */
function noFim(novo: string, antes: string, [inicio, fim]: readonly [number, number]) {
  const lugar = (posicao: number) => Math.max(novo.length - (antes.length - posicao), 0);
  return { value: novo, selection: [lugar(inicio), lugar(fim)] as const };
}
