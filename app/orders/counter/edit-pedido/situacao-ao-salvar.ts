import { ehRascunho } from '../../movimentos';
import { StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';

export interface SituacaoAoSalvar {
  status: StatusPedido | null;
  imprime: boolean;
  notifica: boolean;
  aviso: string;
}

/** What becomes of an order that the staff saves. `iniciar` sends a new one to the kitchen at once. */
export function situacaoAoSalvar(pedido: Pedido, iniciar: boolean): SituacaoAoSalvar {
  const comeca = ehRascunho(pedido);
  return {
    ...destino(pedido.status, comeca, iniciar),
    // What was added at a table has to reach the kitchen, too.
    imprime: comeca || pedido.tipo === TipoPedido.consumir,
    notifica: comeca,
  };
}

function destino(status: StatusPedido | null, comeca: boolean, iniciar: boolean) {
  if (iniciar) return { status: StatusPedido.andamento, aviso: 'Pedido salvo e enviado para produção.' };
  if (comeca) return { status: StatusPedido.confirmado, aviso: 'Pedido salvo e confirmado com sucesso.' };
  return { status, aviso: 'Pedido salvo com sucesso.' };
}
