import type { Local } from '../../../app/core/business-document/local';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Documents } from '../frame/documents';
import { ultimoTurno } from '../hours/turno';

type Numerado = Pick<Pedido, 'numero' | 'tipo'>;

/** Among so many of the latest orders is one of each series. */
const ULTIMOS = 200;

/**
 * The next number of an order, which is taken with that. Each shift counts from 1, unless the business goes on counting or
 * has orders from the shift before. The tables may have a series of their own.
 */
export function proximoNumero(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  local: string,
  tipo: Pedido['tipo'],
): number {
  const { numeracaoConsumo, continuarNumeracao } = documents.get<Local>(`locais/${local}`)?.config ?? {};
  const serieDe = (um: Pedido['tipo']) => (numeracaoConsumo && um === TipoPedido.consumir ? 'consumo' : 'geral');
  const serie = serieDe(tipo);
  const chave = `numeracao/${local}/${serie}`;
  const { id: turno = null, inicio } = ultimoTurno(documents, local) ?? {};
  const anterior = memory.get<{ turno: string | null; numero: number }>(chave);
  const maiorDaSerie = () => {
    const numerados = continuarNumeracao ? ultimosPedidos(documents, local) : pedidosDoTurno(documents, local, inicio);
    const daSerie = numerados.filter((outro) => serieDe(outro.tipo) === serie);
    return Math.max(0, ...daSerie.map(({ numero }) => numero ?? 0));
  };
  const continua = anterior && (continuarNumeracao || anterior.turno === turno);
  const numero = (continua ? anterior.numero : maiorDaSerie()) + 1;
  memory.set(chave, { turno, numero });
  return numero;
}

function ultimosPedidos(documents: Documents, local: string): Numerado[] {
  const ultimos = { orderBy: 'data_insercao', descending: true, limit: ULTIMOS };
  return documents.find<Numerado>(`locais/${local}/pedidos`, { ...ultimos, only: ['numero', 'tipo'] });
}

function pedidosDoTurno(documents: Documents, local: string, data_hora: Date | null | undefined): Numerado[] {
  if (!data_hora) return [];
  return documents.find<Numerado>(`locais/${local}/pedidos`, { where: { data_hora }, only: ['numero', 'tipo'] });
}
