/*
 * Lists the active products on promotion, passing the query result straight to the shared product
 * list under a header with the cart icon.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { IconeCarrinhoPage } from '../icone-carrinho/icone-carrinho.page';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

/** Everything on promotion. */
@Component({
  selector: 'page-promocao-cliente',
  imports: [CabecalhoTela, IconeCarrinhoPage, IonContent, ProdutosClientePage],
  template: `
    <cabecalho-tela titulo="Promoções"><page-icone-carrinho /></cabecalho-tela>
    <ion-content>
      <div class="cardapio"><page-produtos-cliente [produtos]="produtos()" /></div>
    </ion-content>
  `,
})
export class PromocaoClientePage {
  /**
   * Undefined until the first answer, so the list can be told apart from one that came back empty.
   * The subscription ends with the page, because toSignal is called in its injection context.
   */
  protected readonly produtos = toSignal(inject(ProdutoService).buscarAtivosEmPromocao().pipe(avisarFalha()));
}
