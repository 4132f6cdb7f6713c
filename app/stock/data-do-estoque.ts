import { dataLegivel } from '../core/time/calendario';
import { diaEm, horaEm } from '../core/time/fuso';

/** A date of the stock, which comes as JSON has it: "31/01/2026 08:15". */
function dataDoEstoque(texto: string): string {
  const momento = new Date(texto);
  return `${dataLegivel(diaEm(momento))} ${horaEm(momento)}`;
}

export function dataComSegundos(texto: string | undefined): string {
  // Seconds are the same in every time zone.
  return texto ? `${dataDoEstoque(texto)}:${new Date(texto).toISOString().slice(17, 19)}` : '';
}

/** As the stock is told it, by the clock of the business: "2026-01-31 08:15". */
export function paraOEstoque(momento: Date): string {
  return `${diaEm(momento)} ${horaEm(momento)}`;
}
