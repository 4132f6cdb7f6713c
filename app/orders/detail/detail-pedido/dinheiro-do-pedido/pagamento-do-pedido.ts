import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { insistir } from '../../../../core/data/insistir';
import { copiarTexto } from '../../../../core/device/copiar-texto';
import { centavos, dinheiro } from '../../../../core/dinheiro';
import { encerrado } from '../../../movimentos';
import { estornado } from '../../../record/estornado';
import { pagoOnline } from '../../../record/pago-online';
import { pagoSemRecebimento } from '../../../record/partes-pagas';
import { SEM_VENDA } from '../../../record/pedido';
import { PedidoService } from '../../../pedido.service';
import { cartaoOnline, exibirFormaPagamento, parteDoPagamento } from '../../../record/textos-do-pagamento';
import { PedidoAberto } from '../pedido-aberto';

/** Whether and how the order is paid. */
@Component({
  selector: 'pagamento-do-pedido',
  templateUrl: './pagamento-do-pedido.html',
  styleUrl: './pagamento-do-pedido.scss',
})
export class PagamentoDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly pedidoService = inject(PedidoService);
  protected readonly pedido = computed(() => this.aberto.pedido()!);

  private readonly id = computed(() => this.pedido().id!);
  private readonly pagamentos = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.pedidoService.buscarPagamentosPedido(id)),
      insistir(),
    ),
  );
  /** Whatever the order says of itself: its customer still has the receipt, and may ask for the same money once more. */
  protected readonly devolvido = computed(() => {
    const valor = estornado(this.pagamentos() ?? []);
    return valor ? dinheiro(valor) : undefined;
  });
  /** The order did not come about. What was paid for it at the shop does not go back by itself. */
  protected readonly desfeito = computed(() => {
    const { pago, status } = this.pedido();
    return SEM_VENDA.includes(status) && this.devolvido() && (!pago || pagoOnline(this.pedido()));
  });

  protected readonly forma = computed(() => {
    const { forma_pagamento, fpDaDivida } = this.pedido();
    // What was sold on credit has been paid in another way since.
    return [forma_pagamento && exibirFormaPagamento(forma_pagamento), fpDaDivida].filter(Boolean).join(', pago em ');
  });
  protected readonly partes = computed(() => {
    const { formasPagamento, partesPagas } = this.pedido();
    return (formasPagamento ?? partesPagas ?? []).map(parteDoPagamento);
  });
  /** A free order is neither paid nor unpaid. */
  protected readonly gratis = computed(() => !this.pedido().pago && !centavos(this.pedido().valor_total));
  protected readonly semRecebimento = computed(() => pagoSemRecebimento(this.pedido()));
  protected readonly cartao = computed(() => {
    const { cartaoPagamento } = this.pedido();
    return cartaoPagamento && cartaoOnline(cartaoPagamento);
  });
  protected readonly erro = computed(() => {
    const { forma_pagamento, cartaoPagamento } = this.pedido();
    return forma_pagamento === FormaPagamentoTipo.online ? cartaoPagamento?.erro : undefined;
  });

  /** Also of a part of the bill, while the rest is open or owed, and of one that was taken back before the order was called off. */
  protected readonly quemRecebeu = computed(() => {
    const { pago, partesPagas, quemRecebeu } = this.pedido();
    const recebido = pago || partesPagas?.length || encerrado(this.pedido());
    return this.aberto.equipe() && recebido ? quemRecebeu?.join(', ') : undefined;
  });
  /** What only the end of its shift has closed as paid. */
  protected readonly naoConfirmado = computed(() => {
    const { aReceber } = this.pedido();
    return this.aberto.equipe() && aReceber ? dinheiro(aReceber) : undefined;
  });

  protected copiarChavePix(): void {
    const { forma_pagamento, chavePix } = this.pedido();
    if (forma_pagamento === FormaPagamentoTipo.pix && chavePix) void copiarTexto(chavePix);
  }
}
