/*
 * Shows the lines of the order being edited and turns the steps of the quantity counter into calls
 * on LinhasDaEdicao. The lines are read from the order signal and are not changed here, so a new
 * order in that signal is enough to renew the display.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline, chatbubblesOutline, chevronDownOutline, chevronUpOutline, pencilOutline } from 'ionicons/icons';
import { vendidoPorPeso } from '../../../../catalog/choices/valor-da-linha';
import { dinheiro } from '../../../../core/dinheiro';
import { ContadorQnt } from '../../../../core/forms/contador-qnt';
import { Atalho } from '../../../../core/screens/atalho';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import { quantidade } from '../../../detalhes-da-linha';
import { escolhasDaOpcao } from '../../../linha-do-balcao';
import { LinhasDaEdicao } from '../linhas-da-edicao';
import { PedidoEmEdicao } from '../pedido-em-edicao';

addIcons({ addOutline, chatbubblesOutline, chevronDownOutline, chevronUpOutline, pencilOutline });

/** What the customer orders, line by line. */
@Component({
  selector: 'secao-produtos',
  imports: [Atalho, ContadorQnt, IonButton, IonIcon],
  templateUrl: './secao-produtos.html',
  styleUrl: './secao-produtos.scss',
})
export class SecaoProdutos {
  protected readonly edicao = inject(PedidoEmEdicao);
  protected readonly linhas = inject(LinhasDaEdicao);

  /**
   * Templates reach only members of the class, so the imported functions are held as fields.
   */
  protected readonly dinheiro = dinheiro;
  protected readonly quantidade = quantidade;
  protected readonly escolhas = escolhasDaOpcao;
  /**
   * Without an order the list is empty, so the section can be shown before there is one.
   */
  protected readonly produtos = computed(() => this.edicao.pedido()?.produtos ?? []);
  /**
   * One line with a choice is enough. Lines whose opcoes are undefined, empty and one entry long
   * give true because of the third.
   */
  protected readonly temProdutoComOpcao = computed(() => this.produtos().some(({ opcoes }) => opcoes?.length));

  protected porPeso({ produto }: ProdutoPedido): boolean {
    return vendidoPorPeso(produto);
  }

  /**
   * Moves by a single step, and which method runs depends on the sign. The result of remover is
   * not awaited, so the line may still be there when this returns.
   */
  protected mudarQnt(linha: ProdutoPedido, diferenca: 1 | -1): void {
    if (diferenca === 1) this.linhas.adicionar(linha);
    else void this.linhas.remover(linha);
  }
}
