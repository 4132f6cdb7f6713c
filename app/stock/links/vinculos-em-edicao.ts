import { signal } from '@angular/core';
import { FormArray } from '@angular/forms';
import { Lista } from '../../core/lists/lista';
import { procurarPor } from '../../core/lists/procurar-por';
import type { UnidadeMedida } from '../insumo';
import { limparRestricao, type Cardapio, type Restricao } from './restricoes';
import { VinculoEmEdicao, type Vinculavel } from './vinculo-em-edicao';

/** Everything that a screen links, found by name. A search only hides: what it hides is saved with the rest. */
export class VinculosEmEdicao<T extends Vinculavel = Vinculavel> {
  readonly form = new FormArray<VinculoEmEdicao<T>>([]);
  /** Undefined until the stored ones are there. Nobody may save before: that would delete them. */
  readonly todos = signal<VinculoEmEdicao<T>[] | undefined>(undefined);
  readonly lista = new Lista<VinculoEmEdicao<T>>(
    this.todos,
    procurarPor(({ registro }) => [registro.nome]),
  );

  /** Where an option item may take the same stock item at several places. */
  cardapio: Cardapio = { produtos: [], opcoes: [] };

  adicionar(novos: VinculoEmEdicao<T>[]): void {
    for (const novo of novos) this.form.push(novo);
    this.todos.set(this.emOrdem());
  }

  /** Links what somebody has ticked. What has a row already keeps it, also when it is no longer ticked. */
  escolher(registros: T[], unidadeDoInsumo: (registro: T) => UnidadeMedida): void {
    const gerais = this.gerais();
    const novos = registros.filter((registro) => !gerais.some((vinculo) => vinculo.mesmoRegistro(registro)));
    this.adicionar(novos.map((registro) => new VinculoEmEdicao(registro, unidadeDoInsumo(registro))));
  }

  remover(vinculo: VinculoEmEdicao<T>): void {
    this.form.removeAt(this.form.controls.indexOf(vinculo));
    this.todos.set(this.emOrdem());
  }

  /** The other links of the same two. */
  outras(vinculo: VinculoEmEdicao<T>): Restricao[] {
    return (this.todos() ?? [])
      .filter((outro) => outro !== vinculo && outro.mesmoRegistro(vinculo.registro))
      .map((outro) => outro.restricao());
  }

  /** Those that hold everywhere. */
  gerais(): VinculoEmEdicao<T>[] {
    return this.form.controls.filter(({ restricao }) => !restricao().produtoId && !restricao().opcaoId);
  }

  mostrarIncompletos(): void {
    if (this.form.invalid) this.lista.mostrar(({ invalid }) => invalid);
  }

  limparRestricoes(): void {
    for (const vinculo of this.form.controls) {
      vinculo.patchValue(limparRestricao(vinculo.restricao(), this.outras(vinculo), this.cardapio));
    }
  }

  /** Products come before option items. */
  private emOrdem(): VinculoEmEdicao<T>[] {
    const deItem = ({ registro }: VinculoEmEdicao<T>) => Number(registro.tipo === 'item');
    return this.form.controls.toSorted((a, b) => deItem(a) - deItem(b));
  }
}
