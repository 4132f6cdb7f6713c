import { Injectable } from '@angular/core';
import type { ProdutoAVenda } from './choices/escolhas';
import { Aparelho } from '../core/device/aparelho';
import { NavegacaoService } from '../core/screens/navegacao.service';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { quandoHouverTempo } from '../core/quando-houver-tempo';

/** Opens the product screen: in the installed app on the stack, in a browser above the menu. */
@Injectable({ providedIn: 'root' })
export class AbrirProdutoService {
  constructor(
    private readonly aparelho: Aparelho,
    private readonly navegacao: NavegacaoService,
  ) {
    // Whoever sees products soon opens one.
    quandoHouverTempo(() => navegacao.adiantar('ProdutoClientePage'));
  }

  /** With what a list knows of the product, its screen shows it at once. */
  async abrir(produto: ProdutoAVenda): Promise<void> {
    await this.mostrar({ id: produto.id, conhecido: produto });
  }

  /** To change a line of the cart, or of the edit cart of the order with this id. */
  async editar(linha: ProdutoPedido, isEdicao: boolean, pedidoId?: string): Promise<void> {
    await this.mostrar({ obj: linha, editar: true, isEdicao, pedidoId });
  }

  private async mostrar(parametros: Parameters<typeof this.navegacao.abrir<'ProdutoClientePage'>>[1]): Promise<void> {
    if (this.aparelho.instalado) await this.navegacao.abrir('ProdutoClientePage', parametros);
    else await this.navegacao.abrirModal('ProdutoClientePage', parametros);
  }
}
