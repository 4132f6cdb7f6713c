import { quantos } from '../../../core/quantos';

/** "02:01" as "2 horas e 1 minuto"; nothing for no time at all. */
export function porExtenso(tempo: string | null | undefined): string {
  const [horas, minutos] = lerTempo(tempo);
  return [horas && quantos(horas, 'hora'), minutos && quantos(minutos, 'minuto')].filter(Boolean).join(' e ');
}

/** Whether somebody would get the same answer again after less than ten minutes. */
export function curtoDemais(tempo: string | null | undefined): boolean {
  const [horas, minutos] = lerTempo(tempo);
  return !horas && Boolean(minutos && minutos < 10);
}

function lerTempo(tempo: string | null | undefined): (number | undefined)[] {
  return /^\d{2}:\d{2}$/.test(tempo ?? '') ? tempo!.split(':').map(Number) : [];
}
