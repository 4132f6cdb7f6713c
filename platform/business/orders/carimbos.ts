import type { Usuario } from '../../../app/accounts/usuario';
import type { Local } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { ultimoTurno } from '../hours/turno';
import { antesDaLoja } from './com-a-loja';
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

type Numerado = Pick<Pedido, 'numero' | 'tipo'>;
const NUMERACAO = ['numero', 'tipo'];
/** Among so many of the latest orders is one of each series. */
const ULTIMOS = 200;

/** Screens write whole orders, often from a copy made before these were set. */
const DA_PLATAFORMA = ['numero', 'data_insercao', ...Object.values(CARIMBO_DO_STATUS), 'pixOnline', 'notaFiscal'];

const EXCLUIDO = 'O pedido foi excluído. Recomendamos que faça outro pedido.';

/** Numbers orders, names them, dates their steps, and puts back what only the back end may change. */
export function carimbos({ documents, duties, memory }: Business): void {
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
    if (feito && !after.numero) change.set({ numero: proximoNumero(change.local, after.tipo) });
    const carimbo = after.status && CARIMBO_DO_STATUS[after.status];
    if (carimbo && before?.status !== after.status) change.set({ [carimbo]: change.time });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, path }) => {
    const chave = chaveDoCliente(after?.cliente);
    if (!chave || !terminou(before, after)) return;
    const cliente = `locais/${local}/usuarios/${chave}`;
    const usuario = documents.get<Usuario>(cliente);
    // An order can be finished, opened again and finished once more.
    if (usuario && memory.once(`pedido-contado/${path}`)) {
      documents.update(cliente, { qntPedidos: (usuario.qntPedidos ?? 0) + 1 });
    }
  });

  /** Counts from 1 in each shift, unless the business goes on counting or has orders from the shift before. */
  function proximoNumero(local: string, tipo: Pedido['tipo']): number {
    const { numeracaoConsumo, continuarNumeracao } = documents.get<Local>(`locais/${local}`)?.config ?? {};
    const serieDe = (um: Pedido['tipo']) => (numeracaoConsumo && um === TipoPedido.consumir ? 'consumo' : 'geral');
    const serie = serieDe(tipo);
    const chave = `numeracao/${local}/${serie}`;
    const { id: turno = null, inicio } = ultimoTurno(documents, local) ?? {};
    const anterior = memory.get<{ turno: string | null; numero: number }>(chave);
    const daSerie = () => {
      const numerados = continuarNumeracao ? ultimosPedidos(local) : pedidosDoTurno(local, inicio);
      return numerados.filter((outro) => serieDe(outro.tipo) === serie).map(({ numero }) => numero ?? 0);
    };
    const continua = anterior && (continuarNumeracao || anterior.turno === turno);
    const numero = (continua ? anterior.numero : Math.max(0, ...daSerie())) + 1;
    memory.set(chave, { turno, numero });
    return numero;
  }

  function ultimosPedidos(local: string): Numerado[] {
    const ultimos = { orderBy: 'data_insercao', descending: true, limit: ULTIMOS };
    return documents.find<Numerado>(`locais/${local}/pedidos`, { ...ultimos, only: NUMERACAO });
  }

  function pedidosDoTurno(local: string, data_hora: Date | null | undefined): Numerado[] {
    const where = { data_hora };
    return data_hora ? documents.find<Numerado>(`locais/${local}/pedidos`, { where, only: NUMERACAO }) : [];
  }
}
