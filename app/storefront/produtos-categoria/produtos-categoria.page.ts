import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, switchMap } from 'rxjs';
import type { Categoria } from '../../catalog/categoria';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/messages/avisar-falha';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

/** The products of one category. */
@Component({
  selector: 'page-produtos-categoria',
  imports: [CabecalhoTela, IonContent, ProdutosClientePage],
  templateUrl: './produtos-categoria.page.html',
})
export class ProdutosCategoriaPage {
  readonly categoria = input<Categoria>();

  private readonly produtoService = inject(ProdutoService);
  protected readonly produtos = toSignal(
    toObservable(this.categoria).pipe(
      filter(Boolean),
      switchMap((categoria) => this.produtoService.buscarAtivosPorCategoria(categoria)),
      avisarFalha(),
    ),
  );
}
