/*
 * Shows the checkout and keeps its draft stored, while the services it provides do the work on the
 * order. They are created with the page and share one `PedidoEmMontagem`, so a change made by one
 * step reaches the computed texts here through signals. `ngOnInit` either leaves at once or hands
 * the inputs to `InicioDoPedido`. Afterwards a change of step, a change of the document's
 * visibility and leaving the page all lead to `guardarRascunho`, which decides whether there is
 * something to store.
 */
import { Component, computed, effect, inject, input, untracked, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chatbubbles } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import { temEndereco } from '../../core/business-document/endereco';
import { NetworkService } from '../../core/device/network.service';
import { dinheiro } from '../../core/dinheiro';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataHora } from '../../core/time/data-hora';
import { exibirFormaPagamento } from '../../orders/record/textos-do-pagamento';
import { EtapaPedido } from '../pendencias-do-pedido';
import { enderecoEmTexto } from '../../core/business-document/endereco-em-linhas';
import { pedidoGratis } from '../total-do-pedido';
import { AgendaDoPedido } from './agenda-do-pedido';
import { CobrancaDoPedido } from './cobranca-do-pedido';
import { ConferenciaDoPedido } from './conferencia-do-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EnderecoDigitado } from './endereco-digitado';
import { EntregaDoPedido } from './entrega-do-pedido';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { EtapaAnonimo } from './etapas/etapa-anonimo';
import { EtapaCheckout } from './etapas/etapa-checkout';
import { EtapaEntrega } from './etapas/etapa-entrega';
import { EtapaPagamento } from './etapas/etapa-pagamento';
import { EtapaTipo } from './etapas/etapa-tipo';
import { FazerPedido } from './fazer-pedido';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { InicioDoPedido } from './inicio-do-pedido';
import { PagamentoDoPedido } from './pagamento-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { ResumoDoPedido } from './resumo-do-pedido';
import { PrecosDoPedido } from './precos-do-pedido';
import { SaidaDoCheckout } from './saida-do-checkout';
import { TaxaDoPedido } from './taxa-do-pedido';

// Runs once when the module loads, so that `ion-icon` can find the icon by its name.
addIcons({ chatbubbles });

/** The checkout: turns the customer's cart into an order, step by step. */
@Component({
  selector: 'page-pedido-cliente',
  imports: [
    CabecalhoTela,
    EtapaAnonimo,
    EtapaCheckout,
    EtapaEntrega,
    EtapaPagamento,
    EtapaTipo,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    ResumoDoPedido,
  ],
  // One order for the whole screen. Each of these minds one side of it.
  providers: [
    AgendaDoPedido,
    CobrancaDoPedido,
    ConferenciaDoPedido,
    CupomDoPedido,
    EnderecoDigitado,
    EntregaDoPedido,
    EtapasDoCheckout,
    FazerPedido,
    FidelidadeDoPedido,
    GravacaoDoPedido,
    InicioDoPedido,
    PagamentoDoPedido,
    PedidoEmMontagem,
    PrecosDoPedido,
    SaidaDoCheckout,
    TaxaDoPedido,
  ],
  templateUrl: './pedido-cliente.page.html',
  styleUrl: './pedido-cliente.page.scss',
  // A phone that is short of memory ends the app while its owner looks into another one.
  host: { '(document:visibilitychange)': 'guardarRascunho()' },
})
export class PedidoClientePage implements OnInit {
  /** The order that is being changed, when the cart was its edit cart. */
  readonly id = input<string>();
  /**
   * Without it `id` has no effect, because `InicioDoPedido` looks the order up only for an edit.
   */
  readonly isEdicao = input(false);
  /** Repeats the customer's last order. */
  readonly clone = input<string>();

  /**
   * Comes from the `providers` above, so it is the same instance that the steps and the other
   * services work on.
   */
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly etapas = inject(EtapasDoCheckout);
  protected readonly entrega = inject(EntregaDoPedido);
  protected readonly inicio = inject(InicioDoPedido);
  protected readonly fazerPedido = inject(FazerPedido);
  private readonly agenda = inject(AgendaDoPedido);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly saida = inject(SaidaDoCheckout);
  private readonly authService = inject(AuthService);
  private readonly networkService = inject(NetworkService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * A template reaches only members of its class, so the imported value is repeated here.
   */
  protected readonly EtapaPedido = EtapaPedido;
  /**
   * False until the business is loaded.
   */
  protected readonly exibeChat = computed(() => Boolean(this.montagem.local()?.config?.aceitaMsgChat));
  /** The step has nothing to choose, only where to go. */
  protected readonly entregaFixa = computed(() => this.entrega.isRetirarUmLocal() && !this.agenda.isPodeAgendar());
  /**
   * A fixed step is still shown when it has something to tell or ask: the address of the business
   * or the number of people.
   */
  protected readonly exibeEntrega = computed(
    () => !this.entregaFixa() || Boolean(this.entrega.enderecoDaEmpresa() || this.entrega.exibeQntPessoas()),
  );
  protected readonly total = computed(() =>
    pedidoGratis(this.montagem.pedido()) ? 'Grátis' : dinheiro(this.montagem.pedido().valor_total),
  );

  // What was chosen in each step, told while it is closed.
  protected readonly tipo = computed(() => {
    // With neither type chosen the result is undefined, so no choice is told.
    if (this.montagem.isEntregar()) return 'Para entregar';
    return this.montagem.isRetirar() ? 'Para retirar' : undefined;
  });
  /**
   * Joins place and time, leaving out what is missing: 'Rua A, 10 · 25/12 entre 18:00 e 19:00'
   * with both, only the place without a booking, and an empty text with neither.
   */
  protected readonly destino = computed(() => {
    const pedido = this.montagem.pedido();
    const { endereco_entrega, enderecoRetirar, agendado, agendamento, previsao } = pedido;
    // Only the first line is kept: 'Rua A, 10\nCentro' becomes 'Rua A, 10'.
    const empresa = this.entrega.enderecoDaEmpresa()?.split('\n')[0];
    // A delivery address goes first, then the name of the chosen pickup place, and the address of
    // the business only when that name is missing.
    const onde = temEndereco(endereco_entrega) ? enderecoEmTexto(endereco_entrega) : (enderecoRetirar?.nome ?? empresa);
    // Keeps the first five characters, so a text that begins with '25/12/' is cut to '25/12'.
    const dia = agendamento && dataHora(agendamento.inicio, false).slice(0, 5);
    const quando = agendado && previsao && `${dia} entre ${previsao.min} e ${previsao.max}`;
    return [onde, quando].filter(Boolean).join(' · ');
  });
  protected readonly forma = computed(() => {
    const { forma_pagamento } = this.montagem.pedido();
    return forma_pagamento && exibirFormaPagamento(forma_pagamento);
  });

  constructor() {
    // An app that ends suddenly has no time to store what was chosen, such as another day for the order.
    effect(() => {
      // Read only to make the effect run again at each change of step; the value itself is not
      // used.
      this.etapas.etapa();
      // Untracked, because `guardarRascunho` reads other signals, and a change in one of those
      // would otherwise run the effect too.
      untracked(() => this.guardarRascunho());
    });
  }

  ngOnInit(): void {
    // The team does not order here, and a customer needs a connection. Returning before `iniciar`
    // leaves `textoBtn` empty, so no draft is stored on the way out.
    if (this.authService.isEquipe() || this.networkService.off.value) {
      if (!this.authService.isEquipe()) this.networkService.exigirConexao();
      void this.saida.sair();
      return;
    }
    // The inputs are set by now, which they are not yet in the constructor. `iniciar` reports its
    // own failures, so nothing waits for it.
    void this.inicio.iniciar({ id: this.id(), isEdicao: this.isEdicao(), clone: this.clone() });
  }

  /**
   * Ionic calls this at each entry, also on the way back from a page opened on top, whereas
   * `ngOnInit` runs once.
   */
  ionViewDidEnter(): void {
    this.saida.entrou();
  }

  /**
   * Also called when another page, such as the chat, covers this one, which stays alive below it.
   */
  ionViewWillLeave(): void {
    this.guardarRascunho();
  }

  /**
   * Stores nothing once the checkout has been left, while the order is being placed, without a
   * user, or before `configurarPedido` has set the button text. Without the last check an order
   * not yet filled from the cart could be stored as the draft.
   */
  protected guardarRascunho(): void {
    if (this.saida.saiu || this.fazerPedido.gravando() || !this.authService.uid || !this.inicio.textoBtn()) return;
    this.gravacao.salvarRascunho();
  }

  protected abrirChat(): Promise<void> {
    const pedido = this.montagem.pedido();
    const { uid } = this.authService;
    // An order without an id is not passed on: spreading the empty id adds no field, and the chat
    // opens with `uid` alone.
    return this.navegacao.abrir('ChatPage', { uid, ...(pedido.id && { pedidoAVincular: pedido }) });
  }
}
