/*
 * Shows the choices made in a single order line, group by group. Both computed values derive from
 * the required produto input, and itensDoGrupo turns each group into the texts and prices to show.
 */
import { Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircle } from 'ionicons/icons';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { isIngredienteAlterado, pessoas } from '../../detalhes-da-linha';
import type { ProdutoPedido } from '../../record/produto-pedido';
import { itensDoGrupo } from './itens-do-grupo';

addIcons({ alertCircle });

/** How one line of an order was put together. */
@Component({
  selector: 'page-detail-produto',
  imports: [CabecalhoTela, IonContent, IonIcon],
  templateUrl: './detail-produto.page.html',
  styleUrl: './detail-produto.page.scss',
})
export class DetailProdutoPage {
  /** The line, not only its product. */
  readonly produto = input.required<ProdutoPedido>();

  protected readonly isAlterado = isIngredienteAlterado;
  protected readonly pessoas = computed(() => pessoas(this.produto().qntPessoas));
  /**
   * A line without opcoes gives an empty list. A group in which nothing was chosen stays in it,
   * with empty escolhas.
   */
  protected readonly grupos = computed(() =>
    (this.produto().opcoes ?? []).map((opcao) => ({ nome: opcao.nome, escolhas: itensDoGrupo(opcao) })),
  );
}
