import { efeitoDe } from '../../../app/orders/movimentos';
import { StatusPagamento, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { Cobrancas } from './cobrancas';

/** Whoever really pays does so within minutes. */
const VALIDADE_MS = 60 * 60 * 1000;

/**
 * An order that waits for its PIX keeps the last dish, a slot or a coupon from others. If nobody has paid after an hour,
 * it is called off and its code can be paid no more. A draft stays with its customer, and only takes nothing any more.
 */
export function pixVencidos(business: Business): void {
  const { clock, documents, timetable } = business;
  const cobrancas = new Cobrancas(business);

  timetable.every(60, () => {
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const pedidos = `locais/${local}/pedidos`;
      const esperando = { status: StatusPedido.aguardandoPagamento };
      attemptEach(documents.find<Pedido>(pedidos, { where: esperando }), (pedido) => {
        if (venceu(local, pedido)) documents.update(`${pedidos}/${pedido.id}`, efeitoDe('cancelar', pedido as Pedido));
      });
      const rascunhos = { status: StatusPedido.emCadastro, pendenteAgendamento: true };
      attemptEach(documents.find<Pedido>(pedidos, { where: rascunhos }), (pedido) => {
        if (!venceu(local, pedido)) return;
        cobrancas.cancelarAbertas(local, pedido.id);
        documents.update(`${pedidos}/${pedido.id}`, { pendenteAgendamento: false });
      });
    });
  });

  function venceu(local: string, { id, pago, data_insercao }: Stored<Pedido> & { id: string }): boolean {
    const codigos = cobrancas.doPedido(local, id, StatusPagamento.pendente).map(({ dataPagamento }) => dataPagamento);
    const ultimo = Math.max(...[data_insercao, ...codigos].map((momento) => momento?.getTime() ?? 0));
    return !pago && clock.now().getTime() - ultimo > VALIDADE_MS;
  }
}
