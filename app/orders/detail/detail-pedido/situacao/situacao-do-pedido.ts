/*
 * Derives what the order's status panel shows from the signals of the shared `PedidoAberto`, which
 * holds the order, the viewer's role and the business. It keeps no state of its own: each computed
 * value follows those signals, while the wording comes from plain functions that receive the order
 * and, where it matters, who is looking.
 */
import { Component, computed, inject } from '@angular/core';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { nomeDoTipo } from '../../../record/nome-do-tipo';
import { SEM_VENDA, StatusPedido } from '../../../record/pedido';
import { corDoStatus } from '../../../record/status-do-pedido';
import { PedidoAberto } from '../pedido-aberto';
import { PixDoPedido } from '../pix/pix-do-pedido';
import { avisoDaEntrega, getStatus, localDaRetirada } from './textos-da-situacao';

/** Where the order stands: what everybody looks for first. */
@Component({
  selector: 'situacao-do-pedido',
  imports: [PixDoPedido],
  templateUrl: './situacao-do-pedido.html',
  styleUrl: './situacao-do-pedido.scss',
})
export class SituacaoDoPedido {
  protected readonly aberto = inject(PedidoAberto);

  /**
   * The `!` makes a loaded order a precondition: most values below read its fields directly, so
   * reading them while it is null would throw.
   */
  protected readonly pedido = computed(() => this.aberto.pedido()!);
  private readonly quem = computed(() => ({ equipe: this.aberto.equipe(), cliente: this.aberto.cliente() }));
  protected readonly status = computed(() => getStatus(this.pedido(), this.quem()));
  protected readonly cor = computed(() => corDoStatus(this.pedido().status));
  protected readonly aviso = computed(() =>
    avisoDaEntrega(this.pedido(), this.quem(), this.aberto.local() ?? undefined),
  );
  protected readonly tipo = computed(() => nomeDoTipo(this.pedido().tipo));
  protected readonly localRetirada = computed(() => localDaRetirada(this.pedido()));
  protected readonly interrompido = computed(() => SEM_VENDA.includes(this.pedido().status));
  /**
   * Needs both the cancelled status and the flag; a missing flag counts as false.
   */
  protected readonly clienteCancelou = computed(
    () => this.pedido().status === StatusPedido.cancelado && Boolean(this.pedido().cli_cancelou),
  );
  protected readonly pagaPorPix = computed(
    () => !this.aberto.equipe() && this.pedido().forma_pagamento === FormaPagamentoTipo.pixOnline,
  );
}
