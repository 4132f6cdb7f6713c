import { StatusPagamento } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import type { PagamentoGuardado } from './cobrancas';

const A_DEVOLVER = 'pagamentos-a-devolver/';

/**
 * Whoever decides that a payment is given back only has to say so in its document. The acquirer hears of it once the commit
 * stands, and again every minute until he has answered.
 */
export function devolucoes({ adquirente, duties, memory, timetable }: Business): void {
  duties.follow<PagamentoGuardado>('pagamentos', ({ before, after }) => {
    const devolve = after?.status === StatusPagamento.estornado && before?.status !== StatusPagamento.estornado;
    if (!devolve || !after.cobranca) return;
    memory.set(`${A_DEVOLVER}${after.cobranca}`, true);
    queueMicrotask(devolver);
  });
  timetable.every(60, devolver);

  function devolver(): void {
    attemptEach(memory.keys(A_DEVOLVER, `${A_DEVOLVER}~`), (chave) => {
      adquirente.estornar(chave.slice(A_DEVOLVER.length));
      memory.remove(chave);
    });
  }
}
