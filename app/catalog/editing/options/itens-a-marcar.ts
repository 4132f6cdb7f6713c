/*
 * Draws a checkbox for each option item, with its price and details, below one that ticks them
 * all. It keeps no ticks itself: the boxes read their state from the marcacao input and report
 * changes back to it, so the parent that owns this object can read the choice at any time.
 */
import { Component, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { dinheiro, numero } from '../../../core/dinheiro';
import type { Marcacao } from '../../../core/lists/marcacao';
import type { ItemOpcao } from '../../produto';

/** Option items with their prices, to be ticked one by one or all at once. */
@Component({
  selector: 'itens-a-marcar',
  imports: [IonCheckbox, IonItem, IonList],
  template: `
    <ion-list class="cartao">
      <ion-item>
        <ion-checkbox justify="space-between" [checked]="marcacao().todos()" (ionChange)="marcacao().alternarTodos()">
          <b>Marcar Todos</b>
        </ion-checkbox>
      </ion-item>
      @for (item of itens(); track item.id) {
        <ion-item>
          <ion-checkbox
            justify="space-between"
            [checked]="marcacao().tem(item)"
            (ionChange)="marcacao().alternar(item)"
          >
            {{ item.nome }}
            @if (item.on === false) {
              <small>DESATIVADO</small>
            }
            <p>{{ preco(item) }}</p>
            @if (item.detalhes) {
              <p>{{ item.detalhes }}</p>
            }
          </ion-checkbox>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    small {
      margin-left: 6px;
      font-weight: 700;
      color: var(--erro);
    }
  `,
})
export class ItensAMarcar {
  readonly itens = input.required<ItemOpcao[]>();
  /**
   * The box for all works on the list that this object was built over, so that list and itens have
   * to hold the same items.
   */
  readonly marcacao = input.required<Marcacao<ItemOpcao>>();

  protected preco({ preco }: ItemOpcao): string {
    // When numero gives 0 or another falsy result, the line stays blank instead of showing a
    // price.
    return numero(preco) ? dinheiro(preco) : '';
  }
}
