/*
 * Draws one order as a card. Everything on it is computed from the order and from the member who
 * looks at it, so a new value for either input updates just what depends on it. The member decides
 * whether the card is marked as waiting and whether the courier is named. The status colour
 * reaches the stylesheet through a CSS variable on the host.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TipoUsuario, type Usuario } from '../../../../accounts/usuario';
import { FormaPagamentoTipo } from '../../../../core/business-document/local';
import { dinheiro } from '../../../../core/dinheiro';
import { dataHora } from '../../../../core/time/data-hora';
import { FidelidadeService } from '../../../../loyalty/fidelidade.service';
import { encerrado } from '../../../movimentos';
import { voltaPeloApp } from '../../../record/pago-online';
import { pagoSemRecebimento } from '../../../record/partes-pagas';
import { nomesDosAtendentes, StatusPedido, type Pedido } from '../../../record/pedido';
import { corDoStatus, StatusDoPedido } from '../../../record/status-do-pedido';
import { rotuloDoTipo } from '../../../record/rotulo-do-tipo';

/**
 * Forms of payment that are not listed here appear under their own key.
 */
const PAGAMENTOS: Record<string, string> = {
  [FormaPagamentoTipo.pix]: 'Transferência por PIX',
  [FormaPagamentoTipo.pixOnline]: 'QRCode PIX',
  [FormaPagamentoTipo.online]: 'Pagamento online',
};

/**
 * Typed as unknown so that includes accepts whatever the status is, even undefined.
 */
const SEM_PREVISAO: readonly unknown[] = [
  StatusPedido.emCadastro,
  StatusPedido.finalizado,
  StatusPedido.finalizadoCliente,
];

/** One order on the dashboard. Number, name and status can be read from across the counter. */
@Component({
  selector: 'cartao-pedido',
  imports: [StatusDoPedido],
  templateUrl: './cartao-pedido.html',
  styleUrl: './cartao-pedido.scss',
  host: {
    '[style.--status]': 'cor()',
    '[class.espera]': 'esperaPorMim()',
    '[class.encerrado]': 'encerrado(pedido())',
  },
})
export class CartaoPedido {
  readonly pedido = input.required<Pedido>();
  readonly usuario = input<Usuario | null>();

  private readonly fidelidadeService = inject(FidelidadeService);

  protected readonly dinheiro = dinheiro;
  protected readonly encerrado = encerrado;
  protected readonly cor = computed(() => corDoStatus(this.pedido().status));
  protected readonly tipo = computed(() => rotuloDoTipo(this.pedido()));
  protected readonly inseridoEm = computed(() => dataHora(this.pedido().data_insercao));

  /** A new order waits for the counter; a confirmed one for the kitchen. */
  protected readonly esperaPorMim = computed(() => {
    // Before the member is loaded this is false, so the card is marked as it would be for the
    // counter.
    const naCozinha = this.usuario()?.tipo === TipoUsuario.producao;
    return this.pedido().status === (naCozinha ? StatusPedido.confirmado : StatusPedido.novo);
  });

  /**
   * The first that is there wins: the customer's name, then the table, then the number. An order
   * for table 5 without a customer's name reads "MESA 5", even if it has a number.
   */
  protected readonly titulo = computed(() => {
    const { cliente, numero_mesa, numero } = this.pedido();
    if (cliente?.nome) return cliente.nome;
    if (numero_mesa) return `MESA ${numero_mesa}`;
    return numero ? `N. ${numero}` : 'Sem cliente';
  });

  /** Nobody needs to be told of his own delivery. */
  protected readonly nomeEntregador = computed(() => {
    const { entregador } = this.pedido();
    if (!entregador?.id || entregador.id === this.usuario()?.entregador?.id) return null;
    // The limit of 2 keeps the first two words: "Ana Maria Souza" becomes "Ana Maria".
    return entregador.nome.split(' ', 2).join(' ');
  });

  protected readonly previsao = computed(() => {
    const { status, previsao } = this.pedido();
    // A forecast needs both of its ends, and an order in one of the listed states has none to
    // show.
    return previsao?.min && previsao.max && !SEM_PREVISAO.includes(status) ? previsao : null;
  });

  /** Who has entered it: the first of all who have worked on it. */
  protected readonly nomeAtendente = computed(() => {
    const { cliente_solicitou, cliente } = this.pedido();
    // Null when the customer placed the order himself or when it has no customer. If nobody has
    // worked on it, the result is undefined.
    return cliente_solicitou || !cliente ? null : nomesDosAtendentes(this.pedido())[0]?.split(' ')[0];
  });

  protected readonly dizSePago = computed(() => {
    const pedido = this.pedido();
    // With nothing paid and a total of zero there is nothing to say. The two checks after that
    // leave out orders for which paid or unpaid would not tell the whole story.
    return Boolean(pedido.pago || pedido.valor_total) && !pagoSemRecebimento(pedido) && !voltaPeloApp(pedido);
  });
  protected readonly pagamento = computed(() => {
    const { forma_pagamento } = this.pedido();
    // For pix this gives "(Transferência por PIX)". Without a form of payment the empty value
    // itself is passed on.
    return forma_pagamento && `(${PAGAMENTOS[forma_pagamento] ?? forma_pagamento})`;
  });

  protected readonly qntProdutosResgatados = computed(() =>
    this.fidelidadeService.getQntProdutosResgatados(this.pedido().produtos),
  );
}
