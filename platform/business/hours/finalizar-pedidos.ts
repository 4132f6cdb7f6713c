import { terminouComPedidos } from '../../../app/hours/horario';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../business';
import { ultimoTurno, type Turno } from './turno';

/** Under way; also new ones, on which somebody still has to act. */
export const EM_ANDAMENTO: (StatusPedido | null)[] = [
  StatusPedido.novo,
  StatusPedido.confirmado,
  StatusPedido.andamento,
  StatusPedido.entregando,
  StatusPedido.prontoRetirar,
  StatusPedido.finalizadoCliente,
];

/** Finishes the orders of a closed shift, if the staff has said so before or after closing it. */
export function finalizarPedidos({ clock, documents, duties, sweeps }: Business): void {
  const finalizar = sweeps.define<Pedido, string>({
    name: 'finalizar-pedidos',
    collection: 'pedidos',
    where: (inicio) => ({ data_hora: new Date(inicio) }),
    perform: ({ id, status, produtos }, local) => {
      if (!EM_ANDAMENTO.includes(status)) return;
      documents.update(`locais/${local}/pedidos/${id}`, {
        status: StatusPedido.finalizado,
        produtos: (produtos ?? []).map((linha) => ({ ...linha, statusProduto: StatusProduto.pronto })),
      });
    },
    // Nobody would see it any more. The next shift may have begun meanwhile.
    giveUp: ({ id }, local) => {
      const data_hora = ultimoTurno(documents, local)!.inicio;
      documents.update(`locais/${local}/pedidos/${id}`, { data_hora, ultimoPasso: clock.now() });
    },
  });

  duties.follow<Turno>('horarios_caixa', ({ before, after, local }) => {
    const terminou = terminouComPedidos(after) && !terminouComPedidos(before);
    if (terminou && after?.inicio) finalizar(local, after.inicio.toISOString());
  });
}
