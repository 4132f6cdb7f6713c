/*
 * Lists the orders of the signed-in customer with total, date, kind and payment state. The list is
 * a live query, opening an order is left to `MeusPedidos`, and the remaining members are
 * formatters for the template.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { dinheiro } from '../../core/dinheiro';
import { listaDe } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { dataHora } from '../../core/time/data-hora';
import { voltaPeloApp } from '../../orders/record/pago-online';
import { pagoSemRecebimento } from '../../orders/record/partes-pagas';
import { StatusPedido, type Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { StatusDoPedido } from '../../orders/record/status-do-pedido';
import { MeusPedidos } from '../meus-pedidos';
import { tipoNoHistorico } from './tipo-no-historico';

/** Every order that the customer has made here, the latest first. */
@Component({
  selector: 'page-pedidos-cliente',
  imports: [PARTES_DA_LISTA, StatusDoPedido],
  templateUrl: './pedidos-cliente.page.html',
  styleUrl: './pedidos-cliente.page.scss',
})
export class PedidosClientePage {
  protected readonly meusPedidos = inject(MeusPedidos);

  /**
   * The uid is read once, when the page is created, so the customer must be signed in by then.
   */
  protected readonly pedidos = listaDe(inject(PedidoService).buscarTodosPorCliente(inject(AuthService).uid!));
  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;
  protected readonly tipo = tipoNoHistorico;

  protected pagamento(pedido: Pedido): string {
    const { status, pago, valor_total } = pedido;
    // An order still being put together, or one whose total is zero or missing, has nothing to say
    // about payment.
    if (status === StatusPedido.emCadastro || !valor_total) return '';
    // These two cases come before the plain `pago` flag, because for them neither of the two
    // labels below is shown.
    if (pagoSemRecebimento(pedido) || voltaPeloApp(pedido)) return '';
    return pago ? 'Está pago' : 'Não está pago';
  }
}
