import { Injectable } from '@angular/core';
import { doc, updateDoc, writeBatch, type CollectionReference } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import type { Mudanca } from '../core/data/colecao';
import { paraDocumento } from '../core/data/documento';
import { Nuvem } from '../core/data/nuvem';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import { relatar } from '../core/reporting/crash-reporters';
import type { Chat, MensagemChat } from './chat';
import { ChatService } from './chat.service';
import { MensagensACaminho, type Destino } from './mensagens-a-caminho';

/** The database takes no more in one go. */
const MAIS_GRAVACOES = 500;

/**
 * What is said in the conversations. Without a connection the writes wait, and then arrive in the order in which they were
 * asked for.
 */
@Injectable({ providedIn: 'root' })
export class MensagemChatService {
  constructor(
    private readonly localService: LocalService,
    private readonly nuvem: Nuvem,
    private readonly chatService: ChatService,
  ) {}

  /** What this person has written to that customer, or as that customer, and what has not arrived yet. */
  aCaminho(clienteId: string): MensagemChat[] {
    const envios = this.guardadas().listar();
    return envios.filter(({ destino }) => destino.clienteId === clienteId).map(({ mensagem }) => mensagem);
  }

  /** Sends what was still waiting for a connection when the app was closed. */
  retomar(): void {
    for (const { destino, mensagem } of this.guardadas().listar()) {
      // The beginning of the conversation may have been waiting, too.
      this.chatService.atualizar(destino).catch(relatar);
      this.gravar(destino, mensagem).catch(relatar);
    }
  }

  novoId(): string {
    return doc(this.localService.colecao('chats')).id;
  }

  collection(chatId: string): CollectionReference {
    return this.chatService.mensagens(chatId);
  }

  /** Answers its id. When this fails, the message is given up. */
  async cadastrar(mensagem: MensagemChat, destino: Destino): Promise<string> {
    const guardadas = this.guardadas();
    guardadas.guardar({ destino, mensagem });
    try {
      await this.gravar(destino, mensagem);
    } catch (erro) {
      guardadas.tirar(mensagem);
      throw erro;
    }
    return mensagem.id;
  }

  /** Writes the given members. */
  async atualizar({ id, ...campos }: Mudanca<MensagemChat>, chat: Pick<Chat, 'id'>): Promise<void> {
    await updateDoc(doc(this.collection(chat.id), id), paraDocumento(campos));
  }

  private async gravar({ id: chatId }: Destino, mensagem: MensagemChat): Promise<void> {
    const guardadas = this.guardadas();
    const documento = doc(this.collection(chatId), mensagem.id);
    const gravacao = writeBatch(this.nuvem.firestore);
    gravacao.set(documento, paraDocumento(mensagem));
    // Together with the message, or the staff might never hear of it.
    if (mensagem.isCliente) gravacao.update(doc(this.localService.colecao('chats'), chatId), { lidoEmpresa: false });
    try {
      await gravacao.commit();
    } catch (erro) {
      // When the answer gets lost, it is sent again, and refused because it is there.
      if (!(await lerDocumentoUmaVez(documento))) throw erro;
    }
    guardadas.tirar(mensagem);
  }

  async marcarLidas(chatId: string, mensagens: MensagemChat[]): Promise<void> {
    const gravacao = writeBatch(this.nuvem.firestore);
    for (const { id } of mensagens.slice(-MAIS_GRAVACOES)) {
      gravacao.update(doc(this.collection(chatId), id), { leu: true });
    }
    await gravacao.commit();
  }

  private guardadas(): MensagensACaminho {
    return new MensagensACaminho(this.localService.id, this.nuvem.auth.currentUser?.uid);
  }
}
