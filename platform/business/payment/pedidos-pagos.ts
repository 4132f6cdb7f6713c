import { comLinhas, type Carrinho } from '../../../app/checkout/carrinho';
import { destinoDepoisDoPix } from '../../../app/checkout/destino-do-pedido';
import { Recusa } from '../../../app/core/recusa';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPagamento, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Found } from '../frame/documents';
import { attemptEach } from '../frame/timetable';
import { ultimoTurno } from '../hours/turno';
import { antesDaLoja } from '../orders/com-a-loja';
import { Cobrancas, type PagamentoGuardado } from './cobrancas';

/** Within this time the app places a paid order by itself, unless its connection was lost. */
const FOLGA_MS = 2 * 60 * 1000;
const SEM_PEDIDO = 'pagos-sem-pedido/';

/** An order that was paid in the app reaches the business, whatever becomes of the customer's phone. */
export function pedidosPagos(business: Business): void {
  const { clock, documents, duties, memory, timetable } = business;
  const cobrancas = new Cobrancas(business);

  duties.complete<Pedido>('pedidos', (change) => {
    const { after, byClient, local, id } = change;
    if (!antesDaLoja(after)) return;
    const pagouNoApp = (after.pendenteNovo || after.pendenteAgendamento) && cobrancas.cobrem(local, id, after);
    if (!pagouNoApp && !pagaNaLoja(after)) return;
    const colocado = { ...(pagouNoApp && { pago: true }), pendenteNovo: false, pendenteAgendamento: false };
    if (after.pendenteAgendamento && after.agendamento) {
      return change.set({ ...colocado, status: StatusPedido.agendado });
    }
    // The staff's list of a shift finds its orders by this date, and the payment may have taken until the next one. Whoever
    // saves an order himself brings it there anyway.
    const { inicio } = (!byClient && ultimoTurno(documents, local)) || {};
    change.set({ ...colocado, ...(inicio && { data_hora: inicio }), status: StatusPedido.novo });
  });

  // Money that no order has come of yet is looked after until it has brought one, or has gone back.
  duties.follow<PagamentoGuardado>('pagamentos', ({ before, after, local }) => {
    const entrou = after?.status === StatusPagamento.confirmado && before?.status !== StatusPagamento.confirmado;
    if (entrou) memory.set(`${SEM_PEDIDO}${local}/${after.pedido}`, clock.now());
  });

  timetable.every(10, () => {
    const limite = clock.now().getTime() - FOLGA_MS;
    attemptEach(memory.keys(SEM_PEDIDO), (chave) => {
      if (Date.parse(memory.get(chave)!) > limite) return;
      const [local, id] = chave.slice(SEM_PEDIDO.length).split('/') as [string, string];
      const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
      if (pedido && antesDaLoja(pedido)) colocarOuDevolver(local, { ...pedido, id });
      memory.remove(chave);
    });
  });

  function colocarOuDevolver(local: string, pedido: Found<Pedido>): void {
    const caminho = `locais/${local}/pedidos/${pedido.id}`;
    const colocado = cobrancas.cobrem(local, pedido.id, pedido) && colocar(caminho, pedido);
    if (colocado) return esvaziarCarrinho(local, pedido);
    documents.together(() => {
      cobrancas.desfazer(local, pedido.id);
      documents.update(caminho, { pago: false });
    });
  }

  /** False when the business can no longer take it. */
  function colocar(caminho: string, pedido: Found<Pedido>): boolean {
    try {
      documents.update(caminho, destinoDepoisDoPix(pedido));
      return true;
    } catch (erro) {
      if (!(erro instanceof Recusa)) throw erro;
      return false;
    }
  }

  /** Otherwise the customer finds there what he has paid for, and orders it again. */
  function esvaziarCarrinho(local: string, { cliente, produtos }: Pick<Pedido, 'cliente' | 'produtos'>): void {
    const pedidas = new Set(produtos?.map(({ id }) => id));
    const carrinhos = `locais/${local}/carrinhos`;
    attemptEach(documents.find<Carrinho>(carrinhos, { where: { uid: cliente?.uid ?? '' } }), (carrinho) => {
      const restantes = carrinho.produtos.filter(({ id }) => !pedidas.has(id));
      if (restantes.length === carrinho.produtos.length) return;
      const { total } = comLinhas(carrinho, restantes);
      documents.update(`${carrinhos}/${carrinho.id}`, { produtos: restantes, total });
    });
  }
}

/** Instead of the PIX that it waits for. The kitchen makes it then, and nobody calls it off with its PIX. */
function pagaNaLoja({ status, pago, forma_pagamento }: Pick<Pedido, 'status' | 'pago' | 'forma_pagamento'>): boolean {
  const combinou = Boolean(pago || forma_pagamento) && !pagaPeloApp(forma_pagamento);
  return status === StatusPedido.aguardandoPagamento && combinou;
}
