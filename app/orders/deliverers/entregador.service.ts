import { Injectable } from '@angular/core';
import { deleteDoc, doc, orderBy, query, setDoc, updateDoc } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { documentoAoVivo } from '../../core/data/ao-vivo';
import { paraDocumento } from '../../core/data/documento';
import { lerUmaVez } from '../../core/data/uma-vez';
import type { Entregador } from './entregador';

@Injectable({ providedIn: 'root' })
export class EntregadorService {
  constructor(private readonly localService: LocalService) {}

  /** Stores a new deliverer, which gets its `id` here. */
  async cadastrar(entregador: Omit<Entregador, 'id'> & { id?: string }): Promise<void> {
    const documento = doc(this.colecao);
    entregador.id = documento.id;
    await setDoc(documento, paraDocumento(entregador));
  }

  /** Writes the given members and leaves the others as stored. Fails when the deliverer is gone. */
  async atualizar({ id, ...campos }: Partial<Entregador>): Promise<void> {
    if (id) await updateDoc(doc(this.colecao, id), paraDocumento(campos));
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** Live; undefined while there is no such deliverer. */
  buscarPorId(id: string): Observable<Entregador | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  /** Every deliverer by name, live. */
  listar(): Observable<Entregador[]> {
    return this.localService.consultar('entregadores', orderBy('nome'));
  }

  listarUmaVez(): Promise<Entregador[]> {
    return lerUmaVez(query(this.colecao, orderBy('nome')));
  }

  private get colecao() {
    return this.localService.colecao('entregadores');
  }
}
