import { Component, input } from '@angular/core';
import type { FormaPagamentoTipo } from '../../core/business-document/local';
import type { FormaPagamentoPedido } from '../../core/pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** Splits a bill over several ways to pay. Hands back the parts, a `FormaPagamentoPedido[]`, or nothing. */
@Component({
  selector: 'page-forma-pagamento-pedido',
  imports: [CabecalhoTela],
  template: `<cabecalho-tela titulo="Formas de Pagamento" saida="fechar" />`,
})
export class FormaPagamentoPedidoPage {
  readonly total = input(0);
  // How the order was to be paid so far.
  readonly fp = input<FormaPagamentoTipo | null>();
  readonly chavePix = input<string | null>();
  readonly tipoCartao = input<string | null>();
  readonly formasPagamento = input<FormaPagamentoPedido[] | null>();
}
