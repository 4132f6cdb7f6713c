import { Injectable } from '@angular/core';
import { limit, orderBy, where } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { emTransacao } from '../core/data/transacao';
import { TimeService } from '../core/time/time.service';
import type { Avaliacao } from './avaliacao';

@Injectable({ providedIn: 'root' })
export class AvaliacaoService {
  private readonly colecao = colecaoDe<Avaliacao>(this.localService, 'avaliacoes');

  readonly buscarPorId = this.colecao.buscarPorId;
  /** Answers the customer, in place of an earlier answer, or decides whether others can read the rating. */
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;

  constructor(
    private readonly localService: LocalService,
    private readonly timeService: TimeService,
  ) {}

  /** An order is rated once: whatever is said about it later is not kept. */
  async cadastrar(nova: Novo<Avaliacao>): Promise<void> {
    const id = nova.idDoPedido;
    if ((await this.colecao.listarUmaVez(where('idDoPedido', '==', id), limit(1))).length) return;
    // Lists leave out what has no time.
    const data = await this.timeService.getTimestamp(this.localService.local?.timezone);
    await emTransacao(this.localService, async (transacao) => {
      if (!(await transacao.ler('avaliacoes', id))) transacao.gravar('avaliacoes', { ...nova, id, data });
    });
  }

  /** Every rating of the business, the newest first, live; also those that others do not see. */
  buscarTodas(): Observable<Avaliacao[]> {
    return this.colecao.listar(orderBy('data', 'desc'));
  }

  /** What the customer said about one order, live. */
  buscarPorIdDoPedido(idDoPedido: string): Observable<Avaliacao[]> {
    return this.colecao.listar(where('idDoPedido', '==', idDoPedido));
  }

  buscarPorCliente(uid: string): Observable<Avaliacao[]> {
    return this.colecao.listar(where('usuario.uid', '==', uid), orderBy('data', 'desc'));
  }

  /** Any number of stars is null, or -1. */
  buscarPorFiltro(estrelas: number | null, inicio?: Date | null, fim?: Date | null): Observable<Avaliacao[]> {
    return this.colecao.listar(
      ...(estrelas && estrelas > 0 ? [where('estrelas', '==', estrelas)] : []),
      ...(inicio ? [where('data', '>=', inicio)] : []),
      ...(fim ? [where('data', '<=', fim)] : []),
      orderBy('data', 'desc'),
    );
  }
}
