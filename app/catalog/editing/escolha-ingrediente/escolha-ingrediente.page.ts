/*
 * Offers the ingredients of the product's category that it does not contain yet, and counts how
 * much of each is wanted. The category's list comes from the service, is reduced and sorted in a
 * computed signal, and feeds the visible list. The counts are kept apart by ingredient id, and
 * confirming joins both into new items for the caller.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { of, switchMap } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { ContadorQnt } from '../../../core/forms/contador-qnt';
import { Lista } from '../../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { porNome } from '../../../core/por-nome';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { ReferenciaCategoria } from '../../categoria';
import { copiarParaProduto, type ItemIngrediente } from '../../ingrediente';
import { IngredienteService } from '../../ingrediente.service';
import type { Produto } from '../../produto';

/** Ingredients of its category that a product does not have yet, and how much of each. Hands back `{ ingredientes }`. */
@Component({
  selector: 'page-escolha-ingrediente',
  imports: [BotaoSalvar, ContadorQnt, IonButton, PARTES_DA_LISTA],
  templateUrl: './escolha-ingrediente.page.html',
})
export class EscolhaIngredientePage {
  readonly produto = input.required<Pick<Produto, 'ingredientes'> & { categoria?: ReferenciaCategoria }>();

  protected readonly navegacao = inject(NavegacaoService);
  private readonly sair = this.navegacao.saidaDaTela();
  private readonly ingredienteService = inject(IngredienteService);

  /**
   * If the product changes, switchMap lets go of the earlier category's list. Without a category
   * the result is an empty list, not undefined, which would look like still loading.
   */
  private readonly daCategoria = toSignal(
    toObservable(this.produto).pipe(
      switchMap(({ categoria }) => (categoria ? this.ingredienteService.listarPorCategoria(categoria) : of([]))),
      avisarFalha(),
    ),
  );
  /** By the id of the ingredient. */
  private readonly quantidades = signal<Record<string, number>>({});
  private readonly itens = computed(() => {
    // A product without a list of ingredients gives an empty set, so nothing is held back.
    const usados = new Set(this.produto().ingredientes?.map(({ ingrediente }) => ingrediente.id));
    return this.daCategoria()
      ?.filter(({ id }) => !usados.has(id))
      .toSorted(porNome);
  });
  protected readonly lista = new Lista(() => this.itens());

  protected qnt(id: string): number {
    return this.quantidades()[id] ?? 0;
  }

  protected mudar(id: string, diferenca: 1 | -1): void {
    // The object is replaced because a signal tells its readers nothing when the same reference is
    // changed in place. An id without an entry starts at 0, so the first +1 stores 1.
    this.quantidades.update((quantidades) => ({ ...quantidades, [id]: this.qnt(id) + diferenca }));
  }

  protected escolher(): Promise<void> {
    // Goes through itens, not the searchable lista, so a search text on the screen does not drop
    // what was counted before it.
    const ingredientes = (this.itens() ?? []).flatMap((ingrediente): ItemIngrediente[] => {
      const qnt = this.qnt(ingrediente.id);
      // A count of 0 leaves the ingredient out. With 2, the new item gets 2 both as its quantity
      // and as its default.
      return qnt ? [{ ingrediente: copiarParaProduto(ingrediente), qnt, default: qnt }] : [];
    });
    return this.sair({ ingredientes });
  }
}
