import { Injectable } from '@angular/core';
import { orderBy, query, where } from 'firebase/firestore';
import { switchMap } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { listaConfirmada } from '../../core/data/ao-vivo';
import { colecaoDe } from '../../core/data/colecao';
import type { Mesa } from './mesa';

@Injectable({ providedIn: 'root' })
export class MesaService {
  private readonly colecao = colecaoDe<Mesa>(this.localService, 'mesas');
  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly salvarTodas = this.colecao.salvarTodos;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  /** Every table by number, live, as the database knows them: this device may have heard of those in use alone. */
  readonly buscarTodas = () =>
    this.localService.id$.pipe(
      switchMap(() => listaConfirmada<Mesa>(query(this.localService.colecao('mesas'), orderBy('numero')))),
    );
  /** The tables in use by number, live. */
  readonly buscarTodasOn = () => this.colecao.listar(where('on', '==', true), orderBy('numero'));

  readonly ativar = (id: string) => this.atualizar({ id, on: true });
  readonly desativar = (id: string) => this.atualizar({ id, on: false });

  constructor(private readonly localService: LocalService) {}

  /** A new table, not stored yet. */
  nova(numero: number): Mesa {
    return { id: this.colecao.novoId(), numero, on: true };
  }
}
