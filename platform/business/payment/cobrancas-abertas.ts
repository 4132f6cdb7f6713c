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
  const { documents, timetable } = business;
  const cobrancas = new Cobrancas(business);
  cobrancas.prepararBuscas();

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
