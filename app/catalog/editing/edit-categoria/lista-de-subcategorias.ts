/*
 * Keeps one form group per subcategory, so that the array's length and validity follow the rows
 * being edited; rows come from a reset with stored values or from single additions.
 */
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import type { Subcategoria } from '../../categoria';

type CamposDaSubcategoria = ReturnType<typeof criarCampos>;

/** The subcategories while they are being edited. */
export class ListaDeSubcategorias extends FormArray<CamposDaSubcategoria> {
  constructor() {
    super([]);
  }

  /** Shows the stored ones. */
  override reset(subcategorias: Subcategoria[] = []): void {
    this.clear({ emitEvent: false });
    for (const subcategoria of subcategorias) this.push(criarCampos(subcategoria), { emitEvent: false });
    // The groups must exist by now, since a reset fills controls by index and creates none. The
    // steps before it are silent, so listeners hear of the finished list.
    super.reset(subcategorias);
  }

  adicionar(): void {
    this.push(criarCampos({ nome: '' }));
    this.markAsDirty();
  }

  remover(i: number): void {
    this.removeAt(i);
    this.markAsDirty();
  }
}

function criarCampos({ id, nome }: Subcategoria) {
  return new FormGroup({
    id: new FormControl(id, { nonNullable: true }),
    nome: new FormControl(nome, { nonNullable: true, validators: [Validators.required, Validators.maxLength(50)] }),
  });
}
