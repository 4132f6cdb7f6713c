import type { ParametrosDe } from '../../telas';

/** What a push brings along, besides its title and text. */
export interface DadosPush {
  /** The business that sent it. */
  localId?: string;
  tipo?: string;
  pedido_id?: string;
  avaliacaoId?: string;
  msgEmpresaId?: string;
  chatId?: string;
  cupomId?: string;
}

/** Who opened the push. */
export interface Destinatario {
  conectado: boolean;
  cliente: boolean;
  equipe: boolean;
  /** The device holds a cart. */
  temCarrinho: boolean;
}

export type DestinoDoPush = Abertura | { cupom: string } | { chat: string };
/** A screen with what it is opened with. */
type Abertura =
  | { tela: 'AvaliacaoPage'; parametros: ParametrosDe<'AvaliacaoPage'> }
  | { tela: 'DetailPedidoPage'; parametros: ParametrosDe<'DetailPedidoPage'>; modal: true }
  | { tela: 'DetailMensagemEmpresaPage'; parametros: ParametrosDe<'DetailMensagemEmpresaPage'> }
  | { tela: 'CarrinhoPage' };

/** Where an opened push leads; undefined when it is not for this person. */
export function destinoDoPush(push: DadosPush, quem: Destinatario): DestinoDoPush | undefined {
  const { tipo, pedido_id, avaliacaoId, msgEmpresaId, chatId, cupomId } = push;
  if (tipo === 'avaliacao' && pedido_id && quem.cliente) {
    return { tela: 'AvaliacaoPage', parametros: { ...(avaliacaoId && { avaliacaoId }), idDoPedido: pedido_id } };
  }
  if (tipo === 'pedido' && pedido_id && quem.conectado) {
    return { tela: 'DetailPedidoPage', parametros: { id: pedido_id }, modal: true };
  }
  if (tipo === 'cupom' && cupomId && quem.cliente) return { cupom: cupomId };
  if (tipo === 'emCadastro' && quem.temCarrinho && !quem.equipe) return { tela: 'CarrinhoPage' };
  if (tipo === 'msgEmpresa' && msgEmpresaId && quem.conectado) {
    return { tela: 'DetailMensagemEmpresaPage', parametros: { id: msgEmpresaId } };
  }
  return chatId ? { chat: chatId } : undefined;
}
