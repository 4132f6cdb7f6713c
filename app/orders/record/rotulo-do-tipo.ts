import { nomeDoTipo } from './nome-do-tipo';
import { SEM_VENDA, StatusEntrega, StatusPedido, TipoPedido, type Pedido } from './pedido';

const FEITO: Record<string, string> = { Entregar: 'Entregou', Levar: 'Retirou' };
const DESFEITO: Record<string, string> = { Entregar: 'Era pra entregar', Levar: 'Era pra retirar' };

/** How the dashboard names what becomes of an order: "Retirar", "Entregou", "Bairro não cadastrado". */
export function rotuloDoTipo({ status, tipo, st_entrega, entregou, cliente_solicitou }: Pedido): string {
  if (status === StatusPedido.finalizado) return FEITO[tipo ?? ''] ?? 'Consumiu';
  if (SEM_VENDA.includes(status)) return DESFEITO[tipo ?? ''] ?? 'Era pra consumir';
  // Until the deliverer has brought the money it is not finished, but nobody has to take it anywhere.
  if (tipo === TipoPedido.entregar && entregou) return FEITO[tipo];
  if (cliente_solicitou && st_entrega === StatusEntrega.novoBairro) return 'Bairro não cadastrado';
  if (cliente_solicitou && st_entrega === StatusEntrega.distanciaMaior) return 'Entrega mais distante';
  return nomeDoTipo(tipo);
}
