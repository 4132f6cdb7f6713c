import { efeitoDe } from '../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import { Cobrancas } from './cobrancas';

const { aguardandoPagamento, emCadastro } = StatusPedido;

/**
 * Nobody relies on hearing from the acquirer: it is asked every minute about all that is open. An order whose PIX nobody
 * has paid in time is called off: the staff reads then who has kept the last dishes from others.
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
      // One for another day waits as a draft.
      for (const where of [{ status: aguardandoPagamento }, { status: emCadastro, pendenteAgendamento: true }]) {
        attemptEach(documents.find<Pedido>(pedidos, { where }), (pedido) => {
          if (cobrancas.venceu(local, pedido))
            documents.update(`${pedidos}/${pedido.id}`, efeitoDe('cancelar', pedido as Pedido));
        });
      }
    });
  });
}
