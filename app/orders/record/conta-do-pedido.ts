import { FormaPagamentoTipo } from '../../core/business-document/local';
import { centavos, decimal, numero } from '../../core/dinheiro';
import { TipoPedido, type Pedido } from './pedido';
import { trocoDoCliente } from './troco';

/**
 * The total of an order is never added up anew: whatever is changed takes its old amount out and puts its new one in.
 * So what an order already carries, such as a discount from the checkout, stays in it.
 */

/** A total and a difference, without the noise of binary fractions: 5.9 + 5.9 + 7.9 is 19.7. */
export function somar(total: number | null | undefined, diferenca: number): number {
  return decimal(numero(total) + diferenca, 6);
}

export function totalNegativo({ valor_total }: Pedido): boolean {
  return centavos(valor_total) < 0;
}

/** The order with another form of payment. Details of the old one do not stay behind. */
export function comForma(pedido: Pedido, forma_pagamento: Pedido['forma_pagamento']): Pedido {
  const { dinheiro, maquininha, pix } = FormaPagamentoTipo;
  return {
    ...pedido,
    forma_pagamento,
    ...(forma_pagamento !== dinheiro && { troco: null, troco_do_cliente: null }),
    ...(forma_pagamento !== maquininha && { tipoCartao: null }),
    ...(forma_pagamento !== pix && { chavePix: null }),
  };
}

/** The order with a discount as typed, or without any; undefined when it would be larger than the total. */
export function comDesconto(pedido: Pedido, digitado: string | null): Pedido | undefined {
  const total = somar(pedido.valor_total, numero(pedido.descontoEquipe));
  const desconto = numero(digitado);
  if (centavos(desconto) > centavos(total)) return undefined;
  const valor_total = Math.max(somar(total, -desconto), 0);
  return comTroco({ ...pedido, descontoEquipe: digitado ? desconto : null, valor_total });
}

export function semDesconto(pedido: Pedido): Pedido {
  const valor_total = somar(pedido.valor_total, numero(pedido.descontoEquipe));
  return comTroco({ ...pedido, descontoEquipe: null, valor_total });
}

/** The order with a surcharge as typed, or without any. */
export function comAcrescimo(pedido: Pedido, digitado: string | null): Pedido {
  const acrescimo = digitado ? numero(digitado) : null;
  const valor_total = somar(pedido.valor_total, (acrescimo ?? 0) - numero(pedido.acrescimo));
  return comTroco({ ...pedido, acrescimo, valor_total });
}

/** Changes to giving a surcharge, or to giving a discount: what was given the other way is taken back. */
export function trocarAjuste(pedido: Pedido, paraAcrescimo: boolean): Pedido {
  if (!pedido.descontoEquipe && !pedido.acrescimo) return pedido;
  const { valor_total, descontoEquipe, acrescimo } = pedido;
  return comTroco(
    paraAcrescimo
      ? { ...pedido, descontoEquipe: 0, valor_total: somar(valor_total, numero(descontoEquipe)) }
      : { ...pedido, acrescimo: 0, valor_total: somar(valor_total, -numero(acrescimo)) },
  );
}

/** Brings what follows from the total up to date: the service charge at a table, and the change. */
export function atualizarConta(pedido: Pedido): Pedido {
  return comTroco(comTaxaDeServico({ ...pedido, valor_total: somar(pedido.valor_total, 0) }));
}

/** The order served in another way. What was charged for service at the table stays there. */
export function comTipo(pedido: Pedido, tipo: TipoPedido): Pedido {
  const levanta = pedido.tipo === TipoPedido.consumir && tipo !== TipoPedido.consumir;
  return atualizarConta({ ...(levanta ? comAcrescimo(pedido, null) : pedido), tipo });
}

/** Chooses whether the service charge is given in reais or in percent. It then has to be given anew. */
export function trocarTaxaDeServico(pedido: Pedido, acrescimoReais: boolean): Pedido {
  return atualizarConta({ ...pedido, acrescimoReais, valorAcrescimo: 0 });
}

/** Of what was ordered: a discount takes off what was typed, and none of the service. */
function comTaxaDeServico(pedido: Pedido): Pedido {
  if (pedido.tipo !== TipoPedido.consumir) return pedido;
  const { acrescimoReais, descontoEquipe } = pedido;
  const total = somar(pedido.valor_total, -numero(pedido.acrescimo));
  const taxa = numero(pedido.valorAcrescimo);
  const acrescimo = acrescimoReais ? taxa : decimal((somar(total, numero(descontoEquipe)) * taxa) / 100, 6);
  return { ...pedido, acrescimo, valor_total: somar(total, acrescimo) };
}

function comTroco(pedido: Pedido): Pedido {
  if (pedido.forma_pagamento !== FormaPagamentoTipo.dinheiro) return pedido;
  return { ...pedido, troco_do_cliente: trocoDoCliente(pedido) };
}
