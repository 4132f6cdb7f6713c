/*
 * Reports customers' steps, from opening a product to buying, to the pixel configured by the
 * business. init loads the pixel and counts the page view; afterwards each evento method names its
 * switch in the configuration and hands its data to enviar. enviar and init both ask the pixel
 * getter, which yields nothing usable for staff or for a business without a pixel. Configuration
 * and role are read anew at each event, so a change takes effect at once.
 */
import { Injectable } from '@angular/core';
import { AuthService } from '../accounts/auth.service';
import type { Produto } from '../catalog/produto';
import type { FacebookConfig } from '../core/business-document/config-local';
import { LocalService } from '../core/business-document/local.service';
import { numero } from '../core/dinheiro';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { fbq } from '../core/reporting/pixel';
import type { Pedido } from '../orders/record/pedido';

/** Standard events for the business's ad pixel. It sees customers only, never the staff. */
@Injectable({ providedIn: 'root' })
export class FacebookService {
  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
  ) {}

  async init(): Promise<void> {
    // Only then is it known whether somebody of the staff opened the app.
    await this.authService.usuarioPronto();
    setTimeout(() => {
      // Read inside the callback, so configuration that arrives during this second still counts.
      // init has to precede the first track, which needs to know the pixel.
      const { pixel } = this;
      if (!pixel) return;
      fbq('init', pixel);
      fbq('track', 'PageView');
    }, 1000);
  }

  eventoCadastro(): void {
    this.enviar('ativadoCadastro', 'Lead');
  }

  eventoCarrinho(produto: Pick<Produto, 'id' | 'nome'>, valor: string | number): void {
    // A price may come as text or number; numero makes it a number for the pixel.
    this.enviar('ativadoCarrinho', 'AddToCart', {
      value: numero(valor),
      currency: 'BRL',
      content_ids: [produto.id],
      content_name: produto.nome,
      content_type: 'product',
    });
  }

  eventoIniciouFinalizarPedido(pedido: Pedido): void {
    this.enviar('ativadoIniciouPedido', 'InitiateCheckout', compra(pedido));
  }

  eventoPedido(pedido: Pedido): void {
    this.enviar('ativadoFezPedido', 'Purchase', compra(pedido));
  }

  eventoAbriuProduto(produto: Pick<Produto, 'id' | 'nome' | 'categoria'>): void {
    this.enviar('ativadoViuProduto', 'ViewContent', {
      content_ids: [produto.id],
      content_name: produto.nome,
      content_category: produto.categoria?.descricao,
      content_type: 'product',
    });
  }

  eventoAbriuChat(): void {
    this.enviar('ativadoChat', 'Contact');
  }

  private get pixel(): string | undefined {
    // Either condition is enough to keep an event back: a staff account, or the mark for staff
    // access.
    if (this.authService.isEquipe() || this.authService.isAcessoEmpresa()) return undefined;
    // Some businesses have it stored as a number.
    return String(this.localService.config?.facebookConfig?.pixel ?? '').trim();
  }

  /**
   * chave is typed as the switches of FacebookConfig without pixel, which is an identifier and
   * can't be turned on or off.
   */
  private enviar(chave: Exclude<keyof FacebookConfig, 'pixel'>, evento: string, dados?: object): void {
    const ativado = this.localService.config?.facebookConfig?.[chave];
    // Stored without a value it is off; businesses older than the switch have not stored it.
    if (!this.pixel || ativado === false || ativado === null) return;
    // A failing pixel script is reported and goes no further, so the customer's cart or order
    // carries on.
    try {
      fbq('track', evento, dados);
    } catch (erro) {
      relatarAoBugsnag(erro);
    }
  }
}

/**
 * Shared by the start and the end of a purchase, so both describe it alike. Lines are not merged:
 * two lines of the same product give its id twice and num_items 2.
 */
function compra({ valor_total, produtos }: Pedido) {
  return {
    value: numero(valor_total),
    currency: 'BRL',
    content_ids: produtos.map(({ produto }) => produto.id),
    num_items: produtos.length,
  };
}
