import { Injectable } from '@angular/core';
import { limit, where } from 'firebase/firestore';
import { map, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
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
  private readonly colecao = colecaoDe<Ingrediente>(this.localService, 'ingredientes');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  readonly buscarTodos = () => this.colecao.listar();

  constructor(private readonly localService: LocalService) {}

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.atualizar({ id, on });
  }

  listarPorCategoria(categoria: ReferenciaCategoria): Observable<Ingrediente[]> {
    return this.colecao.listar(daCategoria(categoria));
  }

  /** The extras that customers may add to a product of the category. */
  listarAdicionaisOnPorCategoria(categoria: ReferenciaCategoria): Observable<IngredienteProduto[]> {
    return this.colecao
      .listar(eAdicional, where('on', '==', true), daCategoria(categoria))
      .pipe(map((ingredientes) => ingredientes.map(copiarParaProduto)));
  }

  /** At most one extra, on or off: tells whether the category has any. */
  buscarAdicionalPorCategoria(categoria: ReferenciaCategoria): Promise<Ingrediente[]> {
    return this.colecao.listarUmaVez(daCategoria(categoria), eAdicional, limit(1));
  }

  /** In the order that the staff chose, or by name. */
  ordenar(itens: ItemIngrediente[]): ItemIngrediente[] {
    return ordenar(itens, ({ ingrediente }) => ingrediente.nome);
  }
}
