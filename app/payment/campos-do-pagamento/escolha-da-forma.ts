/*
 * Draws a select for the ways to pay it is given and binds it to the surrounding form, which
 * `viewProviders` makes reachable from this template. The chosen value travels through the form
 * control, while `escolheu` carries none and only tells the parent that a choice was made.
 */
import { Component, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { FormaPagamentoTipo } from '../../core/business-document/local';
import { Campo } from '../../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../../core/forms/formulario-ao-redor';

/** How an order is paid: the field `fp` of the form around it. */
@Component({
  selector: 'escolha-da-forma',
  imports: [Campo, IonSelect, IonSelectOption, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    <ion-select
      label="Forma de Pagamento"
      placeholder="Como está sendo pago?"
      interface="action-sheet"
      formControlName="fp"
      [erros]="{ required: 'Obrigatório' }"
      (ionChange)="escolheu.emit()"
    >
      @for (forma of formas(); track forma) {
        <ion-select-option [value]="forma">{{ forma }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: ':host { display: contents }',
})
export class EscolhaDaForma {
  /**
   * Each entry serves as value, visible text and tracking key of its option, so it should occur
   * only once.
   */
  readonly formas = input.required<FormaPagamentoTipo[]>();
  /** A person has chosen. */
  readonly escolheu = output();
}
