import { signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { exigir } from '../../core/forms/chave';
import { criarCamposDoInsumo, lerCamposDoInsumo } from '../campos-do-insumo';
import type { Insumo, NovoInsumo } from '../insumo';
import type { AlteracaoLote } from '../movimentacao';
import type { ItemNotaCompra } from '../nota-de-compra';
import { lerQuantidade } from '../quantidade-estoque';

/** One item of an invoice. It adds to a stock item that there is, or becomes a new one. */
export class LinhaDaNota extends FormGroup<ReturnType<typeof criarCampos>> {
  readonly vinculada = signal(false);
  /** It has come into the stock, and nothing about it can be chosen any more. */
  readonly registrada = signal(false);

  constructor(
    readonly produto: ItemNotaCompra,
    /** Its place in the invoice. */
    readonly lugar: number,
  ) {
    super(criarCampos(produto));
    this.vincular(false);
  }

  vincular(vinculada: boolean): void {
    const { insumo, ...doNovo } = this.controls;
    exigir(vinculada, [insumo]);
    exigir(!vinculada, Object.values(doNovo));
    this.vinculada.set(vinculada);
  }

  concluir(): void {
    this.disable();
    this.registrada.set(true);
  }

  /** The invoice's quantity, in the unit of the stock item. */
  comoAlteracao({ id, unidadeMedida }: Pick<Insumo, 'id' | 'unidadeMedida'>): AlteracaoLote {
    const quantidade = lerQuantidade(this.produto.quantidade, unidadeMedida);
    const { precoCusto } = this.produto;
    return { insumoId: id, quantidade, quantidadeFinal: null, precoCusto, observacao: null };
  }

  comoInsumo(): NovoInsumo {
    const campos = lerCamposDoInsumo(this.getRawValue());
    const quantidade = lerQuantidade(this.produto.quantidade, campos.unidadeMedida);
    return { ...campos, quantidade, descricao: null };
  }
}

function criarCampos({ nome, unidadeMedida }: ItemNotaCompra) {
  const campos = {
    /** Its id. */
    insumo: new FormControl('', { nonNullable: true, validators: Validators.required }),
    ...criarCamposDoInsumo(),
  };
  campos.nome.setValue(nome);
  campos.unidadeMedida.setValue(unidadeMedida);
  return campos;
}
