/*
 * Lets a person fill in the fiscal codes held by a form that the parent creates and owns. The form
 * comes in as an input, its values are followed as a signal for the template, and the fixed code
 * lists are exposed next to it. The list of tax situations is not fixed: it is worked out from the
 * tax regime of the current business. Nothing is saved here, because edits go straight into the
 * parent's form.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { switchMap } from 'rxjs';
import { ambiente } from '../../core/ambiente';
import { LocalService } from '../../core/business-document/local.service';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { seguirValores } from '../../core/forms/valores-do-form';
import type { FormularioFiscal } from './formulario-fiscal';
import { DICAS_DE_CFOP, MODALIDADES, ORIGENS, situacoesTributarias } from './tabelas-fiscais';

/** The codes with which products are issued on receipts: `<codigos-fiscais [form]="form" />`. */
@Component({
  selector: 'codigos-fiscais',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './codigos-fiscais.html',
  styleUrl: './codigos-fiscais.scss',
})
export class CodigosFiscais {
  /** Made by `criarFormularioFiscal`. */
  readonly form = input.required<FormularioFiscal>();

  /**
   * switchMap drops the subscription to the previous form when the parent passes another one. The
   * signal is undefined until the first values arrive.
   */
  protected readonly valores = toSignal(toObservable(this.form).pipe(switchMap(seguirValores)));

  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * Until the business is loaded the regime is undefined, which situacoesTributarias treats as
   * regime 1. The list is replaced once another regime arrives, but a code already chosen in the
   * form is not changed by this.
   */
  protected readonly situacoes = computed(() => situacoesTributarias(this.local()?.defNotaFiscal?.regimeTributario));
  protected readonly origens = ORIGENS;
  protected readonly modalidades = MODALIDADES;
  protected readonly dicas = DICAS_DE_CFOP;
  /**
   * The key has to be `required`, the name under which Angular's required validator reports its
   * error.
   */
  protected readonly obrigatorio = { required: 'Campo obrigatório' };

  protected abrirLinkNcm(): void {
    abrirLinkExterno(ambiente.buscaNcm);
  }
}
