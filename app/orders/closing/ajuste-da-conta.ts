/*
 * Lets the staff enter either a surcharge or a discount in the closing form, with a toggle that
 * picks which of the two fields is there. The parent hands in a `FormularioDoFechamento`, whose
 * signals decide what is drawn, while the controls bind by name to the form group around the
 * component. Leaving the discount field just emits `informouDesconto`; what to do about the amount
 * is up to the parent.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../../core/forms/formulario-ao-redor';
import { Mascara } from '../../core/forms/mascara';
import type { FormularioDoFechamento } from './formulario-do-fechamento';

/** What is added to a bill or taken off it when it is paid, where the business does that. Stands inside the form. */
@Component({
  selector: 'ajuste-da-conta',
  imports: [Campo, IonInput, IonToggle, Mascara, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    @if (exibe()) {
      <ion-toggle
        justify="space-between"
        formControlName="addAcrescimo"
        (ionChange)="formulario().trocarAjuste($event.detail.checked)"
      >
        Adicionar acréscimo?
      </ion-toggle>
      @if (formulario().acrescenta()) {
        <ion-input
          label="Acréscimo (Opcional)"
          formControlName="acrescimo"
          mascara="dinheiro"
          [readonly]="!!formulario().pedido()?.descontoEquipe"
        />
      } @else {
        <ion-input
          label="Desconto (Opcional)"
          formControlName="descontoEquipe"
          mascara="dinheiro"
          (ionBlur)="informouDesconto.emit()"
        />
      }
    }
  `,
  styles: ':host { display: contents }',
})
export class AjusteDaConta {
  readonly formulario = input.required<FormularioDoFechamento>();
  /** The field of the discount was left. */
  readonly informouDesconto = output();

  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * Before the business has loaded, `local` is undefined and this is false, so nothing is drawn
   * until `permiteAcrescimoJuros` is known to be set.
   */
  protected readonly exibe = computed(() => Boolean(this.local()?.config?.permiteAcrescimoJuros));
}
