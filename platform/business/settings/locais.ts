import type { Business } from '../business';

/** Screens write the business document whole, often from a copy made before these were set. */
const DA_PLATAFORMA = ['mediaAvaliacoes', 'defNotaFiscal.idFocusNFe', 'defNotaFiscal.hooks'];

export function locais({ duties }: Business): void {
  duties.keep('locais', DA_PLATAFORMA);
}
