import { FormaPagamentoTipo } from '../core/business-document/local';
import { TipoPedido, type Pedido } from '../orders/record/pedido';
import { trocoDoCliente } from '../orders/record/troco';
import { pedidoGratis, totalDoPedido } from './total-do-pedido';

const { dinheiro, maquininha, online, pix } = FormaPagamentoTipo;

/**
 * The order with everything in it that follows from the rest: its total, its change, and nothing that belongs to a
 * choice the customer has taken back. `reducaoDoCupom` is what the coupon takes off.
 */
export function ajustarPedido(pedido: Pedido, reducaoDoCupom: number): { pedido: Pedido; reducao: number } {
  const escolhido = { ...pedido, ...sobrasDoPedido(pedido) };
  const { reducao, ...total } = totalDoPedido(escolhido, reducaoDoCupom);
  // A coupon that is worth more than the order has given no more than that.
  const somado = { ...escolhido, ...total, ...(escolhido.cupom && { cupom: reducao }) };
  const pago = pedidoGratis(somado) ? { ...somado, cartaoPagamento: null, troco: null } : somado;
  return { pedido: { ...pago, troco_do_cliente: trocoDoCliente(pago) }, reducao };
}

/** What belongs to a choice that the customer has taken back, emptied. */
export function sobrasDoPedido({ tipo, forma_pagamento: forma }: Pick<Pedido, 'tipo' | 'forma_pagamento'>) {
  return {
    ...(tipo !== TipoPedido.entregar && { endereco_entrega: null, valor_entrega: 0, st_entrega: null }),
    ...(tipo !== TipoPedido.levar && { enderecoRetirar: null }),
    ...(forma !== maquininha && { tipoCartao: null }),
    ...(forma !== pix && { chavePix: null }),
    ...(forma !== online && { cartaoPagamento: null }),
    ...(forma !== dinheiro && { troco: null }),
  };
}
