import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { cartoesDaMaquininha, chavesPix } from '../formas-de-pagamento';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../../core/forms/formulario-ao-redor';
import { Mascara } from '../../core/forms/mascara';

/**
 * What else must be said of a way to pay: the card, the PIX key, the cash that the customer hands over.
 * These are the fields `tipoCartao`, `chavePix` and `troco` of the form around it.
 */
@Component({
  selector: 'detalhe-da-forma',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, Mascara, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  templateUrl: './detalhe-da-forma.html',
  styles: ':host { display: contents }',
})
export class DetalheDaForma {
  readonly forma = input.required<FormaPagamentoTipo | null | undefined>();
  /** A part of a bill is an exact amount, to which nobody gives change. */
  readonly parte = input(false, { transform: booleanAttribute });
  /** What is said below the cash. */
  readonly ajudaDoTroco = input<string>();

  private readonly local = toSignal(inject(LocalService).local$);
  protected readonly cartoes = computed(() => cartoesDaMaquininha(this.local() ?? {}));
  protected readonly chaves = computed(() => chavesPix(this.local() ?? {}));

  protected readonly FormaPagamentoTipo = FormaPagamentoTipo;
}
