import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Produto } from '../../catalog/produto';
import type { ProdutoEscolhido } from '../../core/produto-pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Chooses a weight. A modal screen that hands back `{ valor }` in kg. */
@Component({
  selector: 'page-escolher-peso',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela titulo="Escolha o Peso" saida="fechar" />
    <ion-content />
  `,
})
export class EscolherPesoPage {
  readonly produto = input.required<Produto | ProdutoEscolhido>();
  /** What is left of it in stock, in kg, when no more than that can be sold. */
  readonly quantidadeEstoque = input<number>();
  readonly pesoAtual = input<number>();
}
