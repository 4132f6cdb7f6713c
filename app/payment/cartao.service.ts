/*
 * Reads, stores and removes the cards kept under the signed-in user's own document. Reading and
 * saving go straight to Firestore, while removal goes through the online payment service. The
 * collection is looked up at each use, so it follows whoever is signed in.
 */
import { Injectable } from '@angular/core';
import { collection, doc, setDoc, type CollectionReference } from 'firebase/firestore';
import { defer, type Observable } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import type { Cartao } from './cartao';
import { PagamentoOnlineService } from './pagamento-online.service';

/** The cards that the signed-in customer keeps for payments in the app. */
@Injectable({ providedIn: 'root' })
export class CartaoService {
  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly pagamentoOnlineService: PagamentoOnlineService,
  ) {}

  listarTodos(): Observable<Cartao[]> {
    // `defer` looks up the user on subscription, not on the call, so a missing user arrives as an
    // error of the stream.
    return defer(() => aoVivo<Cartao>(this.colecao));
  }

  async buscarPorId(id: string): Promise<Cartao | undefined> {
    return id ? lerDocumentoUmaVez(doc(this.colecao, id)) : undefined;
  }

  async salvar(cartao: Omit<Cartao, 'id'> | null | undefined): Promise<void> {
    if (!cartao) return;
    // Firestore makes up the id locally, without a write, so it can be stored inside the document
    // too. Each call gets a new one, so saving a card twice gives two documents.
    const { id } = doc(this.colecao);
    // "VISA" becomes "Visa"; a missing or empty brand passes through unchanged.
    const bandeira = cartao.bandeira && cartao.bandeira[0]!.toUpperCase() + cartao.bandeira.slice(1).toLowerCase();
    await setDoc(doc(this.colecao, id), paraDocumento({ ...cartao, id, tipo: cartao.tipo || 'CREDITO', bandeira }));
  }

  /** Null when the acquirer was not even asked, because it does not know the customer: then the card is still there. */
  async excluir(id: string, tipo: 'credito' | 'debito'): Promise<unknown> {
    if (!id) return undefined;
    try {
      return await this.pagamentoOnlineService.removerCartao({ cartaoId: id, tipo });
    } catch (erro) {
      // Reported here and thrown on, so that the caller can still tell the customer.
      relatarAoBugsnag(erro);
      throw erro;
    }
  }

  /** By what people know their card. */
  getCardNumberIdentifier(numero: string): string {
    return numero.slice(-4);
  }

  private get colecao(): CollectionReference {
    // Without this check the path would have no user to stand under.
    const { uid } = this.authService;
    if (!uid) throw new Error('Ninguém está conectado.');
    return collection(doc(this.localService.colecao('usuarios'), uid), 'cartoes');
  }
}
