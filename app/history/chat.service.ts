import { Injectable } from '@angular/core';
import { collection, doc, limit, orderBy, query, setDoc, where } from 'firebase/firestore';
import { BehaviorSubject, distinctUntilChanged, map, of, switchMap, type Observable, type Subscription } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { insistir } from '../core/data/insistir';
import { idComMensagens, type Chat } from './chat';

/** The conversations between customers and staff, and who has something unread in them. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  /** Whether the signed-in person has something unread. */
  readonly exibeNaoLido = new BehaviorSubject(false);
  private vigia?: Subscription;

  constructor(private readonly localService: LocalService) {}

  /** The conversations in which something was said, the latest first, live. */
  buscarTodos(): Observable<Chat[]> {
    return this.localService.consultar('chats', orderBy('data', 'desc'));
  }

  buscarPorId(id: string): Observable<Chat | undefined> {
    return documentoAoVivo(doc(this.localService.colecao('chats'), id));
  }

  /**
   * The customer's conversation, live; undefined while there is none. From earlier days he may have several: then it is the
   * one in which something was said last, so that he finds every answer.
   */
  buscarPorUsuario(uid: string): Observable<Chat | undefined> {
    const momento = ({ data }: Chat) => data?.toMillis() ?? 0;
    return this.localService
      .consultar<Chat>('chats', where('clienteId', '==', uid))
      .pipe(map((chats) => chats.toSorted((a, b) => momento(b) - momento(a))[0]));
  }

  /** The conversations in which a customer waits for the staff. */
  buscarNaoLidasEmpresa(): Observable<Chat[]> {
    return this.localService.consultar('chats', where('lidoEmpresa', '==', false));
  }

  /** Begins a conversation. It has the id of its customer, so that there is one, whoever begins it. */
  async cadastrarNovoChat(nomeCliente: string | null | undefined, clienteId: string): Promise<Chat> {
    const chat: Chat = { id: clienteId, clienteId, ...(nomeCliente && { nomeCliente }) };
    await this.atualizar(chat);
    return chat;
  }

  /** Writes the given members of the conversation. */
  async atualizar({ id, ...campos }: Partial<Chat> & { id: string }): Promise<void> {
    await setDoc(doc(this.localService.colecao('chats'), id), paraDocumento({ id, ...campos }), { merge: true });
  }

  /** Says whether the staff has seen what the customer wrote. */
  async atualizarParaLido(id: string | undefined, lidoEmpresa: boolean): Promise<void> {
    if (id) await this.atualizar({ id, lidoEmpresa });
  }

  /** At most one message of the staff that the customer has not seen. */
  buscarNaoLidaCliente(id: string): Observable<object[]> {
    const mensagens = collection(this.localService.colecao('chats'), id, 'mensagens');
    return aoVivo(query(mensagens, where('leu', '==', false), where('isCliente', '==', false), limit(1)));
  }

  /** The conversation may begin later, by either side. */
  verificarNaoLidoCliente(uid: string): void {
    const id$ = this.buscarPorUsuario(uid).pipe(map(idComMensagens), distinctUntilChanged());
    this.vigiar(id$.pipe(switchMap((id) => (id ? this.buscarNaoLidaCliente(id) : of([])))));
  }

  verificarNaoLidoEmpresa(): void {
    this.vigiar(this.buscarNaoLidasEmpresa());
  }

  /** Whoever it was for is no longer signed in. */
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
