/*
 * Turns a table head into a button that writes the wanted order into the two-way bound
 * `ordenacao`. It sorts no rows itself: whoever binds the model must do so. Heads bound to the
 * same value agree without knowing each other, because each derives its arrow and its `aria-sort`
 * from that value alone.
 */
import { Component, computed, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { caretDownOutline, caretUpOutline } from 'ionicons/icons';

addIcons({ caretDownOutline, caretUpOutline });

/** By which column a table is ordered, and which way. */
export interface Ordenacao {
  campo: string;
  ordem: 'asc' | 'desc';
}

/** The head of a column that orders the table: the first tap from the least up, the next one from the greatest down. */
@Component({
  selector: 'th[ordenarPor]',
  imports: [IonIcon],
  host: { '[attr.aria-sort]': 'sentido()' },
  template: `
    <button type="button" (click)="ordenar()">
      <ng-content />
      <ion-icon
        aria-hidden="true"
        [class.escolhida]="atual()"
        [name]="atual() === 'asc' ? 'caret-up-outline' : 'caret-down-outline'"
      />
    </button>
  `,
  styles: `
    button {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      min-height: 44px;
      padding: 0;
      font: inherit;
      color: inherit;
      white-space: nowrap;
      background: none;
      cursor: pointer;
    }
    ion-icon {
      flex: none;
      visibility: hidden;
    }
    .escolhida {
      visibility: visible;
    }
  `,
})
export class CabecalhoOrdenavel {
  readonly ordenarPor = input.required<string>();
  readonly ordenacao = model.required<Ordenacao | undefined>();

  /**
   * Undefined while another column, or none, orders the table. The arrow is then invisible but
   * keeps its room, so the head does not change its width.
   */
  protected readonly atual = computed(() => {
    const ordenacao = this.ordenacao();
    return ordenacao?.campo === this.ordenarPor() ? ordenacao.ordem : undefined;
  });
  protected readonly sentido = computed(() => {
    const atual = this.atual();
    // Undefined makes Angular leave out the `aria-sort` attribute.
    return atual && (atual === 'asc' ? 'ascending' : 'descending');
  });

  protected ordenar(): void {
    // Only "asc" on this very column leads to "desc"; coming from another column starts at "asc"
    // again.
    this.ordenacao.set({ campo: this.ordenarPor(), ordem: this.atual() === 'asc' ? 'desc' : 'asc' });
  }
}
