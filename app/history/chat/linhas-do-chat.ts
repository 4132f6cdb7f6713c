import { dataLegivel } from '../../core/time/calendario';
import { horaDoDia } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import type { MensagemChat } from '../chat';

export interface LinhaDoChat {
  mensagem: MensagemChat;
  lado: 'propria' | 'outra' | 'assunto';
  /** Stands above the first message of a day. */
  dia?: string;
  /** Empty until the message has arrived. */
  hora: string;
}

/** The conversation from one side: what has arrived, and below it what is still on its way. */
export function linhasDoChat(chegaram: MensagemChat[], enviadas: MensagemChat[], equipe: boolean): LinhaDoChat[] {
  const ids = new Set(chegaram.map(({ id }) => id));
  const mensagens = [...chegaram, ...enviadas.filter(({ id }) => !ids.has(id))];
  return mensagens.map((mensagem, i) => {
    const dia = diaDe(mensagem);
    return {
      mensagem,
      lado: ladoDe(mensagem, equipe),
      dia: dia && dia !== diaDe(mensagens[i - 1]) ? dia : undefined,
      hora: horaDoDia(mensagem.criadaEm),
    };
  });
}

/** What the other side has written and this one has not seen. The lines about orders count for the customer. */
export function naoLidas(mensagens: MensagemChat[], equipe: boolean): MensagemChat[] {
  return mensagens.filter(({ isCliente, leu }) => !leu && Boolean(isCliente) === equipe);
}

/** The order that was last spoken of. */
export function ultimoAssunto(linhas: LinhaDoChat[]): string | undefined {
  return linhas.findLast(({ lado }) => lado === 'assunto')?.mensagem.pedidoId;
}

function ladoDe({ pedidoId, isCliente }: MensagemChat, equipe: boolean): LinhaDoChat['lado'] {
  if (pedidoId) return 'assunto';
  return Boolean(isCliente) === equipe ? 'outra' : 'propria';
}

function diaDe(mensagem: MensagemChat | undefined): string | undefined {
  return mensagem?.criadaEm && dataLegivel(diaEm(mensagem.criadaEm.toDate()));
}
