import { DestroyRef, inject, Injectable } from '@angular/core';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AcessoService, type PedidoEmAndamento } from './acesso.service';
import { AuthService } from '../auth.service';

/**
 * What the two windows share that stand between the cart and the checkout, for customers who came by a WhatsApp link.
 * Each window provides its own.
 */
@Injectable()
export class AntesDoCheckout {
  private readonly acessoService = inject(AcessoService);
  private readonly authService = inject(AuthService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly sair = this.navegacao.saidaDaTela();
  private trocando = false;

  constructor() {
    const saida = this.authService.usuario$.subscribe((usuario) => {
      if (!usuario && !this.trocando) void this.abandonar();
    });
    inject(DestroyRef).onDestroy(() => saida.unsubscribe());
  }

  /** On to the checkout. The device counts how often the customer has confirmed who he is. */
  async seguir(pedido: PedidoEmAndamento): Promise<void> {
    await this.acessoService.irParaPedidoOuCardapio(true, pedido);
    this.authService.contarLoginAuto();
    await this.sair();
  }

  async trocar(pedido: PedidoEmAndamento): Promise<void> {
    this.trocando = true;
    if (await this.acessoService.trocarConta(pedido)) await this.sair();
    this.trocando = false;
  }

  /** The customer has signed out elsewhere. */
  private async abandonar(): Promise<void> {
    await this.navegacao.definirRaiz('HomePage');
    await this.sair();
  }
}
