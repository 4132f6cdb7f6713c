import { encerrado } from '../../orders/movimentos';
import { rotuloDoTipo } from '../../orders/record/rotulo-do-tipo';
import { StatusEntrega, type Pedido } from '../../orders/record/pedido';

const A_CONFIRMAR: Pedido['st_entrega'][] = [StatusEntrega.novoBairro, StatusEntrega.distanciaMaior];

/** How the customer gets his order, or got it, or would have got it. */
export function tipoNoHistorico(pedido: Pedido): string {
  const aConfirmar = A_CONFIRMAR.includes(pedido.st_entrega) && !encerrado(pedido);
  return aConfirmar ? 'Entrega a confirmar' : rotuloDoTipo(pedido);
}
