import { Component, effect, ElementRef, inject, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import type { Marcacao } from '../../../core/lists/marcacao';

interface ComNome {
  id: string;
  nome: string;
}

/** A part of a list: what belongs to one group or product, to be ticked one by one or all at once. */
@Component({
  selector: 'secao-a-marcar',
  imports: [IonCheckbox, IonItem],
  template: `
    <header [class.falta]="falta()">
      <h2>{{ titulo() }}</h2>
      <p>{{ marcacao().itens()?.length ? texto() : vazio() }}</p>
    </header>
    @if (marcacao().itens()?.length) {
      <ion-item>
        <ion-checkbox justify="space-between" [checked]="marcacao().todos()" (ionChange)="marcacao().alternarTodos()">
          <b>Marcar todos</b>
        </ion-checkbox>
      </ion-item>
      @for (item of marcacao().itens(); track item.id) {
        <ion-item>
          <ion-checkbox
            justify="space-between"
            [checked]="marcacao().tem(item)"
            (ionChange)="marcacao().alternar(item)"
          >
            {{ item.nome }}
          </ion-checkbox>
        </ion-item>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:not(:first-of-type)) {
      border-top: 8px solid var(--superficie-2);
    }
    header {
      padding: 16px 16px 8px;
    }
    .falta p {
      font-weight: 650;
      color: var(--erro);
    }
    h2 {
      margin: 0;
      font-size: 1.0625rem;
    }
    p {
      margin: 4px 0 0;
      font-size: 0.875rem;
      line-height: 1.4;
      color: var(--texto-suave);
    }
  `,
})
export class SecaoAMarcar {
  readonly titulo = input.required<string>();
  readonly texto = input.required<string>();
  /** Said in its place when there is nothing to tick. */
  readonly vazio = input('');
  readonly marcacao = input.required<Marcacao<ComNome>>();
  /** Something has to be ticked here: the person is led to it. */
  readonly falta = input(false);

  constructor() {
    const tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      if (this.falta()) tela.scrollIntoView({ block: 'center', behavior: 'smooth' });
    });
  }
}
