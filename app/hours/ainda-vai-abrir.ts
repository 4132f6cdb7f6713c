import { diaDaSemana } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import type { DiaFuncionamento } from './dia-funcionamento';
import { minutosDe, minutosEm } from './hora';

/** Whether a period of today begins later, by the schedule: also one that is switched off. */
export function aindaVaiAbrir(dias: DiaFuncionamento[], agora: Date): boolean {
  const hoje = dias.find(({ numeroDaSemana }) => numeroDaSemana === diaDaSemana(diaEm(agora)));
  return Boolean(hoje?.horariosDia.some(({ inicio }) => minutosDe(inicio) > minutosEm(agora)));
}
