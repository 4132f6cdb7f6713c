import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import { tap } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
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
  /** A business that has none gets the usual ones. */
  readonly listarTodos = () =>
    this.colecao.listar(orderBy('descricao')).pipe(
      tap((categorias) => {
        if (!categorias.length) this.cadastrarBase().catch(relatar);
      }),
    );

  constructor(private readonly localService: LocalService) {}

  /** Stores what a business begins with. Nothing happens when another device has just done the same. */
  async cadastrarBase(): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      const guardadas = await Promise.all(CATEGORIAS_BASE.map(({ id }) => transacao.ler('categorias_despesa', id)));
      if (guardadas.some(Boolean)) return;
      for (const categoria of CATEGORIAS_BASE) transacao.gravar('categorias_despesa', categoria);
    });
  }
}
