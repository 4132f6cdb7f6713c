import { Component, input, model } from '@angular/core';
import type { ReorderEndCustomEvent } from '@ionic/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';

/**
 * Rows that are put in order by dragging, or with the arrow keys: `<linhas-em-ordem [nome]="nome" [(itens)]="produtos" />`.
 * Records that others may change meanwhile come from `emOrdem`. The new order is stored by `colecaoDe(…).ordenar`.
 */
@Component({
  selector: 'linhas-em-ordem',
  imports: [IonItem, IonLabel, IonList, IonReorder, IonReorderGroup],
  template: `
    <ion-list class="cartao">
      <ion-reorder-group [disabled]="false" (ionReorderEnd)="soltar($event)">
        @for (item of itens(); track item) {
          <ion-item>
            <ion-label>{{ nome()(item) }}</ion-label>
            <ion-reorder
              slot="end"
              role="button"
              tabindex="0"
              [attr.aria-label]="'Mover ' + nome()(item) + ' com as setas'"
              (keydown.arrowup)="mover($event, $index, $index - 1)"
              (keydown.arrowdown)="mover($event, $index, $index + 1)"
            />
          </ion-item>
        }
      </ion-reorder-group>
    </ion-list>
  `,
  styles: `
    ion-reorder {
      padding: 12px;
      margin-inline-end: -12px;
    }
  `,
})
export class LinhasEmOrdem<T extends object> {
  readonly itens = model.required<T[]>();
  readonly nome = input.required<(item: T) => string>();

  protected soltar({ detail }: ReorderEndCustomEvent): void {
    this.itens.set(detail.complete([...this.itens()]) as T[]);
  }

  protected mover(tecla: Event, de: number, para: number): void {
    tecla.preventDefault();
    const alca = tecla.target as HTMLElement;
    const itens = this.itens().toSpliced(de, 1);
    if (para >= 0 && para <= itens.length) this.itens.set(itens.toSpliced(para, 0, this.itens()[de]!));
    // A row that is moved loses the keyboard.
    setTimeout(() => alca.focus());
  }
}
