import { efeitoDe } from '../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Found } from '../frame/documents';
import { attemptEach } from '../frame/timetable';
import { Cobrancas, VALIDADE_MS } from './cobrancas';

/**
 * Nobody relies on hearing from the acquirer: it is asked every minute about all that is open. An order whose PIX nobody
 * has paid in time is called off. A draft stays with its customer, and only takes nothing from others any more.
 */
export function cobrancasAbertas(business: Business): void {
  const { clock, documents, timetable } = business;
  const cobrancas = new Cobrancas(business);
  cobrancas.prepararBuscas();

  timetable.every(60, () => {
    attemptEach(documents.find('locais'), ({ id: local }) => {
      attemptEach(cobrancas.abertas(local), (aberta) => cobrancas.conferir(local, aberta));
      const pedidos = `locais/${local}/pedidos`;
      const esperando = { status: StatusPedido.aguardandoPagamento };
      attemptEach(documents.find<Pedido>(pedidos, { where: esperando }), (pedido) => {
        if (venceu(local, pedido)) documents.update(`${pedidos}/${pedido.id}`, efeitoDe('cancelar', pedido as Pedido));
      });
      const rascunhos = { status: StatusPedido.emCadastro, pendenteAgendamento: true };
      attemptEach(documents.find<Pedido>(pedidos, { where: rascunhos }), (pedido) => {
        if (venceu(local, pedido)) documents.update(`${pedidos}/${pedido.id}`, { pendenteAgendamento: false });
      });
    });
  });

  /** As long as the acquirer has not said that nobody can pay any more, the order waits. */
  function venceu(local: string, { id, pago, data_insercao }: Found<Pedido>): boolean {
    const espera = clock.now().getTime() - (data_insercao?.getTime() ?? 0);
    return !pago && espera > VALIDADE_MS && !cobrancas.conta(local, id).aberto;
  }
}
