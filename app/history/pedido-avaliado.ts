/*
 * Shows number, total, date and product names of one order as a small card. It loads nothing
 * itself: the parent passes in a complete order, and the product line is derived from it again
 * when the order changes.
 */
import { Component, computed, input } from '@angular/core';
import { dinheiro } from '../core/dinheiro';
import { dataHora } from '../core/time/data-hora';
import type { Pedido } from '../orders/record/pedido';

/** The order that a rating is about. */
@Component({
  selector: 'pedido-avaliado',
  template: `
    <p>
      <b>Pedido n. {{ pedido().numero }}</b>
    </p>
    <p>Valor total: {{ dinheiro(pedido().valor_total) }}</p>
    <p>Data: {{ dataHora(pedido().data_insercao) }}</p>
    <p>Produtos: {{ produtos() }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding: 14px 16px;
      border-radius: var(--raio-cartao);
      background: var(--superficie);
      box-shadow: var(--sombra);
    }
    p {
      margin: 0;
      line-height: 1.6;
    }
  `,
})
export class PedidoAvaliado {
  readonly pedido = input.required<Pedido>();

  /**
   * The formatting functions are kept as fields because the template can call members of the class
   * but not imports.
   */
  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;
  /**
   * Two products named Pizza and Suco read "Pizza, Suco"; an order without products gives an empty
   * text.
   */
  protected readonly produtos = computed(() =>
    this.pedido()
      .produtos.map(({ produto }) => produto.nome)
      .join(', '),
  );
}
