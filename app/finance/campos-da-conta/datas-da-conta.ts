import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Campo } from '../../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../../core/forms/formulario-ao-redor';
import { Mascara } from '../../core/forms/mascara';

/** When an expense or revenue is due, and whether and when it was paid. Stands in the form of its editor. */
@Component({
  selector: 'datas-da-conta',
  imports: [Campo, IonInput, IonToggle, Mascara, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    <div class="lado-a-lado">
      <ion-input
        label="Data de Competência"
        mascara="data"
        comoMomento
        formControlName="dataCompetencia"
        [erros]="erros"
      />
      <ion-input
        label="Data de Vencimento"
        mascara="data"
        comoMomento
        formControlName="dataVencimento"
        [erros]="erros"
      />
    </div>
    <ion-toggle justify="space-between" formControlName="pago">Já foi pago?</ion-toggle>
    @if (pago()) {
      <ion-input label="Data de Pagamento" mascara="data" comoMomento formControlName="dataPagamento" [erros]="erros" />
    }
  `,
  styles: `
    :host {
      --menor-campo: 10rem;
      display: contents;
    }
  `,
})
export class DatasDaConta {
  readonly pago = input.required<boolean>();

  protected readonly erros = { required: 'Obrigatório' };
}
