import { efeitoDe } from '../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import { Cobrancas } from './cobrancas';

/**
 * Nobody relies on hearing from the acquirer: it is asked every minute about all that is open. An order whose PIX nobody
 * has paid in time is called off. A draft stays with its customer, and only takes nothing from others any more.
 */
export function cobrancasAbertas(business: Business): void {
  const { documents, duties, timetable } = business;
  const cobrancas = new Cobrancas(business);
  cobrancas.prepararBuscas();

  // Whoever says that it is paid may have seen the receipt. Once the bill has changed, that money would look like another's.
  duties.follow<Pedido>('pedidos', ({ before, after, byClient, id, local }) => {
    if (!byClient || !after?.pago || before?.pago) return;
    queueMicrotask(() => attemptEach(cobrancas.abertas(local, id), (aberta) => cobrancas.conferir(local, aberta)));
  });

  timetable.every(60, () => {
    attemptEach(documents.find('locais'), ({ id: local }) => {
      attemptEach(cobrancas.abertas(local), (aberta) => cobrancas.conferir(local, aberta));
      const pedidos = `locais/${local}/pedidos`;
      const esperando = { status: StatusPedido.aguardandoPagamento };
      attemptEach(documents.find<Pedido>(pedidos, { where: esperando }), (pedido) => {
        if (cobrancas.venceu(local, pedido))
          documents.update(`${pedidos}/${pedido.id}`, efeitoDe('cancelar', pedido as Pedido));
      });
      const rascunhos = { status: StatusPedido.emCadastro, pendenteAgendamento: true };
      attemptEach(documents.find<Pedido>(pedidos, { where: rascunhos }), (pedido) => {
        if (cobrancas.venceu(local, pedido))
          documents.update(`${pedidos}/${pedido.id}`, { pendenteAgendamento: false });
      });
    });
  });
}
