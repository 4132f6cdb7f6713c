import { Injectable } from '@angular/core';
import { doc, getDoc, getDocs, query, updateDoc, where, writeBatch } from 'firebase/firestore';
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
    const { docs } = await getDocs(query(tokens, where('token', '==', token)));
    if (!uid && docs.length) return;
    const conta = uid && !anonimo;
    if (!conta) this.salvarStorage(token);
    // All at once: only who registers the same token may remove what others have registered for the device.
    const troca = writeBatch(tokens.firestore);
    for (const { id, ref } of docs) if (id !== uid) troca.delete(ref);
    troca.set(uid ? doc(tokens, uid) : doc(tokens), {
      token,
      ...(!conta && { semCadastro: true, nuncaPediu: true }),
    });
    await troca.commit();
  }

  /** The anonymous customer with this id has ordered, so offers for those who never did no longer concern him. */
  async definirTokenAnonimoRealizouPedido(id: string | null | undefined): Promise<void> {
    if (!id) return;
    const aparelho = doc(this.localService.colecao('tokens'), id);
    if ((await getDoc(aparelho)).exists()) await updateDoc(aparelho, { nuncaPediu: false });
  }
}
