/*
 * Keeps the items of an option group as form groups in one array while somebody edits them.
 * emCampos turns a stored item into the editable shape, reset fills the array with such shapes,
 * and paraDocumento turns a shape back into a document. The stored item travels along in guardado,
 * so fields that have no control of their own survive the round trip. globais picks out the new
 * items that are to be stored for other groups as well.
 */
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { criarChave } from '../../../../core/forms/chave';
import type { ItemOpcao } from '../../../produto';
import { criarCamposDePreco } from '../precos/campos-de-preco';
import { precosParaDocumento, precosParaForm, type PrecosDigitados } from '../precos/precos-digitados';

export interface ItemEmEdicao {
  guardado: ItemOpcao;
  nome: string;
  detalhes: string | null;
  precos: PrecosDigitados;
  /** Typed in here, and not stored yet. */
  novo: boolean;
  /** Other groups are to have it, too. */
  cadastrar: boolean;
}

export type ItemDaOpcao = ReturnType<typeof criarCampos>;

/** The items of an option group while they are being edited. */
export class ItensDaOpcao extends FormArray<ReturnType<typeof criarCampos>> {
  constructor() {
    super([]);
  }

  /** Shows the stored ones. */
  override reset(itens: ItemEmEdicao[] = []): void {
    this.clear({ emitEvent: false });
    // Silent like the clear above, so listeners do not hear of each item; super.reset then sets
    // the same values again, marks the controls pristine and emits.
    for (const item of itens) this.push(criarCampos(item), { emitEvent: false });
    super.reset(itens);
  }

  adicionar(item: ItemEmEdicao): void {
    this.push(criarCampos(item));
    // Pushing a control does not make the array dirty by itself.
    this.markAsDirty();
  }

  remover(i: number): void {
    this.removeAt(i);
    this.markAsDirty();
  }

  /** Those that other groups are to have, too. */
  get globais(): ItemOpcao[] {
    return this.getRawValue()
      .filter(({ novo, cadastrar, precos }) => novo && cadastrar && precos.preco)
      .map(({ guardado: { id }, nome, detalhes, precos }) => {
        // The filter has dropped items whose preco is null or empty, which the compiler cannot see
        // here, hence the assertion.
        return { ...precos, id, nome, detalhes: detalhes || null, preco: precos.preco!, cadastrar: true, on: true };
      });
  }
}

export function emCampos(guardado: ItemOpcao): ItemEmEdicao {
  const { nome, detalhes = null } = guardado;
  return { guardado, nome, detalhes, precos: precosParaForm(guardado), novo: false, cadastrar: true };
}

/** Its place is given when the group is stored. */
export function paraDocumento({ guardado, nome, detalhes, precos }: ItemEmEdicao): ItemOpcao {
  // guardado goes first so that the edited values replace the old ones.
  return { ...guardado, nome, detalhes: detalhes || null, ordem: null, ...precosParaDocumento(precos) };
}

function criarCampos({ guardado, nome, detalhes, precos, novo, cadastrar }: ItemEmEdicao) {
  return new FormGroup({
    guardado: new FormControl(guardado, { nonNullable: true }),
    nome: new FormControl(nome, { nonNullable: true, validators: [Validators.required, Validators.maxLength(100)] }),
    detalhes: new FormControl(detalhes, Validators.maxLength(180)),
    precos: criarCamposDePreco(precos),
    novo: criarChave(novo),
    cadastrar: criarChave(cadastrar),
  });
}
