import { Injectable } from '@angular/core';
import { doc, runTransaction, where, type DocumentReference } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import type { Usuario } from '../../accounts/usuario';
import { urlApi } from '../../core/ambiente';
import { LocalService } from '../../core/business-document/local.service';
import { documentoAoVivo } from '../../core/data/ao-vivo';
import { Http } from '../../core/data/http';
import { Nuvem } from '../../core/data/nuvem';
import { outraVez } from '../../core/data/outra-vez';

/** A member of the staff always has an account. */
export interface Membro extends Usuario {
  uid: string;
  nome: string;
  email: string;
  locais?: string[];
}

/** The people who work for the business. The back end makes and changes them, since they need an account to sign in. */
@Injectable({ providedIn: 'root' })
export class EquipeService {
  constructor(
    private readonly localService: LocalService,
    private readonly http: Http,
    private readonly nuvem: Nuvem,
  ) {}

  /** Everybody, live, in no particular order. */
  listar(): Observable<Membro[]> {
    return this.localService.consultar<Membro>('usuarios', where('empresa', '==', true));
  }

  /** Live; undefined once the person has left. */
  buscar(uid: string): Observable<Membro | undefined> {
    return documentoAoVivo(this.docDe(uid));
  }

  /** The person loses the access to this business, and keeps the account. */
  async excluir(uid: string): Promise<void> {
    // Unlike a plain deletion it shows nowhere before the server has agreed: it does not let everybody go.
    await runTransaction(this.nuvem.firestore, async (transacao) => transacao.delete(this.docDe(uid)));
  }

  /** Hires somebody, or changes who has a `uid`. An empty password stays as it is. Answers what the back end says to it. */
  async salvar(usuario: Partial<Membro>, senha: string): Promise<string> {
    const metodo = usuario.uid ? 'put' : 'post';
    const corpo = { usuario, senha, local: this.localService.id };
    const { msg } = await outraVez(async () =>
      this.http[metodo]<{ msg: string }>(`${urlApi}/usuarios`, corpo, await this.nuvem.identidade()),
    );
    return msg;
  }

  private docDe(uid: string): DocumentReference {
    return doc(this.localService.colecao('usuarios'), uid);
  }
}
