import { Injectable } from '@angular/core';
import { deleteDoc, doc, orderBy, setDoc, updateDoc } from 'firebase/firestore';
import { type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { ImagensDoCatalogo } from './imagens-do-catalogo';
import type { ItemOpcao } from './produto';

/** Choices that the staff uses again in several option groups. */
@Injectable({ providedIn: 'root' })
export class ItemOpcaoService {
  constructor(
    private readonly localService: LocalService,
    private readonly imagens: ImagensDoCatalogo,
  ) {}

  /** Stores a new item, which gets its `id` here. */
  async cadastrar(item: Omit<ItemOpcao, 'id'> & { id?: string | null }): Promise<void> {
    item.id = doc(this.colecao).id;
    item.on = true;
    await setDoc(doc(this.colecao, item.id), paraDocumento(item));
  }

  /** Writes the given members and leaves the others as stored. Fails when the item is gone. */
  async atualizar(item: Partial<ItemOpcao> & { id: string }): Promise<void> {
    await updateDoc(doc(this.colecao, item.id), paraDocumento(item));
  }

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.atualizar({ id, on });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** Live; undefined while there is no such item. */
  buscarPorId(id: string): Observable<ItemOpcao | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  buscarTodos(): Observable<ItemOpcao[]> {
    return this.localService.consultar('itens_opcao');
  }

  /** Every item by name, live. */
  listar(): Observable<ItemOpcao[]> {
    return this.localService.consultar('itens_opcao', orderBy('nome'));
  }

  /** Stores a new picture; answers the item with its address. */
  async salvarImagem<T extends Pick<ItemOpcao, 'id'>>(item: T, dataUrl: string): Promise<T & { imagem: string }> {
    const { imagem } = await this.imagens.salvar('itens_opcao', item.id, dataUrl);
    await this.atualizar({ id: item.id, imagem });
    return { ...item, imagem };
  }

  private get colecao() {
    return this.localService.colecao('itens_opcao');
  }
}
