import { Injectable } from '@angular/core';
import type { PedidoEmAndamento } from '../../accounts/acesso.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { NetworkService } from '../../core/network.service';
import type { ProdutoPedido } from '../../core/produto-pedido';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CarrinhoService, ProdutoExcluido } from '../carrinho.service';
import { ConferirCarrinhoService, type Seguinte } from './conferir-carrinho.service';
import { IrAoCheckoutService } from './ir-ao-checkout.service';

/** Closes the cart: checks it against the menu and the stock, brings its prices up to date and goes to the checkout. */
@Injectable({ providedIn: 'root' })
export class FecharPedidoService {
  constructor(
    private readonly carrinhoService: CarrinhoService,
    private readonly conferirCarrinho: ConferirCarrinhoService,
    private readonly irAoCheckout: IrAoCheckoutService,
    private readonly networkService: NetworkService,
    private readonly loadingService: LoadingService,
    private readonly msgService: MsgService,
    private readonly errorHandlerService: ErrorHandlerService,
  ) {}

  /** "pedir" when the next screen is open. */
  async fechar(pedido: PedidoEmAndamento): Promise<Seguinte> {
    const edicao = Boolean(pedido.isEdicao);
    const linhas = (edicao ? this.carrinhoService.carrinhoEdicao : this.carrinhoService.carrinho)?.produtos;
    if (!linhas?.length || !this.networkService.exigirConexao()) return 'ficar';
    try {
      const seguinte = await this.conferir(linhas, edicao);
      return seguinte === 'pedir' ? await this.abrirPagina(pedido) : seguinte;
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      this.msgService.exibirAlert(
        'Erro ao continuar',
        'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!',
      );
      return 'ficar';
    }
  }

  private async conferir(linhas: ProdutoPedido[], edicao: boolean): Promise<Seguinte> {
    this.loadingService.exibir();
    let fora: Awaited<ReturnType<CarrinhoService['conferir']>>;
    try {
      if (!(await this.conferirCarrinho.exigirLojaAberta())) return 'ficar';
      fora = await this.carrinhoService.conferir(linhas);
      if (!fora.indisponiveis.length && !fora.alteradas.length) {
        return (await this.conferirCarrinho.temEstoque(linhas)) ? 'pedir' : 'ficar';
      }
    } finally {
      this.loadingService.fechar();
    }
    return fora.indisponiveis.length
      ? this.conferirCarrinho.tirarIndisponiveis(fora.indisponiveis, linhas, edicao)
      : this.conferirCarrinho.tirarAlteradas(fora.alteradas, linhas, edicao);
  }

  private async abrirPagina(pedido: PedidoEmAndamento): Promise<Seguinte> {
    if (pedido.isEdicao) {
      const { produtos, total } = this.carrinhoService.carrinhoEdicao!;
      this.carrinhoService.carrinhoEdicaoBkp = { produtos, total };
    } else if (!(await this.recalcular())) {
      return this.carrinhoService.isVazio() ? 'cardapio' : 'ficar';
    }
    return (await this.irAoCheckout.seguir(pedido)) ? 'pedir' : 'ficar';
  }

  /** The cart is given up only when one of its products is gone for good, not when the menu could not be read. */
  private async recalcular(): Promise<boolean> {
    try {
      await this.carrinhoService.recalcular();
      return true;
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      this.msgService.exibirToast('Não foi possível carregar o carrinho. Tente novamente!');
      if (erro instanceof ProdutoExcluido) await this.carrinhoService.excluirCarrinho();
      return false;
    }
  }
}
