import { Component, computed, DestroyRef, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline, chevronForwardOutline } from 'ionicons/icons';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { OpcaoPedido, ProdutoEscolhido } from '../../../orders/record/produto-pedido';
import { OpcoesProdutoService } from '../../opcoes-produto.service';
import type { Produto } from '../../produto';
import type { Escolhas } from '../escolhas';
import { comTantosSabores, escolheuSabores, itensDeSabor, quantidadesDeSabores } from '../sabores';

addIcons({ checkmarkOutline, chevronForwardOutline });

/** The flavours of a product: how many there may be, and then which ones were chosen. */
@Component({
  selector: 'sabores-do-produto',
  imports: [IonIcon],
  templateUrl: './sabores-do-produto.html',
  styleUrl: './sabores-do-produto.scss',
})
export class SaboresDoProduto {
  readonly produto =
    input.required<Pick<Produto | ProdutoEscolhido, 'qntSabores' | 'qntMinSabores' | 'somarPrecoSabores'>>();
  readonly escolhas = input.required<Escolhas>();
  readonly tentativa = input(false);
  readonly mudar = output<Escolhas>();

  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly titulo = viewChild.required<string, ElementRef<HTMLElement>>('titulo', { read: ElementRef });

  /** How several flavours make one price; follows "O valor é definido". */
  protected readonly regra = computed(() => this.opcoesProdutoService.getMsgSabor(this.produto()));
  protected readonly sabores = computed(() => this.escolhas().sabores);
  protected readonly escolheu = computed(() => escolheuSabores(this.escolhas()));
  protected readonly varios = computed(() => this.sabores().length > 1);
  /** The customer has no say in how many there are. */
  protected readonly quantidadeFixa = computed(() => this.quantidades().length <= 1);
  protected readonly quantidades = computed(() => quantidadesDeSabores(this.produto()));
  protected readonly convite = computed(() =>
    (this.produto().qntMinSabores ?? 1) > 1 ? 'Escolher sabores' : 'Escolher sabor',
  );

  /** With a number, so many flavours; else as many as before. */
  protected async escolher(quantos?: number): Promise<void> {
    const escolhas = quantos ? comTantosSabores(this.escolhas(), quantos) : this.escolhas();
    this.mudar.emit(escolhas);
    // When the picker closes, the button that opened it may be gone. The keyboard goes on from the title.
    this.titulo().nativeElement.focus({ preventScroll: true });
    await this.navegacao.abrirModal('EscolherSaborProdutoPage', {
      sabores: escolhas.sabores,
      itens: itensDeSabor(escolhas),
      aoEscolher: (sabores: OpcaoPedido[]) => {
        // Meanwhile the product may have lost its flavours.
        if (!this.destroyRef.destroyed) this.mudar.emit({ ...this.escolhas(), sabores });
      },
    });
  }
}
