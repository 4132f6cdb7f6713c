import { Recusa } from '../../../app/core/recusa';
import { clienteConhecido } from '../../../app/customers/cliente-conhecido';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { celularReal } from '../customers/celular';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import { numeroDeOutro } from '../customers/numero-de-outro';
import { antesDaLoja } from './com-a-loja';
import { proximoNumero } from './numeracao';
import { terminou } from './terminou';

const { emCadastro } = StatusPedido;

const CARIMBO_DO_STATUS: Partial<Record<StatusPedido, keyof Pedido>> = {
  [StatusPedido.confirmado]: 'data_confirmacao',
  [StatusPedido.andamento]: 'data_producao',
  [StatusPedido.entregando]: 'data_entrega',
  [StatusPedido.prontoRetirar]: 'dataRetirar',
  [StatusPedido.finalizado]: 'data_finalizado',
  [StatusPedido.cancelado]: 'data_cancelado',
  [StatusPedido.rejeitado]: 'data_rejeitado',
};

/** Screens write whole orders, often from a copy made before these were set. */
const DA_PLATAFORMA = ['numero', 'data_insercao', ...Object.values(CARIMBO_DO_STATUS), 'pixOnline', 'notaFiscal'];

const EXCLUIDO = 'O pedido foi excluído. Recomendamos que faça outro pedido.';

/** Numbers orders, dates their steps, counts them for their customers, and puts back what only the back end may change. */
export function carimbos(business: Business): void {
  const { documents, duties, memory } = business;
  duties.keep('pedidos', DA_PLATAFORMA);

  // Payments, receipts and ratings go on naming an order that was deleted, and another one would be taken for it.
  const excluido = (path: string) => `pedido-excluido/${path}`;
  duties.refuse<Pedido>('pedidos', ({ before, byClient, path }) => {
    if (byClient && !before && memory.get(excluido(path))) throw new Recusa(EXCLUIDO);
  });
  duties.follow<Pedido>('pedidos', ({ before, after, path }) => {
    // Whose draft was deleted goes on with it.
    if (!after && !antesDaLoja(before)) memory.set(excluido(path), true);
  });

  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after } = change;
    // The dining room is listed by the numbers of its tables, and an order without the field would be on no screen.
    if (after.tipo === TipoPedido.consumir && after.numero_mesa === undefined) change.set({ numero_mesa: null });
    const feito = after.status !== emCadastro;
    // An order counts from the moment it is placed; until then, from when the customer began it.
    if (!before || (feito && before.status === emCadastro)) change.set({ data_insercao: change.time });
    if (feito && !after.numero) change.set({ numero: proximoNumero(business, change.local, after.tipo) });
    const carimbo = after.status && CARIMBO_DO_STATUS[after.status];
    if (carimbo && before?.status !== after.status) change.set({ [carimbo]: change.time });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, path }) => {
    if (!terminou(before, after)) return;
    const cliente = clienteDoPedido(documents, local, after.cliente);
    // An order can be finished, opened again and finished once more.
    if (cliente && memory.once(`pedido-contado/${path}`)) {
      const pediuComEste =
        after.cliente_solicitou && celularReal(after.cliente?.celular) === celularReal(cliente.celular);
      // From now on the staff would go by his number.
      const confere = !clienteConhecido(cliente) && (pediuComEste || !cliente.celularNovo);
      documents.update(`locais/${local}/usuarios/${cliente.chave}`, {
        qntPedidos: (cliente.qntPedidos ?? 0) + 1,
        ...(confere && { celularNovo: numeroDeOutro(business, local, cliente.chave, cliente.celular) }),
      });
    }
  });
}
