/*
 * Builds the bill of an order as a list of labelled, formatted amounts. Each row comes with a
 * condition, and those that fail are filtered out at the end; only the total is always there. The
 * amounts are taken from the order as stored, and only the subtotal is summed up from its lines.
 */
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { centavos, dinheiro, numero } from '../../../../core/dinheiro';
import { faltaPagar, jaPago } from '../../../record/partes-pagas';
import { TipoPedido, type Pedido } from '../../../record/pedido';
import { somaDasLinhas } from '../../../record/soma-das-linhas';

/** A row of the bill. */
export interface Valor {
  rotulo: string;
  valor: string;
  forte?: boolean;
}

/** The bill from its subtotal to the change, with the rows that have something to say. */
export function valoresDoPedido(pedido: Pedido): Valor[] {
  const { produtos, tipo, valor_total, valor_entrega, acrescimo, descontoEquipe, desc, cupom } = pedido;
  const { troco_do_cliente, forma_pagamento, pago } = pedido;
  const subtotal = somaDasLinhas(produtos);
  // An order paid in full shows no part payments, so both rows about them fall away.
  const pagoAntes = pago ? 0 : jaPago(pedido);
  const emDinheiro = forma_pagamento === FormaPagamentoTipo.dinheiro;
  // The subtotal appears only if it differs from the total in cents: lines of 1000 with a total of
  // 1028 show it, lines of 10 and 20 with a total of 30 do not. The delivery fee stays even at
  // zero, to tell the customer that it is free.
  const linhas: (Valor | false)[] = [
    centavos(subtotal) !== centavos(valor_total) && { rotulo: 'Subtotal', valor: dinheiro(subtotal), forte: true },
    tipo === TipoPedido.entregar && { rotulo: 'Taxa de Entrega', valor: dinheiro(valor_entrega) },
    Boolean(numero(acrescimo)) && { rotulo: 'Acréscimo', valor: dinheiro(acrescimo) },
    Boolean(numero(descontoEquipe)) && { rotulo: 'Desconto', valor: `- ${dinheiro(descontoEquipe)}` },
    numero(desc) > 0 && { rotulo: 'Fidelidade', valor: `- ${dinheiro(desc)}`, forte: true },
    numero(cupom) > 0 && { rotulo: 'Cupom de Desconto', valor: `- ${dinheiro(cupom)}`, forte: true },
    { rotulo: 'Total', valor: dinheiro(valor_total), forte: true },
    pagoAntes > 0 && { rotulo: 'Já pago', valor: `- ${dinheiro(pagoAntes)}` },
    pagoAntes > 0 && { rotulo: 'Falta pagar', valor: dinheiro(faltaPagar(pedido)), forte: true },
    numero(troco_do_cliente) > 0 && emDinheiro && { rotulo: 'Troco', valor: dinheiro(troco_do_cliente) },
  ];
  return linhas.filter((linha) => linha !== false);
}
