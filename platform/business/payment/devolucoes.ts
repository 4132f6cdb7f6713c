import { StatusPagamento } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import type { PagamentoGuardado } from './cobrancas';

const A_DEVOLVER = 'pagamentos-a-devolver/';

/**
 * Whoever decides that a payment is given back, or a part of it, only has to say so in its document. The acquirer hears of
 * it once the commit stands, and again every minute until he has answered. He is told what the business keeps, so that
 * nothing goes back twice.
 */
export function devolucoes({ adquirente, duties, memory, timetable }: Business): void {
  duties.follow<PagamentoGuardado>('pagamentos', ({ before, after }) => {
    if (!before || !after?.cobranca || fica(after) >= fica(before)) return;
    memory.set(`${A_DEVOLVER}${after.cobranca}`, fica(after));
    queueMicrotask(devolver);
  });
  timetable.every(60, devolver);

  function devolver(): void {
    attemptEach(memory.keys(A_DEVOLVER), (chave) => {
      // An older server only said that all of it goes back.
      const valor = memory.get<number | true>(chave);
      adquirente.estornar(chave.slice(A_DEVOLVER.length), valor === true ? 0 : valor);
      memory.remove(chave);
    });
  }
}

/** What the business keeps of a payment. */
function fica({ status, valor }: Pick<PagamentoGuardado, 'status' | 'valor'>): number {
  return status === StatusPagamento.estornado ? 0 : valor;
}
