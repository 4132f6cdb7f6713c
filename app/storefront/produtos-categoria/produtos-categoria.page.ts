/*
 * Shows the active products of the category it receives and lets the customer narrow them to one
 * subcategory. The category input and the chosen subcategory are joined in one computed value;
 * each change of it starts a new query, whose result becomes the signal that the list displays.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronDownOutline } from 'ionicons/icons';
import { EMPTY, switchMap } from 'rxjs';
import type { Categoria, Subcategoria } from '../../catalog/categoria';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { IconeCarrinhoPage } from '../icone-carrinho/icone-carrinho.page';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

addIcons({ chevronDownOutline });

/** The products of one category, or of a part of it. */
@Component({
  selector: 'page-produtos-categoria',
  imports: [CabecalhoTela, IconeCarrinhoPage, IonContent, IonIcon, ProdutosClientePage],
  templateUrl: './produtos-categoria.page.html',
  styleUrl: './produtos-categoria.page.scss',
})
export class ProdutosCategoriaPage {
  readonly categoria = input<Categoria>();

  private readonly produtoService = inject(ProdutoService);
  private readonly msgService = inject(MsgService);

  protected readonly subcategoria = signal<Subcategoria | undefined>(undefined);
  /**
   * Empty unless the category both has subcategories and is set to show them, so the filter has
   * nothing to offer otherwise.
   */
  protected readonly subcategorias = computed(() => {
    const { exibeSubcategorias, subcategorias } = this.categoria() ?? {};
    return (exibeSubcategorias && subcategorias) || [];
  });
  private readonly procurados = computed(() => ({ categoria: this.categoria(), subcategoria: this.subcategoria() }));
  /**
   * switchMap drops the former query when the selection changes, so late products of another
   * category cannot overwrite the list.
   */
  protected readonly produtos = toSignal(
    toObservable(this.procurados).pipe(
      switchMap(({ categoria, subcategoria }) => {
        // The subcategory wins over the category. With neither, EMPTY emits nothing and the signal
        // stays undefined.
        if (subcategoria) return this.produtoService.buscarAtivosPorSubcategoria(subcategoria);
        return categoria ? this.produtoService.buscarAtivosPorCategoria(categoria) : EMPTY;
      }),
      avisarFalha(),
    ),
  );

  protected async filtrarPorSubcategoria(): Promise<void> {
    const opcoes = this.subcategorias().map((valor) => ({ texto: valor.nome, valor }));
    const escolhida = await this.msgService.escolher('Filtrar', opcoes);
    // Closing the question without an answer keeps the present filter.
    if (escolhida) this.subcategoria.set(escolhida);
  }
}
