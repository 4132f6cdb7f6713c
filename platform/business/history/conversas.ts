import type { Local } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import { assuntoDoPedido, type Chat, type MensagemChat } from '../../../app/history/chat';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import type { Aviso } from '../push';

/** Within a quarter of an hour. */
const MENSAGENS_DO_CLIENTE = 100;
/** More does not fit into the notice of a phone. */
const LETRAS_DO_AVISO = 200;

/** Dates the messages, keeps their conversation up to date, and tells the other side. */
export function conversas({ attempts, documents, duties, equipe, push }: Business): void {
  duties.keep('chats', ['data', 'ultimaMsg']);
  // Where somebody calls a conversation unread in which nothing was said, nobody hears of the others any more.
  duties.keep<Chat>('chats', ['lidoEmpresa'], ({ local, uid }) => !equipe.membro(local, uid));
  duties.keep('chats/mensagens', ['criadaEm']);

  duties.refuse<MensagemChat>('chats/mensagens', ({ before, after, byClient, local, path, uid }) => {
    if (before || !byClient) return;
    // The staff would talk with him about what somebody else has ordered and paid. He may work there himself, or a friend of his.
    const pedido = after?.pedidoId && documents.get<Pedido>(`locais/${local}/pedidos/${after.pedidoId}`);
    const clienteId = documents.get<Chat>(conversaDe(path))?.clienteId;
    if (pedido && pedido.cliente?.uid !== clienteId) throw new Recusa('Pedido não encontrado.');
    // Each message of a customer reaches the phones of the whole staff.
    if (equipe.membro(local, uid)) return;
    if (attempts.count({ [`mensagem ${uid}`]: MENSAGENS_DO_CLIENTE })) {
      throw new Recusa('Muitas mensagens. Tente novamente em alguns minutos.');
    }
  });

  duties.complete<MensagemChat>('chats/mensagens', (change) => {
    if (change.before) return;
    // Two messages of one moment would change places.
    const conversa = documents.get<Chat>(conversaDe(change.path));
    const anterior = conversa?.data?.getTime() ?? 0;
    change.set({ criadaEm: new Date(Math.max(change.time.getTime(), anterior + 1)) });
    const { after, byClient, local, uid } = change;
    if (!byClient) return;
    if (after.pedidoId) {
      // It stands between the two sides, so neither of them words it.
      const numPedido = documents.get<Pedido>(`locais/${local}/pedidos/${after.pedidoId}`)?.numero ?? null;
      return change.set({ conteudo: assuntoDoPedido(numPedido), numPedido });
    }
    // Whoever writes does not say himself for which side, nor under which name.
    const membro = conversa?.clienteId === uid ? undefined : equipe.membro(local, uid);
    change.set({ isCliente: !membro, nomeAtendente: membro?.nome });
  });

  // The staff knows its customers, and its own members, by the names of their accounts.
  duties.complete<Chat>('chats', (change) => {
    const nomeCliente = clienteDoPedido(documents, change.local, { uid: change.after.clienteId })?.nome;
    if (nomeCliente) change.set({ nomeCliente });
  });

  // Its customer is told whom he talks with.
  duties.complete<Chat>('chats', (change) => {
    const { before, after, local, uid } = change;
    const membro = after.clienteId !== uid && equipe.membro(local, uid);
    if (membro && after.nomeAtendente !== before?.nomeAtendente) {
      change.set({ idEmpresa: uid, nomeAtendente: membro.nome ?? '' });
    }
  });

  duties.follow<MensagemChat>('chats/mensagens', ({ before, after, local, path }) => {
    const conversa = conversaDe(path);
    const chat = documents.get<Chat>(conversa);
    if (before || !after || !chat) return;
    const { criadaEm: data, conteudo, img, isCliente } = after;
    const inicio = conteudo.slice(0, LETRAS_DO_AVISO);
    // Every device of the staff loads it with each conversation that nobody has read.
    const ultimaMsg = img ? conteudo : inicio;
    documents.update(conversa, { data, ultimaMsg, ...(isCliente && { lidoEmpresa: false }) });

    // The line that names an order comes with a message.
    if (typeof isCliente !== 'boolean') return;
    const title = (isCliente && chat.nomeCliente) || documents.get<Local>(`locais/${local}`)?.nome || 'Nova mensagem';
    const body = img ? 'Foto' : inicio;
    const aviso: Aviso = { title, body, chatId: conversa.split('/').at(-1) };
    if (isCliente) push.enviarAEquipe(local, aviso);
    else push.enviar(local, chat.clienteId, aviso);
  });
}

function conversaDe(mensagem: string): string {
  return mensagem.split('/').slice(0, 4).join('/');
}
