import { Injectable } from '@angular/core';
import {
  collection,
  doc,
  limit,
  orderBy,
  query,
  setDoc,
  where,
  type CollectionReference,
  type DocumentReference,
} from 'firebase/firestore';
import { BehaviorSubject, distinctUntilChanged, map, of, switchMap, type Observable, type Subscription } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, documentoAoVivo } from '../core/data/ao-vivo';
import type { Novo } from '../core/data/colecao';
import { paraDocumento } from '../core/data/documento';
import { insistir } from '../core/data/insistir';
import { Nuvem } from '../core/data/nuvem';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import { idComMensagens, type Chat, type MensagemChat } from './chat';

/** The conversations between customers and staff, and who has something unread in them. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  /** Whether the signed-in person has something unread. */
  readonly exibeNaoLido = new BehaviorSubject(false);
  private vigia?: Subscription;

  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  /** The conversations in which something was said, the latest first, live. */
  buscarTodos(): Observable<Chat[]> {
    return this.localService.consultar('chats', orderBy('data', 'desc'));
  }

  buscarPorId(id: string): Observable<Chat | undefined> {
    return documentoAoVivo(this.documento(id));
  }

  buscarPorIdUmaVez(id: string): Promise<Chat | undefined> {
    return lerDocumentoUmaVez(this.documento(id));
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
  async cadastrar(novo: Novo<Chat>): Promise<Chat> {
    const chat = { ...novo, id: novo.clienteId };
    await this.atualizar(chat);
    return chat;
  }

  cadastrarNovoChat(nomeCliente: string | null | undefined, clienteId: string): Promise<Chat> {
    return this.cadastrar({ clienteId, ...(nomeCliente && { nomeCliente }) });
  }

  /** Writes the given members of the conversation. */
  async atualizar({ id, ...campos }: Partial<Chat> & { id: string }): Promise<void> {
    await setDoc(this.documento(id), paraDocumento({ id, ...campos }), { merge: true });
  }

  /** Says whether the staff has seen what the customer wrote. */
  async atualizarParaLido(id: string | undefined, lidoEmpresa: boolean): Promise<void> {
    if (id) await this.atualizar({ id, lidoEmpresa });
  }

  mensagens(id: string): CollectionReference {
    return collection(this.documento(id), 'mensagens');
  }

  /** Everything said in a conversation, the latest last, live. */
  buscarMensagens(id: string): Observable<MensagemChat[]> {
    return aoVivo(query(this.mensagens(id), orderBy('criadaEm')));
  }

  /** At most one message of the staff that the customer has not seen. */
  buscarNaoLidaCliente(id: string): Observable<MensagemChat[]> {
    return aoVivo(query(this.mensagens(id), where('leu', '==', false), where('isCliente', '==', false), limit(1)));
  }

  /** Stores a picture given as data URL; answers its address. */
  salvarImagem(id: string, dataUrl: string): Promise<string> {
    const arquivo = `${Math.floor(Math.random() * Date.now())}.jpeg`;
    return this.nuvem.arquivos.salvar(`locais/${this.localService.id}/chats/${id}/${arquivo}`, dataUrl);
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

  private documento(id: string): DocumentReference {
    return doc(this.localService.colecao('chats'), id);
  }

  /** One watch at a time: the next person must not hear of the messages of the one before. */
  private vigiar(naoLidas: Observable<unknown[]>): void {
    this.vigia?.unsubscribe();
    this.vigia = naoLidas.pipe(insistir()).subscribe(({ length }) => this.exibeNaoLido.next(length > 0));
  }
}
