import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ItemOpcao } from '../../catalog/produto';
import type { OpcaoPedido } from '../../core/produto-pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Chooses the flavours, one after the other. A modal screen that hands back the `sabores` as far as they are chosen. */
@Component({
  selector: 'page-escolher-sabor-produto',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela titulo="Escolha o sabor" saida="fechar" />
    <ion-content />
  `,
})
export class EscolherSaborProdutoPage {
  readonly sabores = input.required<OpcaoPedido[]>();
  /** The flavours on offer. */
  readonly itens = input.required<ItemOpcao[]>();
}
