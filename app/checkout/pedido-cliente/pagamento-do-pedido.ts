import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, of, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { avisarFalha } from '../../core/data/avisar-falha';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { NomeAdquirente } from '../../orders/record/pedido';
import { AdquirenteService } from '../../payment/adquirente.service';
import { cartaoDoPedido, cartaoUtilizavel, type Cartao } from '../../payment/cartao';
import { CartaoService } from '../../payment/cartao.service';
import { PagamentoOnlineService } from '../../payment/pagamento-online.service';
import { cartoesDaMaquininha, chavesPix, formasDePagamento } from '../../payment/formas-de-pagamento';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** How the order is paid, with what each way to pay asks for. */
@Injectable()
export class PagamentoDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly authService = inject(AuthService);
  private readonly adquirenteService = inject(AdquirenteService);
  private readonly cartaoService = inject(CartaoService);
  private readonly pagamentoOnlineService = inject(PagamentoOnlineService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly credito = toSignal(this.adquirenteService.adquirenteCredito$, { initialValue: null });
  private readonly debito = toSignal(this.adquirenteService.adquirenteDebito$, { initialValue: null });
  private readonly alelo = toSignal(this.adquirenteService.adquirenteAlelo$, { initialValue: null });
  private readonly adquirentePix = toSignal(this.adquirenteService.adquirentePix$, { initialValue: null });

  private readonly adquirentes = toSignal(
    this.adquirenteService.adquirentes$.pipe(map(() => this.adquirenteService.adquirentes)),
  );

  readonly formasPagamento = computed(() => {
    const local = this.montagem.local();
    if (!local) return [];
    const prazo = !this.montagem.anonimo && local.config?.vendaPrazo && this.montagem.usuario()?.permiteVendaPrazo;
    const cartao = Boolean(this.credito() || this.debito() || this.alelo());
    return formasDePagamento(local, { cartao, pix: Boolean(this.adquirentePix()), prazo: Boolean(prazo) });
  });

  private readonly forma = computed(() => this.montagem.pedido().forma_pagamento);
  readonly isDinheiro = computed(() => this.forma() === FormaPagamentoTipo.dinheiro);
  readonly isMaquininha = computed(() => this.forma() === FormaPagamentoTipo.maquininha);
  readonly isPix = computed(() => this.forma() === FormaPagamentoTipo.pix);
  readonly isOnline = computed(() => this.forma() === FormaPagamentoTipo.online);
  readonly isPixOnline = computed(() => this.forma() === FormaPagamentoTipo.pixOnline);

  private readonly guardados = toSignal(
    toObservable(this.isOnline).pipe(
      switchMap((online) => (online && !this.montagem.anonimo ? this.cartaoService.listarTodos() : of([]))),
      avisarFalha(),
    ),
    { initialValue: [] },
  );
  /** The customer's cards that can be charged now. */
  readonly cartoes = computed(() => {
    const todos = this.montagem.anonimo ? (this.montagem.usuario()?.cartoes ?? []) : this.guardados();
    return todos.filter((cartao) => cartaoUtilizavel(cartao, this.montagem.local()));
  });

  /** Typed for this one payment. Neither is ever stored with the order. */
  readonly cvv = signal('');
  readonly document = signal('');

  /** Some acquirers ask for the security code at every payment. */
  readonly exibeCVV = computed(() => {
    const { cartaoPagamento } = this.montagem.pedido();
    if (!this.isOnline() || !cartaoPagamento) return false;
    const adquirente = { CREDITO: this.credito(), DEBITO: this.debito(), VOUCHER: null }[cartaoPagamento.tipo];
    return adquirente?.nome === NomeAdquirente.mercadoPago;
  });
  /** Says who pays, too. A CNPJ on the receipt may be that of the company he works for. */
  readonly cpfDaNota = computed(() => {
    const documento = this.montagem.pedido().cliente?.cpfCnpj;
    return documento?.includes('/') ? null : documento;
  });
  /** The acquirer does not know yet who pays. */
  readonly exibeDoc = computed(() => {
    const usuario = this.montagem.usuario();
    const conhecido = usuario?.cpf || usuario?.cnpj || usuario?.idPagarMe || this.cpfDaNota();
    return this.isPixOnline() && !conhecido && this.adquirentePix()?.nome === NomeAdquirente.pagarMe;
  });

  constructor() {
    // What can no longer be used is no longer chosen. Until the acquirers are known, nobody can tell.
    effect(() => {
      const forma = this.forma();
      const oferecida = !forma || !this.adquirentes() || this.formasPagamento().includes(forma);
      if (!oferecida) untracked(() => this.montagem.mudar({ forma_pagamento: null }));
    });
    effect(() => {
      const local = this.montagem.local();
      const { chavePix, tipoCartao } = this.montagem.pedido();
      const chaves = local && this.isPix() ? chavesPix(local) : undefined;
      if (chaves && !chaves.includes(chavePix ?? '')) untracked(() => this.escolherChave(chaves));
      const cartoes = local && tipoCartao ? cartoesDaMaquininha(local) : undefined;
      if (cartoes && !cartoes.includes(tipoCartao!)) untracked(() => this.montagem.mudar({ tipoCartao: null }));
    });
    effect(() => {
      if (!this.adquirentes()) return;
      const { cartaoPagamento } = this.montagem.pedido();
      const vale = cartaoPagamento && cartaoUtilizavel(cartaoPagamento, this.montagem.local());
      const ultimo = this.cartoes().at(-1);
      if (this.isOnline() && !vale && (cartaoPagamento || ultimo)) untracked(() => this.escolherCartao(ultimo));
    });
  }

  escolherForma(forma_pagamento: FormaPagamentoTipo): void {
    this.montagem.mudar({ forma_pagamento });
    if (this.isPix()) this.escolherChave(chavesPix(this.montagem.local()!));
  }

  /** Where the business has one key, there is nothing to choose. */
  private escolherChave(chaves: string[]): void {
    const chavePix = chaves.length === 1 ? chaves[0]! : null;
    if (chavePix !== (this.montagem.pedido().chavePix ?? null)) this.montagem.mudar({ chavePix });
  }

  escolherCartao(cartao: Cartao | undefined): void {
    // Typed a moment ago with the card, or for the payment before.
    this.cvv.set((cartao && this.pagamentoOnlineService.buscarCVV(cartao.id)) ?? '');
    this.montagem.mudar({ cartaoPagamento: cartao ? cartaoDoPedido(cartao) : null });
  }

  /** The customer registers a card, or types one in again that the acquirer has lost; false when he does not. */
  async addCartao(perdido?: { cartaoId: string; cvv: string | null }): Promise<boolean> {
    this.gravacao.salvarAnonimo();
    const cartao = await this.navegacao.abrirModal<'EditCartaoPage', Cartao>('EditCartaoPage', perdido);
    if (!cartao) return false;
    if (this.montagem.anonimo) {
      // The address of the card's bill is one of his addresses.
      const { cartoes, enderecos } = this.authService.getDadosAnonimo() ?? {};
      this.montagem.mudarAnonimo({ cartoes, enderecos });
    }
    this.escolherCartao(cartao);
    return true;
  }
}
