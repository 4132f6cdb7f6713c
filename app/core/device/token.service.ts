import { Injectable } from '@angular/core';
import { doc, getDoc, getDocs, query, setDoc, updateDoc, where } from 'firebase/firestore';
import { LocalService } from '../business-document/local.service';

/** The last token saved for a device on which nobody has an account. */
const CHAVE = 'fcmToken';

/** The addresses to which the back end sends pushes, one for each device (`tokens`). */
@Injectable({ providedIn: 'root' })
export class TokenService {
  constructor(private readonly localService: LocalService) {}

  obterTokenStorage(): string | null {
    return localStorage.getItem(CHAVE) || null;
  }

  salvarStorage(token: string): void {
    localStorage.setItem(CHAVE, token);
  }

  /** Ties the device to whoever uses it now, or registers it without a person. */
  async salvar(token: string, uid?: string | null, anonimo = false): Promise<void> {
    if (!uid && token === this.obterTokenStorage()) return;
    const tokens = this.localService.colecao('tokens');
    if (!uid && (await getDocs(query(tokens, where('token', '==', token)))).size) return;
    const conta = uid && !anonimo;
    if (!conta) this.salvarStorage(token);
    await setDoc(uid ? doc(tokens, uid) : doc(tokens), {
      token,
      ...(!conta && { semCadastro: true, nuncaPediu: true }),
    });
  }

  /** The anonymous customer with this id has ordered, so offers for those who never did no longer concern him. */
  async definirTokenAnonimoRealizouPedido(id: string | null | undefined): Promise<void> {
    if (!id) return;
    const aparelho = doc(this.localService.colecao('tokens'), id);
    if ((await getDoc(aparelho)).exists()) await updateDoc(aparelho, { nuncaPediu: false });
  }
}
