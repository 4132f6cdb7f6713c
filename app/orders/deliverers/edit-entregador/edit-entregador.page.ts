/*
 * Builds the form of a deliverer and hands it, with the id from the route or modal and the service
 * that stores deliverers, to the shared editor, which the template works with.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Editor } from '../../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { EntregadorService } from '../entregador.service';

@Component({
  selector: 'page-edit-entregador',
  imports: [PARTES_DO_EDITOR],
  templateUrl: './edit-entregador.page.html',
})
export class EditEntregadorPage {
  /** The deliverer to edit; without it a new one is registered. */
  readonly id = input<string>();

  /**
   * Has to stand before the editor, which takes it while the fields are being initialised. An
   * empty celular passes, since the length validators skip empty values; '(41) 99999-8888' has 15
   * characters, the most allowed.
   */
  protected readonly form = new FormGroup({
    codigo: new FormControl<string | null>(null),
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(50)] }),
    celular: new FormControl<string | null>(null, [Validators.minLength(14), Validators.maxLength(15)]),
  });
  protected readonly editor = new Editor(this.form, this.id, inject(EntregadorService));
}
