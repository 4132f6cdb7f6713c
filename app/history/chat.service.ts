import { Injectable } from '@angular/core';
import { collection, doc, getDocs, limit, query, where } from 'firebase/firestore';
import { BehaviorSubject, type Observable, type Subscription } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, documentoAoVivo } from '../core/data/ao-vivo';
import { insistir } from '../core/data/insistir';
import type { Chat } from './chat';

/** The conversations between customers and staff. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  /** Whether the signed-in person has something unread. */
  readonly exibeNaoLido = new BehaviorSubject(false);
  private vigia?: Subscription;

  constructor(private readonly localService: LocalService) {}

  buscarPorId(id: string): Observable<Chat | undefined> {
    return documentoAoVivo(doc(this.localService.colecao('chats'), id));
  }

  async buscarPorUsuario(uid: string): Promise<Chat | null> {
    const chats = this.localService.colecao('chats');
    const { docs } = await getDocs(query(chats, where('clienteId', '==', uid), limit(1)));
    return (docs[0]?.data() as Chat | undefined) ?? null;
  }

  /** The conversations in which a customer waits for the staff. */
  buscarNaoLidasEmpresa(): Observable<Chat[]> {
    return this.localService.consultar('chats', where('lidoEmpresa', '==', false));
  }

  /** At most one message of the staff that the customer has not seen. */
  buscarNaoLidaCliente(id: string): Observable<object[]> {
    const mensagens = collection(this.localService.colecao('chats'), id, 'mensagens');
    return aoVivo(query(mensagens, where('leu', '==', false), where('isCliente', '==', false), limit(1)));
  }

  verificarNaoLidoCliente(id: string): void {
    this.vigiar(this.buscarNaoLidaCliente(id));
  }

  verificarNaoLidoEmpresa(): void {
    this.vigiar(this.buscarNaoLidasEmpresa());
  }

  /** Nobody is signed in any more. */
  pararDeVerificar(): void {
    this.vigia?.unsubscribe();
    this.exibeNaoLido.next(false);
  }

  /** One watch at a time: the next person must not hear of the messages of the one before. */
  private vigiar(naoLidas: Observable<unknown[]>): void {
    this.vigia?.unsubscribe();
    this.vigia = naoLidas.pipe(insistir()).subscribe(({ length }) => this.exibeNaoLido.next(length > 0));
  }
}
