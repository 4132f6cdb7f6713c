import { isDeepStrictEqual } from 'node:util';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { encerrado } from '../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Stored } from '../frame/plain-values';
import { ultimoTurno } from '../hours/turno';
import { antesDaLoja } from './com-a-loja';
import { mesmasLinhas } from './mesmas-linhas';
import { pelaEquipe } from './pelo-cliente';

/** The staff's orders stand in the shift in which they are worked on. */
export function turnoDoPedido({ documents, duties, equipe }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const { before, after } = change;
    if (before) change.set({ data_hora: dataDoTurno(change) });
    // A new order has both once the duties run again, and its shift is not looked up once more.
    else if (!('cliente_solicitou' in after)) change.set({ data_hora: dataDoTurno(change), cliente_solicitou: false });
  });

  duties.keep<Pedido>('pedidos', ['ultimoPasso']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, time } = change;
    const parado = before && before.status === after.status && mesmoTurno(before, after) && mesmasLinhas(before, after);
    if (!parado) change.set({ ultimoPasso: time });
  });

  /**
   * With other lines, moved to a table or away from it, saved again or begun only then, an order belongs to the shift of that
   * moment, or else to the last opening of the cash drawer.
   */
  function dataDoTurno({ before, after, local, time }: DocumentChange<Pedido>): Date | null | undefined {
    if (before) {
      const aComecar = !before.status || antesDaLoja(before) || before.status === StatusPedido.agendado;
      const comecou = aComecar && after!.status !== before.status;
      const mesma = after!.tipo === before.tipo && mesmoTurno(before, after!);
      if (encerrado(before) || (mesma && !comecou && mesmasLinhas(before, after!))) return before.data_hora;
    }
    const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
    const caixa = () => documents.find<CaixaFinanceiro>(`locais/${local}/caixas_financeiro`, ultimo)[0];
    return ultimoTurno(documents, local)?.inicio ?? caixa()?.dataHora ?? time;
  }
}

function mesmoTurno(before: Pick<Stored<Pedido>, 'data_hora'>, after: Pick<Stored<Pedido>, 'data_hora'>): boolean {
  return isDeepStrictEqual(before.data_hora, after.data_hora);
}
