/*
 * Lists the highlighted active products as cards on a screen of their own that can be closed. The
 * products come in as a stream, pass through the product service's preparation for display and are
 * drawn again whenever the stream brings a new list.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { CartaoProduto } from '../cartao-produto/cartao-produto';

/** Every highlighted product, in the order in which the menu's row shows them. */
@Component({
  selector: 'page-lista-produtos-destaque',
  imports: [CabecalhoTela, CartaoProduto, IonContent],
  template: `
    <cabecalho-tela titulo="Destaques" saida="fechar" />
    <ion-content>
      <div class="cardapio">
        <ul>
          @for (produto of produtos(); track produto.id) {
            <li><cartao-produto [produto]="produto" /></li>
          }
        </ul>
      </div>
    </ion-content>
  `,
  styleUrl: './lista-produtos-destaque.page.scss',
})
export class ListaProdutosDestaquePage {
  private readonly produtoService = inject(ProdutoService);
  /**
   * Starting with an empty list lets the preparation below run before the first answer; the screen
   * shows no cards until then.
   */
  private readonly destaques = toSignal(this.produtoService.buscarAtivosEmDestaque().pipe(avisarFalha()), {
    initialValue: [],
  });
  protected readonly produtos = computed(() => this.produtoService.prepararParaExibir(this.destaques()));
}
