/*
 * Collects the payment for the order that PedidoEmMontagem holds, by card or by PIX, and reports
 * the sale. Both ways store the order before asking the payment service for anything, and both
 * answer with a boolean after showing the customer what is wrong. Changes go through
 * montagem.mudar, so later steps read the order again instead of keeping an older copy. Errors
 * thrown by the services are passed on to the caller, apart from one repeated attempt at the card
 * charge.
 */
import { inject, Injectable } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { mensagemDaRecusa } from '../../core/data/http';
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { chaveDo } from '../../customers/chave-do-cliente';
import { ClienteService } from '../../customers/cliente.service';
import { NotificacaoService } from '../../orders/notificacao.service';
import { AdquirenteService } from '../../payment/adquirente.service';
import { ADQUIRENTE_DO_CARTAO, pagamentoDoCartao } from '../../payment/cartao';
import { PagamentoOnlineService, type RespostaDoPagamento } from '../../payment/pagamento-online.service';
import { AnalyticsService } from '../../analytics/analytics.service';
import { FacebookService } from '../../analytics/facebook.service';
import { CupomDoPedido } from './cupom-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PagamentoDoPedido } from './pagamento-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { SaidaDoCheckout } from './saida-do-checkout';

/** Payments made in the app, asked for while the order is being placed. */
@Injectable()
export class CobrancaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly pagamento = inject(PagamentoDoPedido);
  private readonly cupom = inject(CupomDoPedido);
  private readonly saida = inject(SaidaDoCheckout);
  private readonly authService = inject(AuthService);
  private readonly clienteService = inject(ClienteService);
  private readonly adquirenteService = inject(AdquirenteService);
  private readonly pagamentoOnlineService = inject(PagamentoOnlineService);
  private readonly notificacaoService = inject(NotificacaoService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly facebookService = inject(FacebookService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);

  /** What the card was charged for this order. */
  private cobrado?: number;

  /** Charges the card; true once the order is paid. One that was charged already is not charged again. */
  async pagar(): Promise<boolean> {
    const { valor_total } = this.montagem.pedido();
    // With 50.00 charged and the total still 50.00, the call ends here, before anything is saved
    // or sent. Until the first successful charge cobrado is undefined and never matches.
    if (this.cobrado === valor_total) return true;
    if (!this.definirAdquirente()) return false;
    // Comes after definirAdquirente, which writes the acquirer's id on the card, so the stored
    // order already names it when the charge is made.
    await this.gravacao.salvar();
    // The assertion holds because definirAdquirente has returned false for an order without a
    // card.
    const metodoPagamento = pagamentoDoCartao(this.montagem.pedido().cartaoPagamento!);
    await this.pagamentoOnlineService.salvarUsuario({ metodoPagamento });
    if (!(await this.confirmarCartao())) return false;

    const { pago, mensagem } = await this.cobrar();
    // Recorded for a failed charge too, so the order does not keep an older value of pago.
    this.montagem.mudar({ pago });
    if (pago) {
      // Set on success only. After a failed charge the customer can try again, and the next call
      // goes through the whole sequence.
      this.cobrado = valor_total;
    } else {
      this.msgService.exibirAlert(
        mensagem || 'Não foi possível fazer o pagamento.',
        'Consulte sua conta ou tente com outro cartão.',
      );
    }
    return pago;
  }

  /** Asks for a PIX code, which the back end writes on the order; false when something is missing for it. */
  async pagarPix(): Promise<boolean> {
    // Runs before the checks, so the order is stored even when the document turns out to be
    // invalid and this returns false.
    await this.gravacao.salvar();
    // Text left in a field that is not shown is ignored. An empty one passes the check below,
    // which looks only at what was typed.
    const digitado = this.pagamento.exibeDoc() ? this.pagamento.document() : '';
    if (digitado && !cpfCnpjValido(digitado)) {
      this.msgService.exibirToast('Digite um CPF válido.');
      return false;
    }
    const { cpf, cnpj } = this.montagem.usuario() ?? {};
    // A document is stored only for a customer who has neither CPF nor CNPJ yet. What was typed
    // here comes before the one from cpfDaNota, and if both are empty nothing is stored.
    if (!cpf && !cnpj) await this.salvarDocumento(digitado || this.pagamento.cpfDaNota());
    if (!(await this.pagamentoOnlineService.salvarUsuario({ metodoPagamento: 'pix' }))) {
      this.msgService.exibirAlert(
        'Ocorreu um problema no pagamento',
        'Não foi possível salvar os seus dados de pagamento',
      );
      return false;
    }
    // True afterwards means that the code was requested, not that it was paid; pago stays as it
    // was.
    await this.pagamentoOnlineService.gerarPix({ pedido: this.montagem.pedido() });
    return true;
  }

  /** Tells the staff, and counts the sale. A placed order that is changed is no further one. */
  contarVenda(): void {
    const pedido = this.montagem.pedido();
    // Not awaited, so the customer does not wait for the message to the staff.
    void this.notificacaoService.enviar('equipe', pedido);
    // Changes to an order that is no longer a draft end here: the staff hear of them, the
    // analytics services do not.
    if (!this.saida.rascunho) return;
    this.analyticsService.enviarEventoPedido(pedido, this.cupom.cupom()?.codigo ?? undefined);
    this.facebookService.eventoPedido(pedido);
  }

  /** The acquirer that takes such cards now goes with the order. */
  private definirAdquirente(): boolean {
    const { cartaoPagamento } = this.montagem.pedido();
    if (!cartaoPagamento) {
      this.msgService.exibirToast('Verifique o seu cartão e tente novamente!');
      return false;
    }
    const { adquirenteCredito, adquirenteDebito, adquirenteAlelo } = this.adquirenteService;
    // The card's tipo picks one of these keys. An acquirer that is not set, like the fixed null
    // for pix, leads to the alert that online payment is off.
    const ativos = { credito: adquirenteCredito, debito: adquirenteDebito, alelo: adquirenteAlelo, pix: null };
    const adquirente = ativos[ADQUIRENTE_DO_CARTAO[cartaoPagamento.tipo]];
    if (!adquirente) {
      this.msgService.exibirAlert(
        'Não foi possível pagar',
        'Estamos com o pagamento online desativado. Escolha outra forma de pagamento!',
      );
      return false;
    }
    // Puts a copy of the card on the order instead of changing the object read above; pagar has to
    // read the order again to get the id.
    this.montagem.mudar({ cartaoPagamento: { ...cartaoPagamento, adquirenteId: adquirente.id } });
    return true;
  }

  /** An acquirer may have lost the card. Then the customer types it in again. */
  private async confirmarCartao(): Promise<boolean> {
    const { id: cartaoId, tipo: tipoCartao } = this.montagem.pedido().cartaoPagamento!;
    const resposta = await this.pagamentoOnlineService.buscarCartao({ cartaoId, tipoCartao });
    // Only an answer that has a result but no card in it counts as a lost card. Without an answer
    // or a result the charge goes ahead.
    if (!resposta?.resultado || resposta.resultado.cartao) return true;
    this.msgService.exibirToast('Preencha as informações do seu cartão novamente para realizar o pedido', 5000);
    const cvv = this.pagamento.cvv() || null;
    // Passes the same card id on, so the details typed again belong to the card the order already
    // refers to. False here makes pagar stop before charging.
    const salvou = await this.loadingService.descobrir(() => this.pagamento.addCartao({ cartaoId, cvv }));
    if (salvou) {
      // The back end charges the card that the stored order names.
      await this.gravacao.salvar();
    } else {
      this.msgService.exibirToast(
        'É necessário preencher as informações do seu cartão novamente para realizar o pedido',
        5000,
      );
    }
    return salvou;
  }

  /** When only the answer was lost, asking again brings it, and charges nothing more. */
  private async cobrar(): Promise<RespostaDoPagamento> {
    // Built once, so a second request carries the same order and security code as the first.
    const cobranca = { pedido: this.montagem.pedido(), cvv: this.pagamento.cvv() };
    try {
      // The await matters: returning the bare promise would let a rejection leave the method
      // without reaching the catch.
      return await this.pagamentoOnlineService.pagar(cobranca);
    } catch (erro) {
      // An error that carries a refusal message is an answer and goes to the caller. Anything else
      // is tried once more, and a second failure is thrown.
      if (mensagemDaRecusa(erro)) throw erro;
      return this.pagamentoOnlineService.pagar(cobranca);
    }
  }

  private async salvarDocumento(documento: string | null | undefined): Promise<void> {
    if (!documento) return;
    if (this.montagem.anonimo) {
      // Goes by the length with punctuation: a formatted CPF has 14 characters, a formatted CNPJ
      // has 18.
      const campo = documento.length > 14 ? 'cnpj' : 'cpf';
      // Spreads the data already kept on the device first, so that only this one field is
      // replaced.
      this.authService.salvarAnonimoLocalStorage({ ...this.authService.getDadosAnonimo(), [campo]: documento });
    } else {
      await this.clienteService.atualizarDocCliente(chaveDo(this.montagem.usuario()!), documento);
    }
  }
}
