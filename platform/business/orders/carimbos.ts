import type { StatusPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { ultimoTurno } from '../hours/turno';

interface Pedido {
  status: StatusPedido;
  tipo: string | null;
  numero?: number;
  pago?: boolean;
  valor_total: number;
  cliente?: { uid?: string; id?: string } | null;
}

const CARIMBO_DO_STATUS: Record<string, string> = {
  Confirmado: 'data_confirmacao',
  'Em andamento': 'data_producao',
  'Saiu para entrega': 'data_entrega',
  'Pronto para retirar': 'dataRetirar',
  Finalizado: 'data_finalizado',
  Cancelado: 'data_cancelado',
  Rejeitado: 'data_rejeitado',
};

/** Among so many of the latest orders is one of each series. */
const ULTIMOS = 200;

/** Screens write whole orders, often from a copy made before these were set. */
const DA_PLATAFORMA = ['numero', 'data_insercao', ...Object.values(CARIMBO_DO_STATUS), 'pixOnline', 'notaFiscal'];

/** Numbers orders, names them, dates their steps, and puts back what only the back end may change. */
export function carimbos({ documents, duties, memory }: Business): void {
  duties.keep('pedidos', DA_PLATAFORMA);

  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, id } = change;
    // The app finds an order again by the id that stands in it.
    change.set({ id });
    const feito = after.status !== 'Em cadastro';
    // An order counts from the moment it is placed; until then, from when the customer began it.
    if (!before || (feito && before.status === 'Em cadastro')) change.set({ data_insercao: change.time });
    if (feito && !after.numero) change.set({ numero: proximoNumero(change.local, after.tipo) });
    const carimbo = CARIMBO_DO_STATUS[after.status];
    if (carimbo && before?.status !== after.status) change.set({ [carimbo]: change.time });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, path }) => {
    const chave = after?.cliente?.uid || after?.cliente?.id;
    if (!chave || after.status !== 'Finalizado' || before?.status === 'Finalizado') return;
    const cliente = `locais/${local}/usuarios/${chave}`;
    // An order can be finished, opened again and finished once more.
    const usuario = documents.get<{ qntPedidos?: number }>(cliente);
    if (usuario && memory.once(`pedido-contado/${path}`)) {
      documents.update(cliente, { qntPedidos: (usuario.qntPedidos ?? 0) + 1 });
    }
  });

  /** Counts from 1 in each shift, unless the business goes on counting or has orders from the shift before. */
  function proximoNumero(local: string, tipo: string | null): number {
    const config = documents.get<{ config?: Record<string, unknown> }>(`locais/${local}`)?.config;
    const serieDe = (um: string | null) => (config?.['numeracaoConsumo'] && um === 'Consumir' ? 'consumo' : 'geral');
    const serie = serieDe(tipo);
    const chave = `numeracao/${local}/${serie}`;
    const { id: turno = null, inicio = null } = ultimoTurno(documents, local) ?? {};
    const anterior = memory.get<{ turno: string | null; numero: number }>(chave);
    const seguida = Boolean(config?.['continuarNumeracao']);
    const continua = anterior && (seguida || anterior.turno === turno);
    const daSerie = (outro: Pedido) => serieDe(outro.tipo) === serie;
    const numero = (continua ? anterior.numero : maiorNumero(local, seguida ? undefined : inicio, daSerie)) + 1;
    memory.set(chave, { turno, numero });
    return numero;
  }

  /** Of the orders of a shift, or of the last ones at all. */
  function maiorNumero(
    local: string,
    data_hora: Date | null | undefined,
    daSerie: (pedido: Pedido) => boolean,
  ): number {
    if (data_hora === null) return 0;
    const only = ['numero', 'tipo'];
    const ultimos = { orderBy: 'data_insercao', descending: true, limit: ULTIMOS, only };
    const pedidos = documents.find<Pedido>(
      `locais/${local}/pedidos`,
      data_hora ? { where: { data_hora }, only } : ultimos,
    );
    return Math.max(0, ...pedidos.filter(daSerie).map(({ numero }) => numero ?? 0));
  }
}
