import { Component, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';

/** Empty, it asks for nothing. */
export function criarFiltro() {
  return new FormControl('', { nonNullable: true });
}

/** The fields by which a table of the stock is narrowed down. On a phone they open when they are wanted. */
@Component({
  selector: 'bloco-de-filtros',
  imports: [IonButton],
  template: `
    <details [open]="largo">
      <summary>Filtros:</summary>
      <div class="campos" (keydown.enter)="confirmar($event)"><ng-content /></div>
      <ion-button (click)="aplicar.emit()">Aplicar filtro</ion-button>
    </details>
    @if (aplicou()) {
      <ion-button fill="outline" (click)="limpar.emit()">Limpar filtro</ion-button>
    }
    @if (ordenou()) {
      <ion-button fill="outline" (click)="removerOrdenacao.emit()">Remover ordenação</ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
      width: min(1040px, 100% - 32px);
      margin: 8px auto;
      text-align: center;
    }
    summary {
      padding: 12px 0;
      font-weight: 650;
      text-align: start;
      cursor: pointer;
    }
    .campos {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(150px, 1fr));
      gap: 12px;
      padding: 8px 0;
      text-align: start;
    }
  `,
})
export class BlocoDeFiltros {
  readonly aplicou = input.required<boolean>();
  readonly ordenou = input.required<boolean>();
  readonly aplicar = output();
  readonly limpar = output();
  readonly removerOrdenacao = output();

  protected readonly largo = matchMedia('(min-width: 753px)').matches;

  /** In a list of choices the key opens that. */
  protected confirmar({ target }: Event): void {
    if (target instanceof HTMLInputElement) this.aplicar.emit();
  }
}
