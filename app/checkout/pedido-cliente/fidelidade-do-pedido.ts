import { computed, inject, Injectable, signal } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { decimal } from '../../core/dinheiro';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import type { Pedido } from '../../orders/record/pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** What the loyalty programme gives to the order that is being built, and what it takes for that. */
@Injectable()
export class FidelidadeDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly authService = inject(AuthService);
  private readonly fidelidadeService = inject(FidelidadeService);

  /** The customer wants to spend points. */
  readonly utilizarFidelidade = signal(false);

  /** The programme, for customers with an account only. */
  readonly programa = computed(() => {
    const cliente = this.montagem.usuario() && this.authService.isCliente();
    return cliente && this.montagem.local()?.fidelidade ? this.fidelidadeService.fidelidade : undefined;
  });
  readonly tipo = computed(() => (this.programa() ? this.fidelidadeService.tipoFidelidade : null));
  private readonly cashback = computed(() => this.tipo() === 'cashback');

  /** Points that the order can count on: an order that is changed still has those that it spent. */
  private readonly saldo = computed(() => {
    const usuario = this.montagem.usuario();
    return usuario ? this.fidelidadeService.contaPara(this.montagem.pedido(), usuario).score : 0;
  });
  private readonly temSaldo = computed(() => this.saldo() > 0 && this.saldo() >= Number(this.programa()?.minPto ?? 0));

  /** The order as it was before it got the loyalty discount. */
  private readonly semDesconto = computed(() => ({ ...semFidelidade(this.montagem.pedido()), desc: 0 }));
  private readonly descontoPossivel = computed(() =>
    this.cashback() ? decimal(this.fidelidadeService.getDesconto(this.semDesconto(), this.saldo())) : 0,
  );
  /** Points that the discount costs. */
  readonly pontosUsados = computed(() => this.fidelidadeService.getPontos(this.semDesconto(), this.saldo()));

  /** The discount can be offered. */
  readonly podeAtivarFidelidade = computed(() => {
    const { desc, cupom } = this.montagem.pedido();
    const combina = !cupom || Boolean(this.programa()?.onCupom);
    return Boolean(desc) || (Boolean(this.programa()?.on) && this.temSaldo() && combina && this.descontoPossivel() > 0);
  });

  /** Points that the order will earn. One that wants to spend points earns none. */
  readonly pontosReceber = computed(() =>
    this.cashback() && !this.utilizarFidelidade() ? this.fidelidadeService.calcularPontos(this.montagem.pedido()) : 0,
  );

  readonly temProdutoResgatado = computed(
    () => Boolean(this.programa()) && this.fidelidadeService.temProdutoResgatado(this.montagem.pedido().produtos),
  );

  /** Who has enough points spends them, unless he says otherwise. */
  iniciar(): void {
    this.utilizarFidelidade.set(this.cashback() && this.temSaldo());
  }

  /** Gives the discount that the customer wants and does not have yet. */
  atualizarFidelidade(): void {
    const { desc } = this.montagem.pedido();
    if (desc) this.manterDesconto(desc);
    else if (this.programa()?.on && this.utilizarFidelidade()) this.descontar();
  }

  /** The order keeps the discount that it had, or what it can still have of it. */
  manterDesconto(desc: number): void {
    this.montagem.mudar({ desc: Math.min(desc, this.descontoPossivel()) });
  }

  /** The customer has turned the discount on or off. */
  configurarDescontoFidelidade(utilizar: boolean): void {
    this.utilizarFidelidade.set(utilizar);
    if (utilizar) this.atualizarFidelidade();
    else this.montagem.mudar({ desc: 0 });
  }

  /** The balance may have changed since the draft was left. */
  inserirDescontoFidelidade(): void {
    if (!this.montagem.pedido().desc) return;
    this.utilizarFidelidade.set(this.temSaldo());
    this.montagem.mudar({ desc: 0 });
    this.descontar();
  }

  private descontar(): void {
    const desc = this.descontoPossivel();
    if (desc) this.montagem.mudar({ desc });
  }
}

/** With the total that the order had when its discount was worked out. */
function semFidelidade(pedido: Pedido): Pedido {
  return { ...pedido, valor_total: decimal(pedido.valor_total + (pedido.desc ?? 0)) };
}
