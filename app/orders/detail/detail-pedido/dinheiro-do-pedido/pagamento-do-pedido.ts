import { Component, computed, inject } from '@angular/core';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { copiarTexto } from '../../../../core/device/copiar-texto';
import { centavos } from '../../../../core/dinheiro';
import { PedidoAberto } from '../pedido-aberto';
import { cartaoOnline, exibirFormaPagamento, parteDoPagamento } from './textos-do-pagamento';

/** Whether and how the order is paid. */
@Component({
  selector: 'pagamento-do-pedido',
  templateUrl: './pagamento-do-pedido.html',
  styleUrl: './pagamento-do-pedido.scss',
})
export class PagamentoDoPedido {
  private readonly aberto = inject(PedidoAberto);
  protected readonly pedido = computed(() => this.aberto.pedido()!);

  protected readonly forma = computed(() => {
    const { forma_pagamento } = this.pedido();
    return forma_pagamento && exibirFormaPagamento(forma_pagamento);
  });
  protected readonly partes = computed(() => {
    const { formasPagamento, partesPagas } = this.pedido();
    return (formasPagamento ?? partesPagas ?? []).map(parteDoPagamento);
  });
  /** A free order is neither paid nor unpaid. */
  protected readonly gratis = computed(() => !this.pedido().pago && !centavos(this.pedido().valor_total));
  protected readonly cartao = computed(() => {
    const { cartaoPagamento } = this.pedido();
    return cartaoPagamento && cartaoOnline(cartaoPagamento);
  });
  protected readonly erro = computed(() => {
    const { forma_pagamento, cartaoPagamento } = this.pedido();
    return forma_pagamento === FormaPagamentoTipo.online ? cartaoPagamento?.erro : undefined;
  });

  protected copiarChavePix(): void {
    const { forma_pagamento, chavePix } = this.pedido();
    if (forma_pagamento === FormaPagamentoTipo.pix && chavePix) void copiarTexto(chavePix);
  }
}
