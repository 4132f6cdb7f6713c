/*
 * Turns the order's lines into display texts and lists them with name, price, quantity and line
 * value. The rows are computed from the input signal, so they follow when a new array comes in;
 * changing a line in place would not be noticed.
 */
import { Component, computed, input } from '@angular/core';
import { dinheiro } from '../../core/dinheiro';
import { numeroLegivel } from '../../core/numero-legivel';
import type { ProdutoPedido } from '../record/produto-pedido';

/** What is being paid for, a row for each line of the order. */
@Component({
  selector: 'linhas-da-conta',
  template: `
    <ul>
      @for (linha of linhas(); track linha.id) {
        <li>
          <span class="nome">{{ linha.nome }}</span>
          <span class="suave">{{ linha.preco }} {{ linha.quantidade }}</span>
          <span class="valor">{{ linha.valor }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }

    li {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 2px 16px;
      padding: 12px 0;
      border-top: 1px solid var(--linha);
      font-variant-numeric: tabular-nums;
    }

    li:first-child {
      border-top: 0;
    }

    .nome {
      grid-column: 1 / -1;
      font-weight: 650;
    }

    .suave {
      color: var(--texto-suave);
    }
  `,
})
export class LinhasDaConta {
  readonly produtos = input.required<ProdutoPedido[]>();

  /**
   * A numeric qnt, even 0, is shown as a count: 2 gives 'x2'. Otherwise the weight is shown in kg,
   * with 0 standing in for a missing peso.
   */
  protected readonly linhas = computed(() =>
    this.produtos().map(({ id, produto, qnt, peso, valor }) => ({
      id,
      nome: produto.nome,
      preco: dinheiro(produto.preco),
      quantidade: typeof qnt === 'number' ? `x${qnt}` : `${numeroLegivel(peso ?? 0)}kg`,
      valor: dinheiro(valor),
    })),
  );
}
