import { entrega, somenteProduz } from '../../../accounts/acesso';
import { TipoUsuario, type Usuario } from '../../../accounts/usuario';
import type { Local } from '../../../core/business-document/local';
import { recebePedidos, terminouComTurno, type Horario } from '../../../hours/horario';
import { foiFeito } from '../../guardas-pedido';
import { encerrado } from '../../movimentos';
import { pagoOnline } from '../../record/pago-online';
import { StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';
import { semMesas } from './modos-do-membro';

const { agendado, cancelado, emCadastro, finalizado, novo } = StatusPedido;

export interface Painel {
  /** What this member sees, in the order given. */
  pedidos: Pedido[];
  /** How many there are before each role gets its share. */
  total: number;
}

/** The orders of a shift that the dashboard shows to a member of the staff. */
export function pedidosDoPainel(
  doTurno: readonly Pedido[],
  turno: Horario | null | undefined,
  usuario: Usuario | null | undefined,
  local: Local | null | undefined,
): Painel {
  const listados = doTurno.filter((pedido) => entraNaLista(pedido, local) && cabeAoEntregador(pedido, usuario));
  if (!turno?.status || encerrou(turno, listados)) return { pedidos: [], total: 0 };
  // The tables have a list of their own, into which nobody looks where there are none. It shows no bill that was called off.
  const daLista = ({ tipo, status }: Pedido) => tipo !== TipoPedido.consumir || status === cancelado || semMesas(local);
  const pedidos = listados.filter((pedido) => cabeAoPapel(pedido, usuario) && daLista(pedido));
  return { pedidos, total: listados.length };
}

function entraNaLista({ status, cliente_solicitou }: Pedido, local: Local | null | undefined): boolean {
  if (status === emCadastro && cliente_solicitou) return Boolean(local?.config?.exibePedidosEmCadastro);
  return status !== agendado && !(status === finalizado && local?.ocultarPedidosFinalizados);
}

/**
 * Nothing is left to do in a closed shift whose orders are finished, or will be at once. But some PIX come in only then, and
 * whoever has paid waits for his order.
 */
function encerrou(turno: Horario, pedidos: Pedido[]): boolean {
  const falta = (pedido: Pedido) =>
    terminouComTurno(turno, pedido) ? pagoOnline(pedido) && !encerrado(pedido) : pedido.status !== finalizado;
  return !recebePedidos(turno) && !pedidos.some(falta);
}

/** A deliverer sees the deliveries that were given to him. */
function cabeAoEntregador({ tipo, entregador }: Pedido, usuario: Usuario | null | undefined): boolean {
  if (usuario?.tipo !== TipoUsuario.entregador || !usuario.entregador?.id) return true;
  return tipo === TipoPedido.entregar && entregador?.id === usuario.entregador.id;
}

/** Kitchen and deliverers see an order once it is confirmed. */
function cabeAoPapel(pedido: Pedido, usuario: Usuario | null | undefined): boolean {
  const { status, tipo } = pedido;
  const confirmado = status !== novo && foiFeito(pedido);
  if (somenteProduz(usuario)) return confirmado;
  return !entrega(usuario) || (confirmado && tipo === TipoPedido.entregar);
}
