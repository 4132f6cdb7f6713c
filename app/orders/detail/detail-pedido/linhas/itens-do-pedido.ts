/*
 * Lists what the open order holds, with its amounts and, if the business has them switched on, its
 * remarks. It all derives from the shared PedidoAberto, so a newer stored order reaches the list
 * by itself. An order must be there before the template reads these values.
 */
import { Component, computed, inject } from '@angular/core';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import { valoresDoPedido } from '../dinheiro-do-pedido/valores-do-pedido';
import { PedidoAberto } from '../pedido-aberto';
import { LinhaDoPedido } from './linha-do-pedido';

/** What was ordered, and what it comes to. */
@Component({
  selector: 'itens-do-pedido',
  imports: [LinhaDoPedido],
  templateUrl: './itens-do-pedido.html',
  styleUrl: './itens-do-pedido.scss',
  host: { '[class.da-equipe]': 'aberto.equipe()' },
})
export class ItensDoPedido {
  private readonly navegacao = inject(NavegacaoService);
  protected readonly aberto = inject(PedidoAberto);

  protected readonly linhas = computed(() => this.aberto.pedido()!.produtos);
  protected readonly valores = computed(() => valoresDoPedido(this.aberto.pedido()!));
  /**
   * Undefined until the business settings have arrived, even if the order carries remarks.
   */
  protected readonly observacoes = computed(() =>
    this.aberto.local()?.config?.observacoesPedido ? this.aberto.pedido()!.observacoes : undefined,
  );

  /** Only what can be put together has something to show. */
  protected visualizarProduto(linha: ProdutoPedido): void {
    const { aceitaIngredientes, aceitaOpcoes } = linha.produto;
    // The modal receives the whole order line under the key produto, not just its product.
    if (aceitaIngredientes || aceitaOpcoes) void this.navegacao.abrirModal('DetailProdutoPage', { produto: linha });
  }
}
