import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { decimal, numero } from '../../../core/dinheiro';
import { trocarTaxa } from '../../../delivery/trocar-taxa';
import { StatusEntrega, type Pedido } from '../../pedido';

/** What a delivery fee that the staff has decided on changes in the order; null is a free delivery. */
export function taxaDecidida(pedido: Pedido, taxa: number | null): Partial<Pedido> {
  const comTaxa = trocarTaxa(pedido, taxa ?? 0, taxa === null ? StatusEntrega.gratis : StatusEntrega.novoOk);
  const { forma_pagamento, troco } = pedido;
  if (forma_pagamento !== FormaPagamentoTipo.dinheiro || !troco) return comTaxa;
  return { ...comTaxa, troco_do_cliente: decimal(numero(troco) - comTaxa.valor_total) };
}
