import { HORA } from '../core/forms/padroes';
import type { HorarioDia, HorarioVenda } from './dia-funcionamento';
import { duracao, horaDe, minutosDe } from './hora';

type Periodo = Pick<HorarioDia, 'inicio' | 'termino'>;

/** Cuts a period into slots of equal length. A rest that is shorter gets none. */
export function gerarVendas(
  { inicio, termino }: Periodo,
  intervalo: number,
  { agendamento, maximo }: Pick<HorarioVenda, 'agendamento' | 'maximo'>,
): HorarioVenda[] {
  const minutos = Math.max(1, Math.floor(intervalo) || 1);
  const limite = (indice: number) => horaDe(minutosDe(inicio) + indice * minutos);
  return Array.from({ length: Math.floor(duracao(inicio, termino) / minutos) }, (_, i) => ({
    inicio: limite(i),
    termino: limite(i + 1),
    agendamento,
    maximo: { ...maximo },
  }));
}

/** What is wrong with the hours chosen for slots: they must lie within the opening period. */
export function erroNoHorario(escolhido: Periodo, permitido: Periodo): 'inicio' | 'termino' | 'ambos' | undefined {
  const [inicio, termino, minimo, maximo] = [
    escolhido.inicio,
    escolhido.termino,
    permitido.inicio,
    permitido.termino,
  ].map(minutosDe) as [number, number, number, number];
  // Past midnight the end counts on the next day, and the start on the same.
  const virada = minimo > maximo ? 24 * 60 : 0;
  if (!HORA.test(escolhido.inicio) || inicio < minimo) return 'inicio';
  if (!HORA.test(escolhido.termino) || termino + virada > maximo + virada) return 'termino';
  return inicio > termino + virada ? 'ambos' : undefined;
}
