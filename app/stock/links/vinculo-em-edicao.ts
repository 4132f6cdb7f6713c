import { signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { merge } from 'rxjs';
import { TipoVinculo, type UnidadeMedida } from '../insumo';
import { lerQuantidade, quantidadeMinimaDe } from '../quantidade-estoque';
import type { Restricao } from './restricoes';

/** A stock item, product or option item. The last two can have the same id. */
export interface Vinculavel {
  id: string;
  nome: string;
  tipo?: 'produto' | 'item';
}

interface Guardado extends Partial<Restricao> {
  quantidade: number;
  vinculo: TipoVinculo | null;
}

/** How much of a stock item a product or option item takes, or is. */
export class VinculoEmEdicao<T extends Vinculavel = Vinculavel> extends FormGroup<ReturnType<typeof criarCampos>> {
  readonly vinculo = signal(this.controls.vinculo.value);
  readonly restricao = signal<Restricao>(this.lerRestricao());

  /** `registro` is the one of the two that the screen is not about. The quantity is in the unit of the stock item. */
  constructor(
    readonly registro: T,
    readonly unidade: UnidadeMedida,
    guardado?: Guardado,
  ) {
    super(criarCampos(unidade, guardado));
    const { vinculo, produtoId, opcaoId } = this.controls;
    vinculo.valueChanges.subscribe((escolhido) => this.vinculo.set(escolhido));
    merge(produtoId.valueChanges, opcaoId.valueChanges).subscribe(() => this.restricao.set(this.lerRestricao()));
  }

  get quantidade(): number {
    return lerQuantidade(this.controls.quantidade.value, this.unidade);
  }

  mesmoRegistro({ id, tipo }: Vinculavel): boolean {
    return this.registro.id === id && this.registro.tipo === tipo;
  }

  private lerRestricao(): Restricao {
    const { produtoId, opcaoId } = this.getRawValue();
    return { produtoId, opcaoId };
  }
}

function criarCampos(unidade: UnidadeMedida, guardado: Guardado | undefined) {
  const { quantidade = null, vinculo = null, produtoId = null, opcaoId = null } = guardado ?? {};
  return {
    vinculo: new FormControl<TipoVinculo>(vinculo ?? TipoVinculo.USA, {
      nonNullable: true,
      validators: Validators.required,
    }),
    quantidade: new FormControl(quantidade || null, [Validators.required, Validators.min(quantidadeMinimaDe(unidade))]),
    produtoId: new FormControl(produtoId),
    opcaoId: new FormControl(opcaoId),
  };
}
