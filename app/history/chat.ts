import type { Timestamp } from 'firebase/firestore';

/** The conversation of one customer with the business (`chats`). */
export interface Chat {
  id: string;
  clienteId: string;
  nomeCliente?: string | null;
  /** Member of the staff who last opened it. */
  idEmpresa?: string | null;
  nomeAtendente?: string | null;
  /** False from a customer's message until the staff has seen it. */
  lidoEmpresa?: boolean;

  // Given by the back end.
  data?: Timestamp;
  ultimaMsg?: string;
}

/** Its id, once something was said in it. Before, the database may not know it yet, and would refuse its messages. */
export function idComMensagens(chat: Chat | null | undefined): string | undefined {
  return chat?.data && chat.id;
}

/** A text, a picture, or the line that names the order which the next messages are about (`chats/{id}/mensagens`). */
export interface MensagemChat {
  id: string;
  /** The text as typed, or the address of the picture. */
  conteudo: string;
  /** Written by the customer, not by the staff. The line about an order has no such writer. */
  isCliente?: boolean;
  /** The other side has seen it. */
  leu?: boolean;
  img?: boolean;
  pedidoId?: string;
  numPedido?: number | null;

  // Given by the back end.
  criadaEm?: Timestamp;
  /** Who has written it for the business. */
  nomeAtendente?: string;
}

/** What the line says that names an order, which has no number before it is placed. */
export function assuntoDoPedido(numero: number | null | undefined): string {
  return `Assunto: pedido ${numero ?? 'em cadastro'}`;
}
