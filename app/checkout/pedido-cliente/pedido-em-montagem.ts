import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../accounts/auth.service';
import type { DadosAnonimo } from '../../accounts/dados-anonimo';
import { novoCliente, type Usuario } from '../../accounts/usuario';
import { LocalService } from '../../core/business-document/local.service';
import { WppService } from '../../accounts/wpp.service';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../../orders/record/pedido';
import { ajustarPedido } from '../ajustar-pedido';

/** A customer with an account, or what somebody without one has told about himself. */
export type Comprador = Usuario & Omit<Partial<DadosAnonimo>, keyof Usuario>;

/**
 * The order that the checkout is building, and whose it is. Every step reads it here and changes it by `mudar`, which
 * keeps total, change and leftovers right.
 */
@Injectable()
export class PedidoEmMontagem {
  private readonly authService = inject(AuthService);
  private readonly wppService = inject(WppService);
  private readonly localService = inject(LocalService);

  private readonly estado = signal({ pedido: novoPedido(), reducao: 0 });
  readonly pedido = computed(() => this.estado().pedido);
  /** What the coupon takes off the total at present. */
  readonly reducao = computed(() => this.estado().reducao);

  readonly local = toSignal(this.localService.local$, { initialValue: this.localService.local ?? null });

  private readonly comConta = toSignal(this.authService.usuario$, { initialValue: this.authService.usuario });
  private readonly semConta = signal<Comprador>({});
  readonly anonimo = this.authService.isAnonimo();
  readonly usuario = computed<Comprador | null>(() => (this.anonimo ? this.semConta() : this.comConta()));

  readonly isEntregar = computed(() => this.pedido().tipo === TipoPedido.entregar);
  readonly isRetirar = computed(() => this.pedido().tipo === TipoPedido.levar);
  readonly podeRetirar = computed(() => this.local()?.config?.retirar !== false);
  /** A draft, not an order that was placed before. */
  readonly pedidoEmCadastro = computed(() => this.pedido().status === StatusPedido.emCadastro);

  constructor() {
    if (this.anonimo) this.semConta.set(this.lerAnonimo());
  }

  /** Begins with another order. */
  trocar(pedido: Pedido, reducao = 0): void {
    this.estado.set(ajustarPedido(pedido, reducao));
  }

  /** Changes what the customer has chosen; `reducao` only with the coupon. */
  mudar(campos: Partial<Pedido>, reducao = this.reducao()): void {
    this.estado.set(ajustarPedido({ ...this.pedido(), ...campos }, reducao));
  }

  /** Somebody without an account tells more about himself. */
  mudarAnonimo(dados: Partial<Comprador>): void {
    this.semConta.update((atual) => ({ ...atual, ...dados }));
  }

  /** What the device remembers, or at least knows from the link that was opened. */
  private lerAnonimo(): Comprador {
    const dados = this.authService.getDadosAnonimo();
    if (dados) return dados;
    const { nome, celular } = this.wppService.getWhatsAppStorage() ?? {};
    return { ...novoCliente(), ...(nome && { nome }), ...(celular && { celular }) };
  }
}
