/*
 * Draws part of a sign-up form that it does not own: the screen creates the form group and passes
 * it in, so typed values and errors live there and are checked there. The business's settings
 * decide whether the tax number is shown and how it is worded.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import type { FormDoCliente } from './form-do-cliente';

/** Name, phone and tax number of a new customer. The screen's own field for the e-mail stands between them. */
@Component({
  selector: 'dados-do-cliente',
  imports: [Campo, IonInput, Mascara, ReactiveFormsModule],
  template: `
    <ng-container [formGroup]="form()">
      <ion-input
        label="Nome completo"
        placeholder="Digite o nome e sobrenome"
        autocomplete="name"
        autocapitalize="words"
        formControlName="nome"
        [erros]="{
          required: 'Campo obrigatório',
          minlength: 'Digite o nome completo',
          invalid: 'Digite o nome e sobrenome',
        }"
      />
      <ng-content />
      <ion-input
        label="Celular"
        autocomplete="tel-national"
        formControlName="celular"
        [placeholder]="exemploDoCelular()"
        [readonly]="celularFixo()"
        mascara="telefone"
        [erros]="{ required: 'Campo obrigatório', minlength: 'Digite um celular válido' }"
      />
      @if (config()?.exibeCpfCadastro) {
        <ion-input
          formControlName="cpfCnpj"
          [label]="rotuloDoDocumento()"
          [placeholder]="config()?.exibeCnpjCadastro ? 'Digite seu CPF ou CNPJ' : 'Digite seu CPF'"
          mascara="cpfCnpj"
          [erros]="{ required: 'Campo obrigatório' }"
        />
      }
    </ng-container>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class DadosDoCliente {
  readonly form = input.required<FormDoCliente>();
  readonly exemploDoCelular = input('');
  /** The number was proven by a code. */
  readonly celularFixo = input(false);

  /**
   * Undefined until local$ gives a first value, so each reader has to bear its absence; until then
   * the tax field stays hidden.
   */
  protected readonly config = toSignal(inject(LocalService).local$.pipe(map((local) => local?.config)));
  /**
   * With exibeCnpjCadastro set and cpfObrigatorio not, this reads "CPF / CNPJ (Opcional)"; with
   * only cpfObrigatorio set, it is plain "CPF". It has to agree with the form's own rule, which
   * requires the field under the same cpfObrigatorio.
   */
  protected readonly rotuloDoDocumento = computed(() => {
    const { exibeCnpjCadastro, cpfObrigatorio } = this.config() ?? {};
    return `CPF${exibeCnpjCadastro ? ' / CNPJ' : ''}${cpfObrigatorio ? '' : ' (Opcional)'}`;
  });
}
