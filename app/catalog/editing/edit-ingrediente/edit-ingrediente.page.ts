/*
 * Edits one ingredient through a form that an Editor loads and stores. What the service finds
 * passes through completar, which fills gaps before the values reach the form. On the way back, a
 * new ingredient is laid over the defaults of novoIngrediente, while a change to a stored one is
 * sent together with the three settings for removal and extras. The category choices come from
 * their own stream, sorted for display.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { criarChave } from '../../../core/forms/chave';
import { Editor } from '../../../core/forms/editor';
import { mesmoId } from '../../../core/forms/mesmo-id';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { AlteracoesDoRegistro } from '../../../core/business-document/alteracoes-do-registro';
import type { ReferenciaCategoria } from '../../categoria';
import { CategoriaService } from '../../categoria.service';
import { novoIngrediente, type Ingrediente } from '../../ingrediente';
import { IngredienteService } from '../../ingrediente.service';

/** What an ingredient is held to as an extra until somebody says otherwise. */
const LIMITE_USUAL = 5;

/** An ingredient: a new one, or the stored one with that `id`. Products keep the copy that they have of it. */
@Component({
  selector: 'page-edit-ingrediente',
  imports: [AlteracoesDoRegistro, IonSelect, IonSelectOption, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-ingrediente.page.html',
})
export class EditIngredientePage {
  readonly id = input<string>();

  private readonly ingredienteService = inject(IngredienteService);
  /**
   * Undefined until the first list arrives. toSorted returns a new array, so the one that the
   * service emitted keeps its order; the pt-BR comparison places accented names where readers
   * expect them.
   */
  protected readonly categorias = toSignal(
    inject(CategoriaService)
      .listarParaIngredientes()
      .pipe(
        map((categorias) => categorias.toSorted((a, b) => a.descricao.localeCompare(b.descricao, 'pt-BR'))),
        avisarFalha(),
      ),
  );

  protected readonly form = new FormGroup({
    categorias: new FormControl<ReferenciaCategoria[]>([], { nonNullable: true, validators: Validators.required }),
    nome: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(3), Validators.maxLength(50)],
    }),
    preco: new FormControl('', { nonNullable: true, validators: Validators.required }),
    permiteRemover: criarChave(true),
    permiteAdicional: criarChave(true),
    limiteAdicional: new FormControl<number | null>(null),
  });
  /**
   * valueChanges does not emit the value a control starts with, so the signal needs its own
   * initial value, and it has to match the criarChave(true) of the form.
   */
  protected readonly permiteAdicional = toSignal(this.form.controls.permiteAdicional.valueChanges, {
    initialValue: true,
  });
  protected readonly errosDoNome = {
    required: 'Obrigatório',
    minlength: 'Digite no mínimo 3 caracteres',
    maxlength: 'Digite no máximo 50 caracteres',
  };

  protected readonly editor = new Editor(this.form, this.id, {
    // An ingredient that is not found stays undefined here and never reaches completar, which
    // would fail when destructuring it.
    buscarPorId: (id) => this.ingredienteService.buscarPorId(id).pipe(map((lido) => lido && completar(lido))),
    cadastrar: (novo) => this.ingredienteService.cadastrar({ ...novoIngrediente(), ...novo }),
    atualizar: (mudanca) => {
      // What the screen has filled in was seen by the person, so it is stored, too.
      const { permiteRemover, permiteAdicional, limiteAdicional } = this.form.getRawValue();
      // The change is spread last, so a field it carries wins over the same field read from the
      // form.
      return this.ingredienteService.atualizar({ permiteRemover, permiteAdicional, limiteAdicional, ...mudanca });
    },
  });

  /** A category may have been renamed since it was chosen. */
  protected readonly compare = mesmoId;
}

/**
 * Only null and undefined are replaced: a stored false stays false. For the limit, a missing value
 * gives 5, the text '3' gives 3, and a stored 0 stays 0.
 */
function completar({ permiteRemover, permiteAdicional, limiteAdicional, ...ingrediente }: Ingrediente) {
  return {
    ...ingrediente,
    permiteRemover: permiteRemover ?? true,
    permiteAdicional: permiteAdicional ?? true,
    // Was stored as it was typed.
    limiteAdicional: Number(limiteAdicional ?? LIMITE_USUAL),
  };
}
