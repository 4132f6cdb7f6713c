import { isDeepStrictEqual } from 'node:util';
import { destinoDoPedido } from '../../../app/checkout/destino-do-pedido';
import { pedidoGratis } from '../../../app/checkout/total-do-pedido';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { ehRascunho } from '../../../app/orders/movimentos';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { comALoja } from '../orders/com-a-loja';
import { aCobrar } from '../payment/a-cobrar';
import type { Conta } from '../payment/cobrancas';
import type { Desejo } from './desejo';

type Situacao = Pick<Pedido, 'status' | 'pago' | 'forma_pagamento' | 'pendenteNovo' | 'pendenteAgendamento'>;

/** Whether the customer asks the business for nothing yet. `guardado` is the order as it is stored. */
export function ficaRascunho(desejo: Desejo, guardado: Pick<Pedido, 'status'> | undefined): boolean {
  return ehRascunho(desejo) && !comALoja(guardado);
}

/**
 * Where the order stands after its customer has saved it, and how it is paid. What was paid in the app the charges say,
 * and not the order itself.
 */
export function situacaoDoPedido(desejo: Desejo, pedido: Pedido, conta: Conta, guardado: Pedido | undefined): Situacao {
  const total = centavos(aCobrar(pedido));
  const depois = ficaParaDepois(pedido, guardado);
  // For what was free nobody has agreed on a way to pay.
  const combinado = comALoja(guardado) && !guardado?.pago ? guardado : undefined;
  const rascunho = ficaRascunho(desejo, guardado);
  const escolhida = desejo.forma_pagamento ?? null;
  const online = pagaPeloApp(escolhida);
  const colocado = {
    status: rascunho ? StatusPedido.emCadastro : depois ? StatusPedido.agendado : StatusPedido.novo,
    pendenteNovo: false,
    pendenteAgendamento: false,
  };
  if (conta.pago && centavos(conta.pago) === total) {
    return { ...colocado, pago: true, forma_pagamento: conta.forma ?? FormaPagamentoTipo.online };
  }
  const pixAberto = conta.aberto > 0 && centavos(conta.aberto) === total;
  if (pixAberto && esperaPix(desejo)) {
    const status = depois ? StatusPedido.emCadastro : StatusPedido.aguardandoPagamento;
    const espera = { status, pendenteNovo: !depois, pendenteAgendamento: depois };
    return { ...espera, pago: false, forma_pagamento: FormaPagamentoTipo.pixOnline };
  }
  if (rascunho) return { ...colocado, pago: false, forma_pagamento: escolhida };
  if (pedidoGratis(pedido)) {
    return { ...colocado, pago: true, forma_pagamento: online ? null : escolhida };
  }
  if (desejo.status === StatusPedido.aguardandoPagamento || (online && !combinado)) {
    throw new Recusa('O pagamento ainda não foi confirmado.');
  }
  // An order that the business has already is paid for as it was agreed, until the other payment has come.
  return { ...colocado, pago: false, forma_pagamento: online ? combinado!.forma_pagamento : escolhida };
}

/** Once the day of its slot has come, the business has called the order, which does not go back. */
function ficaParaDepois(pedido: Pedido, guardado: Pedido | undefined): boolean {
  const chamado = guardado?.status === StatusPedido.novo && isDeepStrictEqual(pedido.agendamento, guardado.agendamento);
  return destinoDoPedido(pedido) === StatusPedido.agendado && !chamado;
}

/** With an automatic PIX an order waits outside the kitchen; one for another day does so as a draft. */
function esperaPix({ status, forma_pagamento, pendenteAgendamento }: Desejo): boolean {
  const { pixOnline } = FormaPagamentoTipo;
  const outroDia = status === StatusPedido.emCadastro && pendenteAgendamento;
  return (
    status === StatusPedido.aguardandoPagamento || Boolean(outroDia && (forma_pagamento ?? pixOnline) === pixOnline)
  );
}
