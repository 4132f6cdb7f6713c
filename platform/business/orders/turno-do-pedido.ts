import { isDeepStrictEqual } from 'node:util';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { encerrado } from '../../../app/orders/movimentos';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Stored } from '../frame/plain-values';
import { ultimoTurno } from '../hours/turno';
import { mesmasLinhas } from './mesmas-linhas';
import { pelaEquipe } from './pelo-cliente';
import { vale } from './vale';

/** The staff's orders stand in the shift in which they are worked on. */
export function turnoDoPedido({ documents, duties, equipe }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const { before, after } = change;
    if (before) change.set({ data_hora: dataDoTurno(change) });
    // A new order has both once the duties run again, and its shift is not looked up once more.
    else if (!('cliente_solicitou' in after)) change.set({ data_hora: dataDoTurno(change), cliente_solicitou: false });
  });

  // A draft may be in no shift until its customer has paid for it.
  duties.complete<Pedido>('pedidos', (change) => {
    const { after, local, time } = change;
    if (!after.data_hora && vale(after)) change.set({ data_hora: ultimoTurno(documents, local)?.inicio ?? time });
  });

  duties.keep<Pedido>('pedidos', ['ultimoPasso']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, time } = change;
    if (!before || !parado(before, after)) change.set({ ultimoPasso: time });
  });

  /**
   * Taken a step further, with other lines, moved to a table or away from it, or saved again, an order belongs to the shift of that
   * moment, or else to the last opening of the cash drawer.
   */
  function dataDoTurno({ before, after, local, time }: DocumentChange<Pedido>): Date | null | undefined {
    if (before && after!.tipo === before.tipo && parado(before, after!)) return before.data_hora;
    const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
    const caixa = () => documents.find<CaixaFinanceiro>(`locais/${local}/caixas_financeiro`, ultimo)[0];
    return ultimoTurno(documents, local)?.inicio ?? caixa()?.dataHora ?? time;
  }
}

/** Whether nobody has worked on it. A closed one nobody takes any further, whatever he writes in it. */
function parado(before: Stored<Pedido>, after: Stored<Pedido>): boolean {
  if (before.status !== after.status) return false;
  return encerrado(before) || (isDeepStrictEqual(before.data_hora, after.data_hora) && mesmasLinhas(before, after));
}
