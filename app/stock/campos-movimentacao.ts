/*
 * Draws the choices of a stock movement: operation, kind and, for a correction alone, its reason.
 * The fields write to the form around the component, while the template reads the same form
 * through an input to decide which options to offer. Choosing an operation thus changes the kinds
 * and reasons on offer.
 */
import { Component, input } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { FORMULARIO_AO_REDOR } from '../core/forms/formulario-ao-redor';
import { PARTES_DO_EDITOR } from '../core/forms/partes-do-editor';
import type { FormMovimentacao } from './form-movimentacao';
import { motivosDe, ROTULO_DA_OPERACAO, ROTULO_DO_MOTIVO, ROTULO_DO_TIPO, tiposDe } from './movimentacao';

/** The fields of a `FormMovimentacao`, but for the remark. Stands in the form of its screen. */
@Component({
  selector: 'campos-movimentacao',
  imports: [IonSelect, IonSelectOption, PARTES_DO_EDITOR],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    @let escolhas = form().controls;
    <ion-select
      interface="action-sheet"
      label="Operação"
      formControlName="operacao"
      [erros]="{ required: 'Obrigatório' }"
    >
      @for (operacao of operacoes; track operacao[0]) {
        <ion-select-option [value]="operacao[0]">{{ operacao[1] }}</ion-select-option>
      }
    </ion-select>
    <ion-select interface="action-sheet" label="Tipo" formControlName="tipo" [erros]="{ required: 'Obrigatório' }">
      @for (tipo of tiposDe(escolhas.operacao.value); track tipo) {
        <ion-select-option [value]="tipo">{{ rotuloDoTipo[tipo] }}</ion-select-option>
      }
    </ion-select>
    @if (escolhas.tipo.value === 'Correcao') {
      <ion-select
        interface="action-sheet"
        label="Motivo da Correção"
        formControlName="motivoCorrecao"
        [erros]="{ required: 'Obrigatório' }"
      >
        @for (motivo of motivosDe(escolhas.operacao.value); track motivo) {
          <ion-select-option [value]="motivo">{{ rotuloDoMotivo[motivo] }}</ion-select-option>
        }
      </ion-select>
    }
  `,
  styles: ':host { display: contents }',
})
export class CamposMovimentacao {
  /**
   * Must be the very group in which the component stands. With another one, the fields would write
   * to one form while the options followed the other.
   */
  readonly form = input.required<FormMovimentacao>();

  /**
   * Pairs of value and label: the first goes into the form, the second is what the person reads.
   */
  protected readonly operacoes = Object.entries(ROTULO_DA_OPERACAO);
  protected readonly rotuloDoTipo = ROTULO_DO_TIPO;
  protected readonly rotuloDoMotivo = ROTULO_DO_MOTIVO;
  /**
   * Called from the template with the operation chosen at that moment, so no list is kept that
   * could go stale. Options are tracked by their value, so those that remain are not drawn anew.
   */
  protected readonly tiposDe = tiposDe;
  /**
   * Asked only while the kind is `Correcao`; for other kinds the field is not drawn.
   */
  protected readonly motivosDe = motivosDe;
}
