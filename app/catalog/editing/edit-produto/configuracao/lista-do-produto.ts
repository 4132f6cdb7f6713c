import { Component, input, model, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { LinhasEmOrdem } from '../../../../core/lists/linhas-em-ordem';

/** Something of which a product has several. They are shown as the screen likes, or put in order. */
@Component({
  selector: 'lista-do-produto',
  imports: [IonButton, LinhasEmOrdem],
  template: `
    @if (ordenando()) {
      <linhas-em-ordem [nome]="nome()" [(itens)]="itens" />
      <ion-button type="button" fill="outline" size="small" (click)="ordenando.set(false)">Salvar ordem</ion-button>
    } @else {
      <ng-content />
      @if (itens().length > 1) {
        <ion-button type="button" fill="clear" size="small" (click)="ordenando.set(true)">Ordenar</ion-button>
      }
    }
  `,
})
export class ListaDoProduto<T extends object> {
  readonly itens = model.required<T[]>();
  readonly nome = input.required<(item: T) => string>();

  protected readonly ordenando = signal(false);
}
