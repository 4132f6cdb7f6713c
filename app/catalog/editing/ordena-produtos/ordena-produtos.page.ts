/*
 * Loads the products of one category in their stored order, lets them be moved, and saves the
 * result. As long as the list on screen is the very array that was loaded, nothing counts as
 * changed.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, switchMap } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Salvamento } from '../../../core/forms/salvamento';
import { emOrdem } from '../../../core/lists/em-ordem';
import { LinhasEmOrdem } from '../../../core/lists/linhas-em-ordem';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import type { Categoria } from '../../categoria';
import type { Produto } from '../../produto';
import { ProdutoService } from '../../produto.service';

/** The order in which the menu shows the products of a category. */
@Component({
  selector: 'page-ordena-produtos',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, LinhasEmOrdem],
  templateUrl: './ordena-produtos.page.html',
})
export class OrdenaProdutosPage {
  readonly categoria = input.required<Categoria>();

  private readonly produtoService = inject(ProdutoService);
  /**
   * Identity decides here, so `guardados` must not be rebuilt on each read; it yields a new array
   * only when the stream emits. Both fields are set up below and may be read only after
   * construction.
   */
  private readonly salvamento = new Salvamento(
    undefined,
    { feito: 'Os produtos foram ordenados com sucesso.', tituloDaFalha: 'Falha ao ordenar' },
    () => this.produtos() !== this.guardados(),
  );

  /**
   * A change of category drops the stream of the previous one, so its products can't turn up under
   * the new category.
   */
  private readonly guardados = toSignal(
    toObservable(this.categoria).pipe(
      switchMap((categoria) => this.produtoService.buscarTodosPorCategoria(categoria)),
      map((produtos) => this.produtoService.ordenar(produtos)),
      avisarFalha(),
    ),
  );
  protected readonly produtos = emOrdem(this.guardados);
  protected readonly nome = ({ nome }: Produto): string => nome;

  protected async salvarOrdem(): Promise<void> {
    // The products themselves are passed on, in the order on screen, or an empty list while none
    // have loaded.
    await this.salvamento.salvar(() => this.produtoService.guardarOrdem(this.produtos() ?? []));
  }
}
