import { inject, Injectable, signal } from '@angular/core';
import { filter, firstValueFrom, map } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { MSG_PEDIDO_PADRAO } from '../../core/business-document/config-local';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { TokenService } from '../../core/device/token.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { encerrado } from '../../orders/movimentos';
import { StatusPedido, type Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { CarrinhoService } from '../carrinho.service';
import { pedidoGratis } from '../total-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** The ways out of the checkout: with a placed order, or without one. It is left once. */
@Injectable()
export class SaidaDoCheckout {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly authService = inject(AuthService);
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly pedidoService = inject(PedidoService);
  private readonly tokenService = inject(TokenService);
  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  /** The lines come from the edit cart. */
  readonly isEdicao = signal(false);
  /** The order began here as a draft; otherwise one is changed that was placed before. */
  rascunho = true;
  saiu = false;

  constructor() {
    // By then the connection may be gone.
    quandoHouverTempo(() => this.navegacao.adiantar('DetailPedidoPage'));
  }

  /** A screen can be left only once it stands. */
  entrou!: () => void;
  private readonly entrada = new Promise<void>((resolver) => (this.entrou = resolver));

  /** The order was placed. */
  async fechar(): Promise<void> {
    if (this.saiu) return;
    this.saiu = true;
    await this.entrada;
    const pedido = this.montagem.pedido();
    this.limpar(pedido).catch((erro: unknown) => this.errorHandlerService.registrarErro(erro));
    await this.mostrarPedido(pedido);
    await this.navegacao.tirar('PedidoClientePage');
    this.agradecer(pedido).catch((erro: unknown) => this.errorHandlerService.registrarErro(erro));
  }

  async sair(): Promise<void> {
    this.saiu = true;
    await this.entrada;
    await this.navegacao.tirar('PedidoClientePage');
  }

  /** The order could not be begun. What was chosen is still in the cart, unless it belongs to an order that was placed. */
  async voltarAoCarrinho(): Promise<void> {
    if (this.isEdicao()) return this.voltarAoInicio();
    this.saiu = true;
    await this.entrada;
    await this.navegacao.trocar('CarrinhoPage', {});
  }

  /** The order can no longer be changed here: the business has taken it on, or it has come to its end. */
  explicarPerda(pedido: Pedido | null): void {
    const confirmado = pedido?.status === StatusPedido.confirmado;
    const oQue = confirmado ? 'O seu pedido já foi confirmado.' : 'Não foi possível editar o seu pedido.';
    this.msgService.exibirAlert('Atenção', `${oQue} Recomendamos que faça outro pedido.`);
  }

  async voltarAoInicio(): Promise<void> {
    this.saiu = true;
    await this.entrada;
    await this.navegacao.voltarAoCardapio();
  }

  /** Ends once the order's screen is open. Whoever cannot load it now has ordered all the same. */
  private mostrarPedido({ id }: Pedido): Promise<void> {
    return new Promise((aoAbrir) => {
      this.navegacao.abrirModal('DetailPedidoPage', { id }, { aoAbrir }).catch((erro: unknown) => {
        this.errorHandlerService.registrarErro(erro);
        aoAbrir();
      });
    });
  }

  /** Whoever pays by a PIX code needs to see it first, and is thanked for the payment. */
  private async agradecer(pedido: Pedido): Promise<void> {
    const espera = pedido.forma_pagamento === FormaPagamentoTipo.pixOnline && !pedido.pago && !pedidoGratis(pedido);
    const pago = espera ? await this.esperarPagamento(pedido.id!) : pedido.pago;
    if (espera && !pago) return;
    const texto = this.montagem.local()?.config?.msgPedidoCliente || MSG_PEDIDO_PADRAO;
    this.msgService.exibirAlert('Agradecemos pela preferência', pago ? `${texto}\nO pedido já foi pago!` : texto);
  }

  /** False when the order ends without one. */
  private esperarPagamento(id: string): Promise<boolean> {
    return firstValueFrom(
      this.pedidoService.buscarPorId(id).pipe(
        filter((pedido) => !pedido || pedido.pago || encerrado(pedido)),
        map((pedido) => Boolean(pedido?.pago)),
      ),
    );
  }

  private async limpar(pedido: Pedido): Promise<void> {
    const { uid } = this.authService;
    this.pedidoService.ultimoPedido.set(undefined);
    if (this.isEdicao()) await this.carrinhoService.excluirCarrinho(true, true);
    else await this.tirarDoCarrinho(pedido);
    await this.pedidoService.carregarUltimoPedido(uid);
    if (this.montagem.anonimo) await this.tokenService.definirTokenAnonimoRealizouPedido(uid);
  }

  /** What was added meanwhile, in another tab, has not been ordered yet. */
  private async tirarDoCarrinho({ produtos }: Pedido): Promise<void> {
    const pedidas = new Set(produtos.map(({ id }) => id));
    const linhas = this.carrinhoService.carrinho?.produtos ?? [];
    if (linhas.every(({ id }) => pedidas.has(id))) await this.carrinhoService.excluirCarrinho();
    else for (const linha of linhas) if (pedidas.has(linha.id)) await this.carrinhoService.removerProduto(linha);
  }
}
