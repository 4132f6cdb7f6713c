import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { dentroDaJanela, type Janela } from '../../../app/core/time/janela';
import { Refusal } from '../frame/api';
import type { Documents, Found } from '../frame/documents';

/** What a report on orders is asked for: moments, as JSON writes them. */
export const DO_PERIODO = { inicio: 'text', termino: 'text', localId: 'id' } as const;

interface Alcance {
  localId: string;
  inicio: string;
  termino: string;
  /** By when they were placed; otherwise by when their shift began. */
  porInsercao?: boolean;
}

/** The finished and paid orders of a period, with these members, in parts between which others get their turn. */
export function vendasDoPeriodo<Membro extends keyof Pedido>(
  documents: Documents,
  { localId, inicio, termino, porInsercao }: Alcance,
  only: readonly Membro[],
): AsyncGenerator<Found<Pick<Pedido, Membro>>[]> {
  return documents.findInSlices<Pick<Pedido, Membro>>(`locais/${localId}/pedidos`, {
    where: { status: StatusPedido.finalizado, pago: true },
    orderBy: porInsercao ? 'data_insercao' : 'data_hora',
    // As the app looks for them, whose index serves here, too.
    descending: true,
    from: momento(inicio),
    // The last moment counts.
    until: new Date(momento(termino).getTime() + 1),
    only: [...only],
  });
}

/** Says of an order whether it was placed in that part of a day; without both times, every one was. */
export function naJanela({ de, ate }: Partial<Janela>, fuso: string | null | undefined) {
  return ({ data_insercao }: { data_insercao?: Date | null }): boolean =>
    !de || !ate || Boolean(data_insercao && dentroDaJanela(data_insercao, { de, ate }, fuso));
}

/** A moment as JSON writes it. Whoever is still typing a year may ask for one that no calendar has. */
export function momento(texto: string): Date {
  const data = new Date(texto);
  if (!/^[12]\d{3}-/.test(texto) || Number.isNaN(data.getTime())) throw new Refusal(400, 'Dados incorretos: período.');
  return data;
}
