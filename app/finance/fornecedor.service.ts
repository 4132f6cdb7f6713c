/*
 * Gives the suppliers' screens their reads and writes by passing on the functions of one shared
 * collection.
 */
import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import type { Fornecedor } from './fornecedor';

@Injectable({ providedIn: 'root' })
export class FornecedorService {
  /**
   * Must stay above the fields below, which copy its functions as they are initialised.
   */
  private readonly colecao = colecaoDe<Fornecedor>(this.localService, 'fornecedores');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  /**
   * Firestore leaves out documents that lack the field it sorts by.
   */
  readonly listarTodos = () => this.colecao.listar(orderBy('nome'));

  constructor(private readonly localService: LocalService) {}
}
