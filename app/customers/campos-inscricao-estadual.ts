/*
 * Renders a select for the state tax indicator and, when the parent asks for it, an input for the
 * registration number. Both bind by name to the form around them, which must have the controls
 * `indicadorEstadual` and `inscricaoEstadual`; the values live there.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Campo } from '../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../core/forms/formulario-ao-redor';
import { Mascara } from '../core/forms/mascara';
import { INDICADORES_ESTADUAIS } from './indicadores-estaduais';

/** How a customer stands to the ICMS, and his number there. Stands in the form of its screen. */
@Component({
  selector: 'campos-inscricao-estadual',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, Mascara, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    <ion-select
      label="Indicador Inscrição Estadual do Cliente"
      interface="action-sheet"
      formControlName="indicadorEstadual"
    >
      @for (indicador of indicadores; track indicador[0]) {
        <ion-select-option [value]="indicador[0]">{{ indicador[1] }}</ion-select-option>
      }
    </ion-select>
    @if (exigeInscricao()) {
      <ion-input
        label="Inscrição Estadual do Cliente (Obrigatório)"
        placeholder="Digite a inscrição estadual do cliente"
        mascara="inscricaoEstadual"
        formControlName="inscricaoEstadual"
        [erros]="{ required: 'Obrigatório' }"
      />
    }
  `,
  styles: ':host { display: contents }',
})
export class CamposInscricaoEstadual {
  /**
   * Decided by the parent, not derived here from the chosen indicator. Turning it false removes
   * the input from view, but nothing here clears the control's value.
   */
  readonly exigeInscricao = input.required<boolean>();

  /**
   * Pairs of the stored value, which is also the track key, and the text shown.
   */
  protected readonly indicadores = INDICADORES_ESTADUAIS;
}
