import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, of, switchMap } from 'rxjs';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { insistir } from '../../../../core/data/insistir';
import { copiarTexto } from '../../../../core/device/copiar-texto';
import { centavos, dinheiro } from '../../../../core/dinheiro';
import { encerrado } from '../../../movimentos';
import { pagoOnline } from '../../../record/pago-online';
import { pagoSemRecebimento } from '../../../record/partes-pagas';
import { StatusPagamento, StatusPedido, type Pagamento } from '../../../record/pedido';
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

  private readonly pagoNoApp = computed(() => (pagoOnline(this.pedido()) ? this.pedido().id : undefined));
  private readonly pagamento = toSignal(
    toObservable(this.pagoNoApp).pipe(
      switchMap((id) => (id ? this.pedidoService.buscarUltimoPagamentoPedido(id) : of([]))),
      map(([ultimo]) => ultimo),
      insistir<Pagamento | undefined>(),
    ),
  );
  /** The order did not come about. */
  protected readonly estornado = computed(() => {
    const { status } = this.pedido();
    const desfeito = status === StatusPedido.rejeitado || status === StatusPedido.cancelado;
    return desfeito && this.pagamento()?.status === StatusPagamento.estornado;
  });
  /** It did, and has become cheaper since it was paid. */
  protected readonly devolvido = computed(() => {
    const { devolvido } = this.pagamento() ?? {};
    return devolvido && !this.estornado() ? dinheiro(devolvido) : undefined;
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
