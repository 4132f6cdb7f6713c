/*
 * Shows the deliverer the amount to collect, the way of paying and the change. The three values
 * are nested in the template: without an amount neither of the others appears, and without a way
 * of paying there is no change.
 */
import { Component, computed, inject } from '@angular/core';
import { dinheiro } from '../../../../core/dinheiro';
import { aReceberNaEntrega } from '../../../record/partes-pagas';
import { exibirFormaPagamento } from '../../../record/textos-do-pagamento';
import { PedidoAberto } from '../pedido-aberto';

/** What the deliverer has to bring back, and what change to take along. */
@Component({
  selector: 'cobranca-na-entrega',
  template: `
    @if (receber(); as valor) {
      <p class="linha valor">
        <span>Receber</span><strong>{{ valor }}</strong>
      </p>
      @if (forma(); as forma) {
        <p class="linha">
          <span>{{ forma }}</span>
          @if (troco(); as troco) {
            <strong>Troco {{ troco }}</strong>
          }
        </p>
      }
    } @else {
      <p class="valor">Nada a receber</p>
    }
  `,
  styleUrl: './cobranca-na-entrega.scss',
})
export class CobrancaNaEntrega {
  private readonly pedido = inject(PedidoAberto).pedido;

  /**
   * Nothing left to collect becomes undefined, which leads the template to 'Nada a receber'.
   */
  protected readonly receber = computed(() => {
    const falta = aReceberNaEntrega(this.pedido()!);
    return falta ? dinheiro(falta) : undefined;
  });
  /**
   * The kind of card, if known, goes before the general way of paying.
   */
  protected readonly forma = computed(() => {
    const { forma_pagamento, tipoCartao } = this.pedido()!;
    return tipoCartao ?? (forma_pagamento && exibirFormaPagamento(forma_pagamento));
  });
  /**
   * A missing amount counts as 0, and 0 shows no change at all.
   */
  protected readonly troco = computed(() => {
    const troco = this.pedido()!.troco_do_cliente ?? 0;
    return troco > 0 ? dinheiro(troco) : undefined;
  });
}
