/*
 * Sends usage events to Firebase Analytics without making callers wait or handle errors. Each
 * public method ends in usar, which starts the client if needed and queues the call on its
 * promise, so events sent during loading are delivered once it is ready. The SDK is imported on
 * demand, after the first screen. Where init declines to start, no promise exists and events are
 * dropped.
 */
import { Injectable } from '@angular/core';
import type { Analytics } from 'firebase/analytics';
import { ambiente } from '../core/ambiente';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { depoisDaPrimeiraTela } from '../core/reporting/depois-da-primeira-tela';
import type { Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { EventoAnalytics, itemDeCompra, linhaAdicionada, pedidoFeito } from './eventos-analytics';

/**
 * The SDK's functions and the opened instance in one object, so that callers of usar can
 * destructure both.
 */
type Cliente = typeof import('firebase/analytics') & { analytics: Analytics };

async function abrirCliente(): Promise<Cliente> {
  await depoisDaPrimeiraTela();
  // A dynamic import keeps the SDK out of the initial load; the import of its types above costs
  // nothing at run time.
  const sdk = await import('firebase/analytics');
  return { ...sdk, analytics: sdk.getAnalytics() };
}

/** Usage events for the business's statistics. Only a cloud project counts them, and nothing here ever fails. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private cliente?: Promise<Cliente>;
  private abriuApp = false;

  /** The first event does this, too. */
  init(): void {
    // An existing promise, even one still loading, prevents a second client.
    if (this.cliente || !ambiente.production || !ambiente.firebase.measurementId) return;
    this.cliente = abrirCliente();
    // Reports a failed load even if no event ever follows; without it the rejection would go
    // unhandled.
    this.cliente.catch(relatarAoBugsnag);
  }

  setUser(uid: string): void {
    if (uid) this.usar(({ analytics, setUserId }) => setUserId(analytics, uid));
  }

  /** The opening of the app counts once per run. */
  enviarEvento(nome: string, parametros: Record<string, unknown> = {}): void {
    if (!nome || (nome === EventoAnalytics.abriuApp && this.abriuApp)) return;
    // Set before sending, so a second call is stopped even while the client is still loading.
    this.abriuApp ||= nome === EventoAnalytics.abriuApp;
    this.usar(({ analytics, logEvent }) => logEvent(analytics, nome, parametros));
  }

  enviarCadastro({
    nome,
    email,
    celular,
  }: {
    nome?: string | null;
    email?: string | null;
    celular?: string | null;
  }): void {
    this.enviarEvento(EventoAnalytics.cadastro, { nome, dataCadastro: new Date(), email: email || '', celular });
  }

  enviarEventoAddCarrinho(linha: ProdutoPedido): void {
    // The same line goes out twice: with the business's own field names, and as add_to_cart, where
    // the total of, say, 19.47 is called value.
    const { total: value, ...resto } = linhaAdicionada(linha);
    this.enviarEvento(EventoAnalytics.addCarrinho, { ...resto, total: value });
    this.enviarEvento('add_to_cart', { currency: 'BRL', value, items: [itemDeCompra(linha)] });
  }

  enviarEventoPedido(pedido: Pedido, cupom?: string): void {
    const feito = pedidoFeito(pedido, new Date());
    this.enviarEvento(EventoAnalytics.fezPedido, feito);
    // An absent or empty cupom spreads to nothing, so the coupon key is left out rather than sent
    // empty.
    this.enviarEvento('purchase', {
      currency: 'BRL',
      payment_type: pedido.forma_pagamento,
      ...(cupom && { coupon: cupom }),
      value: feito.valor,
      items: pedido.produtos.map(itemDeCompra),
    });
  }

  private usar(uso: (cliente: Cliente) => void): void {
    this.init();
    // The catch covers both the loading and an exception thrown by uso itself.
    this.cliente?.then(uso).catch(relatarAoBugsnag);
  }
}
