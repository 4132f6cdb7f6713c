import { booleanAttribute, Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { Campo } from '../core/forms/campo';
import { FORMULARIO_AO_REDOR } from '../core/forms/formulario-ao-redor';
import { Mascara } from '../core/forms/mascara';
import { UnidadeMedida } from './insumo';

/**
 * A quantity of a stock item, typed in its unit: whole, or from the thousandths up. The form holds the number. When the
 * unit changes, that number stays and is written anew, so that 12 units never become 0,012 kg.
 */
@Component({
  selector: 'campo-quantidade',
  imports: [Campo, IonInput, Mascara, ReactiveFormsModule],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    @for (mascara of mascaras(); track mascara) {
      <ion-input
        [label]="rotuloAcima() ? undefined : rotulo()"
        [attr.aria-label]="rotuloAcima() ? rotulo() : null"
        [mascara]="mascara"
        comoNumero
        [formControlName]="nome()"
        [erros]="erros()"
      />
    }
  `,
  styles: ':host { display: contents }',
})
export class CampoQuantidade {
  /** Of its control in the form around it. */
  readonly nome = input.required<string>();
  readonly rotulo = input.required<string>();
  /** It is too long for the field, and the screen writes it above. */
  readonly rotuloAcima = input(false, { transform: booleanAttribute });
  readonly unidade = input.required<UnidadeMedida | null | undefined>();
  readonly erros = input<Record<string, string>>({});

  /** One at a time: another mask gets a new field. */
  protected readonly mascaras = computed(() => {
    const unidade = this.unidade();
    return [
      unidade === UnidadeMedida.KG || unidade === UnidadeMedida.L ? ('quantidade' as const) : ('inteiro' as const),
    ];
  });
}
