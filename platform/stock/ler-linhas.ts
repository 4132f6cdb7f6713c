import { Refusal } from '../business/frame/api';
import type { Data } from '../business/frame/plain-values';

/** The lines that a request brings. What stands in them is still to be looked at. */
export function lerLinhas(linhas: unknown): Data[] {
  if (Array.isArray(linhas) && linhas.every((linha) => linha && typeof linha === 'object')) return linhas as Data[];
  throw new Refusal(400, 'Dados incorretos.');
}
