import type { Timestamp } from 'firebase/firestore';

export const StatusHorario = {
  aberto: 'Aberto',
  fechado: 'Fechado',
} as const;
export type StatusHorario = (typeof StatusHorario)[keyof typeof StatusHorario];

/** A shift (`horarios_caixa`): the time in which the business takes orders. The latest one is the current one. */
export interface Horario {
  id: string;
  /** Orders keep it as `data_hora`. Null on a request to open by hand, until the back end opens it. */
  inicio: Timestamp | null;
  /** The planned end while it runs, later the moment at which it closed. A shift opened by hand has no planned end. */
  termino?: Timestamp | null;
  /** Missing on a request to open by hand. */
  status?: StatusHorario;
  /** Orders are paused; the status is then "Fechado". */
  pausado?: boolean;
  /** The services that the pause concerns. */
  pausa?: ServicosPausados;
  /** When the pause ends by itself. */
  fimPausa?: Timestamp | null;
  /** Once it is closed, the back end finishes its orders. */
  finalizarPedidos?: boolean;
  /** Closed by the schedule, not by the staff. */
  fechouAuto?: boolean;
  /** Opened by hand. */
  manual?: boolean;
  /** Orders can be scheduled also while it is paused. */
  agendamento?: boolean;
  /** Its planned end has come: the staff is to be asked whether to close later. */
  exibeAlerta?: boolean;
  /** The opening period it belongs to. */
  horarioId?: string;
}

export interface ServicosPausados {
  entregas: boolean;
  retiradas: boolean;
}

type Situacao = Pick<Horario, 'status' | 'pausado'>;

/** Open or paused: a paused business still takes scheduled orders, and those for the other service. */
export function recebePedidos<Turno extends Situacao>(horario: Turno | null | undefined): horario is Turno {
  return horario?.status === StatusHorario.aberto || estaPausado(horario);
}

/** Whether the shift has ended, and its orders with it. */
export function terminouComPedidos(
  horario: (Situacao & Pick<Horario, 'finalizarPedidos'>) | null | undefined,
): boolean {
  return Boolean(horario?.status && horario.finalizarPedidos) && !recebePedidos(horario);
}

/**
 * Whether an order has come to its end with its shift. What is entered or begun after that waits for the next one, and what is
 * called off then for whoever looks at it.
 */
export function terminouComTurno(
  horario: Horario | null | undefined,
  { ultimoPasso }: { ultimoPasso?: Timestamp },
): boolean {
  const depois = horario?.termino && ultimoPasso && ultimoPasso > horario.termino;
  return terminouComPedidos(horario) && !depois;
}

export function estaPausado(horario: Situacao | null | undefined): boolean {
  return Boolean(horario?.status && horario.pausado);
}
