/*
 * Edits a supplier's name, document, phone numbers and e-mail address. The form's fields go to the
 * supplier service through the editor without any conversion, so the service itself is passed as
 * the store. The optional `id` decides between a new supplier and a stored one, and the title
 * follows it.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Editor } from '../../core/forms/editor';
import { EMAIL } from '../../core/forms/padroes';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { AO_SALVAR } from '../ao-salvar';
import { FornecedorService } from '../fornecedor.service';

/** A supplier: a new one, or the stored one with that `id`. Opened as a modal screen, it hands a new one back. */
@Component({
  selector: 'page-edit-fornecedor',
  imports: [PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela [titulo]="(id() ? 'Editar' : 'Cadastrar') + ' Fornecedor'">
      <botao-salvar (click)="editor.salvar()" />
    </cabecalho-tela>
    <ion-content>
      <form class="formulario" [formGroup]="form">
        <ion-input
          label="Nome"
          autocapitalize="words"
          formControlName="nome"
          [erros]="{ required: 'Obrigatório', maxlength: 'Digite até 255 caracteres' }"
        />
        <ion-input label="CPF/CNPJ" mascara="cpfCnpj" formControlName="documento" />
        <ion-input label="Celular" mascara="telefone" formControlName="celular" />
        <ion-input label="Telefone" mascara="telefone" formControlName="telefone" />
        <ion-input
          label="E-mail"
          type="email"
          inputmode="email"
          formControlName="email"
          [erros]="{ pattern: 'E-mail inválido' }"
        />
      </form>
    </ion-content>
  `,
})
export class EditFornecedorPage {
  readonly id = input<string>();

  /**
   * Only the name is required, with up to 255 characters. The other fields begin as null, and the
   * pattern validator lets an empty value pass, so the e-mail address is checked only once
   * something has been typed.
   */
  protected readonly form = new FormGroup({
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(255)] }),
    documento: new FormControl<string | null>(null),
    celular: new FormControl<string | null>(null),
    telefone: new FormControl<string | null>(null),
    email: new FormControl<string | null>(null, Validators.pattern(EMAIL)),
  });
  /**
   * Takes the `id` signal itself and not its value, because the input isn't bound yet while the
   * fields are initialised. `inject` also has to be called at this stage, not later from a
   * handler.
   */
  protected readonly editor = new Editor(this.form, this.id, inject(FornecedorService), AO_SALVAR);
}
