/*
 * Lets a person tick the printers for one category, named by the id input. The category and the
 * printers load independently, and the ticks are kept apart as overrides until saving. What is
 * shown and what is saved both go through selecionada, which puts an override before the stored
 * list.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { switchMap } from 'rxjs';
import type { Categoria } from '../../catalog/categoria';
import { CategoriaService } from '../../catalog/categoria.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import type { Impressora } from '../impressao';
import { PrintService } from '../print.service';

/** Which printers print the products of a category. */
@Component({
  selector: 'page-config-impressora-categoria',
  imports: [IonCheckbox, PARTES_DO_EDITOR],
  templateUrl: './config-impressora-categoria.page.html',
})
export class ConfigImpressoraCategoriaPage {
  readonly id = input<string>('');

  private readonly categoriaService = inject(CategoriaService);
  private readonly salvamento = new Salvamento(undefined, {}, () => this.alteradas().size > 0);

  protected readonly categoria = signal<Categoria | undefined>(undefined);
  protected readonly impressoras = toSignal(inject(PrintService).listarImpressoras().pipe(avisarFalha()));
  /** What the person has ticked or unticked. Everything else follows the category. */
  private readonly alteradas = signal<ReadonlyMap<string, boolean>>(new Map());
  private readonly selecionadas = computed(() => (this.impressoras() ?? []).filter((i) => this.selecionada(i)));

  constructor() {
    effect(() => {
      // Without an id there is no category to edit, so the screen is left.
      if (!this.id().trim()) void this.salvamento.sair();
    });
    // When the id changes, switchMap drops the lookup of the former category, and a blank id maps
    // to an empty array, which emits nothing.
    toObservable(this.id)
      .pipe(
        switchMap((id) => (id.trim() ? this.categoriaService.buscarPorId(id) : [])),
        takeUntilDestroyed(),
      )
      .subscribe({
        next: (categoria) => this.categoria.set(categoria),
        error: () => void this.salvamento.sair(),
      });
  }

  /** A category that was never configured prints everywhere. */
  protected selecionada({ id }: Impressora): boolean {
    const ativadas = this.categoria()?.impressorasAtivadas;
    // An override wins, even when it is false. Otherwise a missing list means every printer, null
    // means none, and ['a'] selects only printer a.
    return this.alteradas().get(id) ?? (ativadas === undefined || Boolean(ativadas?.includes(id)));
  }

  protected alternar(impressora: Impressora): void {
    const marcada = !this.selecionada(impressora);
    // A signal compares by reference, so a new Map is needed for the change to be noticed. Ticking
    // and unticking again leaves an entry behind, which still counts as a change.
    this.alteradas.update((alteradas) => new Map(alteradas).set(impressora.id, marcada));
  }

  protected async salvar(): Promise<void> {
    // Built from the listed printers, so a stored id that matches none of them drops out on
    // saving.
    const ids = this.selecionadas().map(({ id }) => id);
    await this.salvamento.salvar(() =>
      this.categoriaService.atualizar({ id: this.id(), impressorasAtivadas: ids.length ? ids : null }),
    );
  }
}
