import { Segmento } from '../core/business-document/config-local';

const REVENDEM: (Segmento | undefined)[] = [Segmento.comercio, Segmento.sacolao, Segmento.outros];

/** Whether the shop sells what it has bought: it has no ingredients, flavours or tables. */
export function soRevende(segmento: Segmento | undefined): boolean {
  return REVENDEM.includes(segmento);
}
