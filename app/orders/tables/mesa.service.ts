import { Injectable } from '@angular/core';
import {
  deleteDoc,
  doc,
  orderBy,
  setDoc,
  updateDoc,
  where,
  writeBatch,
  type DocumentReference,
} from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { documentoAoVivo } from '../../core/data/ao-vivo';
import { paraDocumento } from '../../core/data/documento';
import { Nuvem } from '../../core/data/nuvem';
import type { Mesa } from './mesa';

@Injectable({ providedIn: 'root' })
export class MesaService {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  /** Stores a new table, which gets its `id` here. */
  async cadastrar(mesa: Omit<Mesa, 'id'> & { id?: string }): Promise<void> {
    const documento = doc(this.colecao);
    mesa.id = documento.id;
    await setDoc(documento, paraDocumento(mesa));
  }

  /** Fails when the table is gone. */
  async atualizar(mesa: Mesa): Promise<void> {
    await updateDoc(this.documento(mesa.id), paraDocumento(mesa));
  }

  async ativar(id: string): Promise<void> {
    await updateDoc(this.documento(id), { on: true });
  }

  async desativar(id: string): Promise<void> {
    await updateDoc(this.documento(id), { on: false });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(this.documento(id));
  }

  /** A new table, not stored yet. */
  nova(numero: number): Mesa {
    return { id: doc(this.colecao).id, numero, on: true };
  }

  /** Stores all of them or none. After a lost answer it can be asked for again. */
  async salvarTodas(mesas: Mesa[]): Promise<void> {
    const gravacao = writeBatch(this.nuvem.firestore);
    for (const mesa of mesas) gravacao.set(this.documento(mesa.id), paraDocumento(mesa));
    await gravacao.commit();
  }

  /** Live; undefined while there is no such table. */
  buscarPorId(id: string): Observable<Mesa | undefined> {
    return documentoAoVivo(this.documento(id));
  }

  /** Every table by number, live. */
  buscarTodas(): Observable<Mesa[]> {
    return this.localService.consultar('mesas', orderBy('numero'));
  }

  /** The tables in use by number, live. */
  buscarTodasOn(): Observable<Mesa[]> {
    return this.localService.consultar('mesas', where('on', '==', true), orderBy('numero'));
  }

  private get colecao() {
    return this.localService.colecao('mesas');
  }

  private documento(id: string): DocumentReference {
    return doc(this.colecao, id);
  }
}
