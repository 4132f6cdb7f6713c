/*
 * Shows a stock status as a coloured dot beside its label. The status text itself becomes the CSS
 * class of the dot, so the class rules must be spelled like the statuses.
 */
import { Component, computed, input } from '@angular/core';
import { SituacaoEstoque } from './insumo';

const ROTULOS: Record<string, string | undefined> = {
  [SituacaoEstoque.REGULAR]: 'Regular',
  [SituacaoEstoque.ABAIXOMINIMO]: 'Abaixo do mínimo',
  [SituacaoEstoque.SEMESTOQUE]: 'Sem estoque',
  [SituacaoEstoque.NEGATIVO]: 'Negativo',
};

/** Whether there is enough of a stock item, with a dot that is seen from afar. */
@Component({
  selector: 'situacao-estoque',
  template: `<i [class]="situacao()"></i>{{ rotulo() }}`,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 8px;
    }
    i {
      flex: none;
      width: 15px;
      height: 15px;
      border-radius: 50%;
      background: red;
    }
    .regular {
      background: #67c766;
    }
    .abaixoMinimo {
      background: #fc0;
    }
    .semEstoque,
    .negativo {
      background: #cf6f6f;
    }
  `,
})
export class SituacaoDoEstoque {
  readonly situacao = input.required<string | undefined>();
  /**
   * A missing or unknown status has no label, and its dot stays red where no class rule matches.
   */
  protected readonly rotulo = computed(() => ROTULOS[this.situacao() ?? '']);
}
