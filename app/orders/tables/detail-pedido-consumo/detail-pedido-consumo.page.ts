/*
 * Shows one order of a table without changing it. The id comes in from outside, seguirPedido keeps
 * the order live, and the other values are computed from it again whenever it changes.
 */
import { Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { dinheiro, numero } from '../../../core/dinheiro';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { horaDoDia } from '../../../core/time/data-hora';
import { StatusPedido } from '../../record/pedido';
import { somaDasLinhas } from '../../record/soma-das-linhas';
import { seguirPedido } from '../../seguir-pedido';

/** The order of a table at a glance. */
@Component({
  selector: 'page-detail-pedido-consumo',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './detail-pedido-consumo.page.html',
})
export class DetailPedidoConsumoPage {
  readonly id = input<string>();

  protected readonly dinheiro = dinheiro;
  protected readonly horaDoDia = horaDoDia;
  /**
   * seguirPedido injects what it needs, so it has to be called while the page is being created,
   * and after `id` is declared.
   */
  protected readonly pedido = seguirPedido(this.id);

  protected readonly titulo = computed(() => {
    const n = this.pedido()?.numero;
    return n ? `Pedido - N. ${n}` : 'Pedido';
  });
  protected readonly status = computed(() => {
    const status = this.pedido()?.status;
    // A new order is worded differently here; other statuses appear as they are stored.
    return status === StatusPedido.novo ? 'Em atendimento' : status;
  });
  protected readonly subtotal = computed(() => somaDasLinhas(this.pedido()?.produtos));
  protected readonly ajustado = computed(() => Boolean(this.pedido()?.acrescimo || this.pedido()?.descontoEquipe));
  /**
   * Needs an order: read before one has arrived, it would throw. Gives the amount itself, or false
   * when there is nothing to show.
   */
  protected readonly troco = computed(() => {
    const { forma_pagamento, troco_do_cliente } = this.pedido()!;
    return forma_pagamento === FormaPagamentoTipo.dinheiro && numero(troco_do_cliente) > 0 && troco_do_cliente;
  });
}
