/*
 * Works out from the status and the time stamps of an order which steps it has reached. While the
 * order is on its way or finished, the status decides and the stamps only supply the times; for
 * the other statuses a step counts only if it has a stamp of its own.
 */
import type { Timestamp } from 'firebase/firestore';
import { StatusPedido, TipoPedido, type Pedido } from '../../../record/pedido';

/** One step on the order's way: whether it was reached, and when, as far as that is known. */
export interface Passo {
  ok: boolean;
  /**
   * May be missing even when ok is true.
   */
  data?: Timestamp | null;
}
/**
 * A step that is left out has not been reached, or does not belong to this kind of order.
 */
export type Progresso = Partial<
  Record<'novo' | 'confirmado' | 'andamento' | 'entrega' | 'retirar' | 'finalizado', Passo>
>;

/** How far the order has come. Steps may be skipped; each then shows the time of the one after it. */
export function progressoDoPedido(pedido: Pedido): Progresso {
  const { status, tipo, data_insercao, data_confirmacao, data_producao, data_entrega, dataRetirar } = pedido;
  const { data_finalizado } = pedido;
  const novo = feito(data_insercao);
  // An order taken straight into production at 12:10 shows 12:10 for its confirmation too.
  const confirmado = feito(data_confirmacao ?? data_producao);
  // Leaving the house means delivery or pick-up, depending on the type.
  const saida = tipo === TipoPedido.entregar ? data_entrega : dataRetirar;
  const producao = data_producao ?? saida;
  switch (status) {
    case StatusPedido.confirmado:
      return { novo, confirmado: feito(data_confirmacao) };
    case StatusPedido.andamento:
      return { novo, confirmado, andamento: feito(data_producao) };
    case StatusPedido.entregando:
      return { novo, confirmado, andamento: feito(producao), entrega: feito(data_entrega) };
    case StatusPedido.prontoRetirar:
      return { novo, confirmado, andamento: feito(producao), retirar: feito(dataRetirar) };
    case StatusPedido.finalizado:
      return {
        novo,
        confirmado: feito(data_confirmacao),
        andamento: feito(producao ?? data_finalizado),
        [tipo === TipoPedido.entregar ? 'entrega' : 'retirar']: feito(saida ?? data_finalizado),
        finalizado: feito(data_finalizado),
      };
    // A status such as cancelled does not tell how far the order had come, so the stamps have to.
    default:
      return {
        novo,
        confirmado: seCarimbado(data_confirmacao),
        andamento: seCarimbado(data_producao),
        entrega: seCarimbado(data_entrega),
        retirar: seCarimbado(dataRetirar),
      };
  }
}

function feito(data: Timestamp | null | undefined): Passo {
  return { ok: true, data };
}

function seCarimbado(data: Timestamp | null | undefined): Passo {
  return { ok: Boolean(data), data };
}
