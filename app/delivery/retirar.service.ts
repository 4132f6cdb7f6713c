import { Injectable } from '@angular/core';
import { deleteDoc, doc, setDoc, updateDoc } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import type { EnderecoRetirar } from './endereco-retirar';

/** The places where customers fetch their orders. */
@Injectable({ providedIn: 'root' })
export class RetirarService {
  constructor(private readonly localService: LocalService) {}

  /** Stores a new place, which gets its `id` here. */
  async cadastrar(lugar: EnderecoRetirar): Promise<void> {
    const documento = doc(this.colecao);
    lugar.id = documento.id;
    await setDoc(documento, paraDocumento(lugar));
  }

  /** Writes the given members and leaves the others as stored. Fails when the place is gone. */
  async atualizar({ id, ...campos }: EnderecoRetirar): Promise<void> {
    await updateDoc(doc(this.colecao, id!), paraDocumento(campos));
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** Live; undefined while there is no such place. */
  buscarPorId(id: string): Observable<EnderecoRetirar | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  /** Every place, live. */
  listar(): Observable<EnderecoRetirar[]> {
    return this.localService.consultar('enderecos_retirar');
  }

  private get colecao() {
    return this.localService.colecao('enderecos_retirar');
  }
}
