/*
 * Shows the name of an item, its details if it has any, and its price with the former price struck
 * through. For a free item precosExibidos returns an empty object, so the whole price line is left
 * out, together with whatever the parent placed inside the element.
 */
import { Component, computed, input } from '@angular/core';
import type { ItemOpcao } from '../produto';
import { precosExibidos } from './precos-exibidos';

/** What people read of an item or flavour before they choose it. What stands inside comes before the price. */
@Component({
  selector: 'texto-do-item',
  template: `
    <b>{{ item().nome }}</b>
    @if (item().detalhes) {
      <span>{{ item().detalhes }}</span>
    }
    @if (precos().preco) {
      <span>
        <ng-content />
        @if (precos().precoOriginal) {
          <s>De: {{ precos().precoOriginal }}</s>
          Por:
        }
        {{ precos().preco }}
      </span>
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: 1;
      gap: 2px;
    }
    b {
      font-weight: 600;
    }
    span {
      font-size: 0.875rem;
      font-variant-numeric: tabular-nums;
      line-height: 1.4;
      color: var(--texto-suave);
    }
  `,
})
export class TextoDoItem {
  readonly item = input.required<ItemOpcao>();

  /**
   * Computed from the input, so the prices follow when the parent passes another item.
   */
  protected readonly precos = computed(() => precosExibidos(this.item()));
}
