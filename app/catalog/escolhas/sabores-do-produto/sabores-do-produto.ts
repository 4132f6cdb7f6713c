import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline, chevronForwardOutline } from 'ionicons/icons';
import type { OpcaoPedido, ProdutoEscolhido } from '../../../core/produto-pedido';
import type { Produto } from '../../produto';
import { escolheuSabores, quantidadesDeSabores } from '../sabores';

addIcons({ checkmarkOutline, chevronForwardOutline });

/** The flavours of a product: how many there may be, and then which ones were chosen. */
@Component({
  selector: 'sabores-do-produto',
  imports: [IonIcon],
  templateUrl: './sabores-do-produto.html',
  styleUrl: './sabores-do-produto.scss',
})
export class SaboresDoProduto {
  readonly produto = input.required<Pick<Produto | ProdutoEscolhido, 'qntSabores' | 'qntMinSabores'>>();
  readonly sabores = input.required<OpcaoPedido[]>();
  /** How several flavours make one price; follows "O valor é definido". */
  readonly regra = input.required<string>();
  readonly tentativa = input(false);
  /** The flavours are to be chosen, so many of them, or as many as there are places. */
  readonly abrir = output<number | undefined>();

  protected readonly escolheu = computed(() => escolheuSabores({ sabores: this.sabores() }));
  protected readonly varios = computed(() => this.sabores().length > 1);
  /** The customer has no say in how many there are. */
  protected readonly quantidadeFixa = computed(() => this.quantidades().length <= 1);
  protected readonly quantidades = computed(() => quantidadesDeSabores(this.produto()));
  protected readonly convite = computed(() =>
    (this.produto().qntMinSabores ?? 1) > 1 ? 'Escolher sabores' : 'Escolher sabor',
  );
}
