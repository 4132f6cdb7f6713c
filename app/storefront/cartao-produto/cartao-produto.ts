/*
 * Derives from one product what its card shows: whether it has a picture, whether it can be
 * redeemed, and its details. All of it is computed from the inputs, so the card follows when the
 * list hands it another product.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { ProdutoExibido } from '../../catalog/preparar-para-exibir';
import { TextoFormatado } from '../../core/look/texto-formatado';
import { AbrirProdutoService } from '../../catalog/abrir-produto.service';
import { FotoProduto } from '../foto-produto/foto-produto';
import { PrecoProduto } from '../preco-produto/preco-produto';
import { ResgatesService } from '../resgates.service';

/** One product in a list of the menu. A tap anywhere on it opens the product. */
@Component({
  selector: 'cartao-produto',
  imports: [FotoProduto, PrecoProduto, TextoFormatado],
  templateUrl: './cartao-produto.html',
  styleUrl: './cartao-produto.scss',
  host: {
    '(click)': 'abrirProduto.abrir(produto())',
    '[class.com-foto]': 'comFoto()',
  },
})
export class CartaoProduto {
  readonly produto = input.required<ProdutoExibido>();
  /** Shows a tile also for a product without a picture. */
  readonly sempreComFoto = input(false);
  protected readonly abrirProduto = inject(AbrirProdutoService);
  private readonly podeResgatar = inject(ResgatesService).podeResgatarProdutos;
  /**
   * Needs both: a product that can be exchanged and the service's consent, which is a signal too,
   * so the card changes along with it.
   */
  protected readonly resgatavel = computed(() => Boolean(this.produto().fidelidade?.trocar) && this.podeResgatar());
  protected readonly comFoto = computed(() => this.sempreComFoto() || Boolean(this.produto().imagem));
  /**
   * Details of nothing but spaces become an empty string, which counts as none in a condition,
   * just like missing ones.
   */
  protected readonly detalhes = computed(() => this.produto().detalhes?.trim());
}
