/*
 * Binds the shared collection functions to the 'entregadores' collection of the business, and adds
 * the order by name to both ways of listing.
 */
import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import { LocalService } from '../../core/business-document/local.service';
import { colecaoDe } from '../../core/data/colecao';
import type { Entregador } from './entregador';

@Injectable({ providedIn: 'root' })
export class EntregadorService {
  private readonly colecao = colecaoDe<Entregador>(this.localService, 'entregadores');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  /** Every deliverer by name, live. */
  readonly listar = () => this.colecao.listar(orderBy('nome'));
  /**
   * One reading, without following changes. As with the live list, Firestore's orderBy leaves out
   * documents that have no nome.
   */
  readonly listarUmaVez = () => this.colecao.listarUmaVez(orderBy('nome'));

  constructor(private readonly localService: LocalService) {}
}
