import { Injectable } from '@angular/core';
import type { PedidoEmAndamento } from '../../accounts/sign-in/acesso.service';
import { AbrirProdutoService } from '../../catalog/abrir-produto.service';
import { NetworkService } from '../../core/device/network.service';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { LoadingService } from '../../core/messages/loading.service';
import { PedidoService } from '../../orders/pedido.service';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { CarrinhoService } from '../carrinho.service';
import { ProdutoExcluido } from '../linhas-no-cardapio';
import { jaPedida } from '../ja-pedida';
import { ConferirCarrinhoService, type Seguinte } from '../conferir-carrinho.service';
import { IrAoCheckoutService } from './ir-ao-checkout.service';

/** Closes the cart: checks it against the menu and the stock, brings its prices up to date and goes to the checkout. */
@Injectable({ providedIn: 'root' })
export class FecharPedidoService {
  constructor(
    private readonly carrinhoService: CarrinhoService,
    private readonly conferirCarrinho: ConferirCarrinhoService,
    private readonly irAoCheckout: IrAoCheckoutService,
    private readonly pedidoService: PedidoService,
    private readonly networkService: NetworkService,
    private readonly loadingService: LoadingService,
    private readonly acaoService: AcaoService,
    private readonly msgService: MsgService,
    private readonly abrirProduto: AbrirProdutoService,
  ) {}

  /** "pedir" when the next screen is open. */
  async fechar(pedido: PedidoEmAndamento): Promise<Seguinte> {
    const edicao = Boolean(pedido.isEdicao);
    if (!this.linhas(edicao).length || !this.networkService.exigirConexao()) return 'ficar';
    try {
      const seguinte = await this.preparar(edicao, pedido.id);
      return seguinte === 'pedir' && !(await this.irAoCheckout.seguir(pedido)) ? 'ficar' : seguinte;
    } catch (erro) {
      this.acaoService.contarFalha(
        erro,
        'Erro ao continuar',
        'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!',
      );
      return 'ficar';
    }
  }

  private async preparar(edicao: boolean, pedidoId?: string): Promise<Seguinte> {
    // Up to the new prices, since a change of a line in between would get lost.
    const resultado = await this.loadingService.durante(() => this.conferir(edicao, pedidoId));
    if (typeof resultado === 'string') return resultado;
    const seguinte = await resultado();
    // What is left has to be as it was chosen, too, and in stock.
    return seguinte === 'pedir' ? this.preparar(edicao, pedidoId) : seguinte;
  }

  /** Answers what comes next, or else the question that decides it. */
  private async conferir(edicao: boolean, pedidoId?: string): Promise<Seguinte | (() => Promise<Seguinte>)> {
    const linhas = this.linhas(edicao);
    if (!(await this.conferirCarrinho.exigirLojaAberta())) return 'ficar';
    const novas = await this.semAsPedidas(linhas, pedidoId);
    const { indisponiveis, alteradas, incompletas } = await this.carrinhoService.noCardapio.conferir(novas);
    if (indisponiveis.length) return () => this.conferirCarrinho.tirarIndisponiveis(indisponiveis, linhas, edicao);
    if (alteradas.length) return () => this.conferirCarrinho.tirarAlteradas(alteradas, linhas, edicao);
    if (incompletas.length) return () => this.completar(incompletas[0]!, edicao, pedidoId);
    if (!(await this.conferirCarrinho.temEstoque(linhas, pedidoId))) return 'ficar';
    return edicao ? this.guardarEdicao() : this.recalcular();
  }

  /** Only the customer can answer what the menu asks since he chose. */
  private async completar(linha: ProdutoPedido, edicao: boolean, pedidoId?: string): Promise<Seguinte> {
    this.msgService.exibirToast(`O cardápio foi atualizado. Confira as opções de ${linha.produto.nome}.`, 5000);
    await this.abrirProduto.editar(linha, edicao, pedidoId);
    return 'ficar';
  }

  private linhas(edicao: boolean): ProdutoPedido[] {
    const carrinho = edicao ? this.carrinhoService.carrinhoEdicao : this.carrinhoService.carrinho;
    return carrinho?.produtos ?? [];
  }

  /** What an order has taken is its own, also when that was the last of it. */
  private async semAsPedidas(linhas: ProdutoPedido[], pedidoId?: string): Promise<ProdutoPedido[]> {
    const pedido = pedidoId ? await this.pedidoService.buscarPorIdUmaVez(pedidoId) : undefined;
    return linhas.filter((linha) => !pedido?.produtos.some((antiga) => jaPedida(linha, antiga)));
  }

  private guardarEdicao(): Seguinte {
    const { produtos, total } = this.carrinhoService.carrinhoEdicao!;
    this.carrinhoService.carrinhoEdicaoBkp = { produtos, total };
    return 'pedir';
  }

  /** The cart is given up only when one of its products is gone for good, not when the menu could not be read. */
  private async recalcular(): Promise<Seguinte> {
    try {
      await this.carrinhoService.recalcular();
      return 'pedir';
    } catch (erro) {
      this.acaoService.contarFalha(erro, { aviso: 'Não foi possível carregar o carrinho. Tente novamente!' });
      if (!(erro instanceof ProdutoExcluido)) return 'ficar';
      await this.carrinhoService.excluirCarrinho();
      return 'cardapio';
    }
  }
}
