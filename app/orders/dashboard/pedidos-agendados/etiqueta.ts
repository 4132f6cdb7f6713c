import { quantos } from '../../../core/quantos';
import { diaEm } from '../../../core/time/fuso';

/** How near a booked slot is. */
export interface Etiqueta {
  texto: string;
  nivel: 'danger' | 'warning' | 'success';
}

/** Counted in calendar days, with every month as 30. */
export function etiqueta(inicio: Date, agora: Date): Etiqueta {
  const dias = diasDe30(diaEm(inicio)) - diasDe30(diaEm(agora));
  if (dias > 7) return { texto: '+7 dias', nivel: 'success' };
  // A device whose clock runs ahead may already have the next day.
  if (dias <= 0) return { texto: 'Em breve', nivel: 'danger' };
  return { texto: quantos(dias, 'dia'), nivel: 'warning' };
}

function diasDe30(data: string): number {
  const [ano, mes, dia] = data.split('-').map(Number);
  return (ano! * 12 + mes!) * 30 + dia!;
}
