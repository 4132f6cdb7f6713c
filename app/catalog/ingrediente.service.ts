import { Injectable } from '@angular/core';
import { deleteDoc, doc, limit, query, setDoc, updateDoc, where } from 'firebase/firestore';
import { map, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez, lerUmaVez } from '../core/data/uma-vez';
import type { ReferenciaCategoria } from './categoria';
import { copiarParaProduto, type Ingrediente, type IngredienteProduto, type ItemIngrediente } from './ingrediente';
import { ordenar } from './ordenar';

const eAdicional = where('permiteAdicional', '==', true);

/** A stored reference is found only as a whole: with the category's present name and nothing else. */
const daCategoria = ({ id, descricao }: ReferenciaCategoria) =>
  where('categorias', 'array-contains', { id, descricao });

/** What products are made of, and what customers may have added to them. */
@Injectable({ providedIn: 'root' })
export class IngredienteService {
  constructor(private readonly localService: LocalService) {}

  /** Stores a new ingredient, which gets its `id` here. */
  async cadastrar(ingrediente: Ingrediente): Promise<void> {
    ingrediente.id = doc(this.colecao).id;
    await setDoc(doc(this.colecao, ingrediente.id), paraDocumento(ingrediente));
  }

  /** Writes every given member. Fails when the ingredient is gone. */
  async atualizar(ingrediente: Partial<Ingrediente> & { id: string }): Promise<void> {
    await updateDoc(doc(this.colecao, ingrediente.id), paraDocumento(ingrediente));
  }

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.atualizar({ id, on });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** Live; undefined while there is no such ingredient. */
  buscarPorId(id: string): Observable<Ingrediente | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  buscarPorIdUmaVez(id: string): Promise<Ingrediente | undefined> {
    return lerDocumentoUmaVez(doc(this.colecao, id));
  }

  buscarTodos(): Observable<Ingrediente[]> {
    return this.localService.consultar('ingredientes');
  }

  listarPorCategoria(categoria: ReferenciaCategoria): Observable<Ingrediente[]> {
    return this.localService.consultar('ingredientes', daCategoria(categoria));
  }

  /** The extras that customers may add to a product of the category. */
  listarAdicionaisOnPorCategoria(categoria: ReferenciaCategoria): Observable<IngredienteProduto[]> {
    return this.localService
      .consultar<Ingrediente>('ingredientes', eAdicional, where('on', '==', true), daCategoria(categoria))
      .pipe(map((ingredientes) => ingredientes.map(copiarParaProduto)));
  }

  /** At most one extra, on or off: tells whether the category has any. */
  buscarAdicionalPorCategoria(categoria: ReferenciaCategoria): Promise<Ingrediente[]> {
    return lerUmaVez(query(this.colecao, daCategoria(categoria), eAdicional, limit(1)));
  }

  /** In the order that the staff chose, or by name. */
  ordenar(itens: ItemIngrediente[]): ItemIngrediente[] {
    return ordenar(itens, ({ ingrediente }) => ingrediente.nome);
  }

  private get colecao() {
    return this.localService.colecao('ingredientes');
  }
}
