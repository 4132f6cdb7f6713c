import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map, take } from 'rxjs';
import { AlteracoesDoRegistro } from '../../core/business-document/alteracoes-do-registro';
import type { Novo } from '../../core/data/colecao';
import { Editor } from '../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { valoresDe } from '../../core/forms/valores-do-form';
import type { TaxaEntrega } from '../taxa-entrega';
import { TaxaService } from '../taxa.service';

/** The delivery fee of one neighbourhood. */
@Component({
  selector: 'page-edit-taxas-entrega',
  imports: [AlteracoesDoRegistro, PARTES_DO_EDITOR, IonToggle],
  templateUrl: './edit-taxas-entrega.page.html',
})
export class EditTaxasEntregaPage {
  /** The row to edit; without it a new one is created. */
  readonly id = input<string>();

  private readonly taxaService = inject(TaxaService);

  protected readonly form = new FormGroup({
    bairro: new FormControl('', { nonNullable: true, validators: Validators.required }),
    valor: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(2)],
    }),
    gratis: new FormControl(false, { nonNullable: true }),
    outraCidade: new FormControl(false, { nonNullable: true }),
    cidade: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly valores = valoresDe(this.form);
  protected readonly editor = new Editor(this.form, this.id, {
    // Read once: a fee that somebody else makes free would take away the amount that is being typed.
    buscarPorId: (id) =>
      this.taxaService.buscarPorId(id).pipe(
        take(1),
        map((taxa) => taxa && emCampos(taxa)),
      ),
    cadastrar: () => this.taxaService.cadastrar(this.lerForm()),
    atualizar: ({ id, ...editados }) => this.taxaService.atualizar({ id, ...this.lerEditados(editados) }),
  });

  constructor() {
    const { gratis, valor, outraCidade, cidade } = this.form.controls;
    cidade.disable();
    outraCidade.valueChanges.subscribe((fora) => (fora ? cidade.enable() : cidade.disable()));
    gratis.valueChanges.subscribe((ligada) => {
      // The amount does not come back by itself: whoever ends free delivery has to type one.
      if (ligada) valor.setValue('0');
      if (ligada) valor.disable();
      else valor.enable();
    });
  }

  private lerForm(): Novo<TaxaEntrega> {
    const { bairro, valor, gratis, outraCidade, cidade } = this.form.getRawValue();
    return {
      bairro: bairro.trim(),
      valor: gratis ? 0 : valor,
      outraCidade,
      cidade: outraCidade ? cidade : null,
    };
  }

  /** The amount goes with its switch, and so does the city. */
  private lerEditados(editados: object): Partial<TaxaEntrega> {
    const { bairro, valor, ...lugar } = this.lerForm();
    return {
      ...('bairro' in editados && { bairro }),
      ...(('valor' in editados || 'gratis' in editados) && { valor }),
      ...(('outraCidade' in editados || 'cidade' in editados) && lugar),
    };
  }
}

function emCampos({ bairro = '', valor, outraCidade = false, cidade }: TaxaEntrega) {
  // "0,00" is an amount that somebody typed, and stays one.
  return { bairro, valor: String(valor ?? ''), gratis: Number(valor ?? 0) === 0, outraCidade, cidade: cidade ?? '' };
}
