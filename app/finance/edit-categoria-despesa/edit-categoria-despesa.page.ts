/*
 * Edits the description and the income statement group of an expense category, both of which are
 * required. The form holds the values, and the editor connects it with the category service, which
 * is handed over directly because the fields need no conversion on the way. Whether a category is
 * created or changed hangs on the optional `id`, which also picks the title. The save button in
 * the heading calls the editor.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Editor } from '../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { AO_SALVAR } from '../ao-salvar';
import { GrupoDRE } from '../categoria-despesa';
import { CategoriaDespesaService } from '../categoria-despesa.service';

/** A category of expenses: a new one, or the stored one with that `id`. Opened as a modal screen, it hands a new one back. */
@Component({
  selector: 'page-edit-categoria-despesa',
  imports: [IonSelect, IonSelectOption, PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela [titulo]="(id() ? 'Editar' : 'Cadastrar') + ' Categoria'">
      <botao-salvar (click)="editor.salvar()" />
    </cabecalho-tela>
    <ion-content>
      <form class="formulario" [formGroup]="form">
        <ion-input
          label="Descrição"
          autocapitalize="sentences"
          formControlName="descricao"
          [erros]="{ required: 'Obrigatório', maxlength: 'Digite até 255 caracteres' }"
        />
        <ion-select
          interface="action-sheet"
          label="Grupo DRE"
          formControlName="grupoDRE"
          [erros]="{ required: 'Obrigatório' }"
        >
          @for (grupo of gruposDRE; track grupo[0]) {
            <ion-select-option [value]="grupo[0]">{{ grupo[1] }}</ion-select-option>
          }
        </ion-select>
      </form>
    </ion-content>
  `,
})
export class EditCategoriaDespesaPage {
  readonly id = input<string>();

  /**
   * Pairs of key and label: the select shows the label, but the form holds the key.
   */
  protected readonly gruposDRE = Object.entries(GrupoDRE);
  /**
   * The group starts as null, so a new category can't pass the check until somebody chooses one. A
   * description of 255 characters still passes, one of 256 doesn't.
   */
  protected readonly form = new FormGroup({
    descricao: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(255)] }),
    grupoDRE: new FormControl<string | null>(null, Validators.required),
  });
  protected readonly editor = new Editor(this.form, this.id, inject(CategoriaDespesaService), AO_SALVAR);
}
