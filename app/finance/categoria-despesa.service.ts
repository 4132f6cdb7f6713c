import { Injectable } from '@angular/core';
import { limit, orderBy, where } from 'firebase/firestore';
import { tap } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { emTransacao } from '../core/data/transacao';
import { relatar } from '../core/reporting/crash-reporters';
import type { CategoriaDespesa } from './categoria-despesa';
import { CATEGORIAS_BASE } from './categorias-base';

@Injectable({ providedIn: 'root' })
export class CategoriaDespesaService {
  private readonly colecao = colecaoDe<CategoriaDespesa>(this.localService, 'categorias_despesa');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  /** A list of one, or of none. */
  readonly buscarPorNomeUmaVez = (descricao: string) =>
    this.colecao.listarUmaVez(where('descricao', '==', descricao), limit(1));
  /** A business that has none gets the usual ones. */
  readonly listarTodos = () =>
    this.colecao.listar(orderBy('descricao')).pipe(
      tap((categorias) => {
        if (!categorias.length) this.cadastrarBase().catch(relatar);
      }),
    );

  constructor(private readonly localService: LocalService) {}

  /** What a business begins with, as new categories. */
  getBase(): Novo<CategoriaDespesa>[] {
    return CATEGORIAS_BASE.map(({ id, ...categoria }) => categoria);
  }

  /** Stores what a business begins with. Nothing happens when another device has just done the same. */
  async cadastrarBase(): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      const guardadas = await Promise.all(CATEGORIAS_BASE.map(({ id }) => transacao.ler('categorias_despesa', id)));
      if (guardadas.some(Boolean)) return;
      for (const categoria of CATEGORIAS_BASE) transacao.gravar('categorias_despesa', categoria);
    });
  }
}
