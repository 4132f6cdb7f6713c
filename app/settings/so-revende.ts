import { Segmento, type ConfigLocal } from '../core/business-document/config-local';

const REVENDEM: ConfigLocal['segmento'][] = [Segmento.comercio, Segmento.sacolao, Segmento.outros];

/** Whether the shop sells what it has bought: it has no ingredients, flavours or tables. */
export function soRevende(segmento: ConfigLocal['segmento']): boolean {
  return REVENDEM.includes(segmento);
}
