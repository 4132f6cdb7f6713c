/*
 * Holds the screen of a single order together. ngOnInit hands the id to PedidoAberto, whose
 * signals then feed title, header, menu, footer and the sections to show. What may be done is
 * worked out from one combined situation of order, person and business, and a chosen action goes
 * on to AcoesDoPedido. The services are provided by the component itself, so each open screen has
 * its own set, shared with the blocks inside it. If there is no id or the order disappears, the
 * screen closes itself.
 */
import { Component, computed, effect, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  cash,
  chatbubbles,
  checkmark,
  close,
  create,
  document,
  ellipsisVertical,
  home,
  logoUsd,
  pricetag,
  print,
  restaurant,
  star,
  trash,
  walk,
} from 'ionicons/icons';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import type { Agendamento } from '../../agendamento';
import { AvisoSemConexao } from '../../aviso-sem-conexao';
import { pessoas } from '../../detalhes-da-linha';
import { exibeStatus, isDistanciaMaior, isSemBairro } from '../../guardas-pedido';
import { TipoPedido, type Pedido } from '../../record/pedido';
import { rotuloDaMesa } from '../../tables/rotulo-da-mesa';
import { AcaoEmCurso } from './acao-em-curso';
import { AcoesDoPedido } from './acoes-do-pedido';
import {
  cabecalhoDoPedido,
  exibeCancelar,
  menuDoPedido,
  podeImprimir,
  repeteEmAberto,
  rodapeDoPedido,
  type Acao,
} from './acoes-possiveis';
import { AcompanhamentoDoPedido } from './acompanhamento/acompanhamento-do-pedido';
import { ClienteDoPedido } from './cliente/cliente-do-pedido';
import { Desistencia } from './desistencia';
import { PagamentoDoPedido } from './dinheiro-do-pedido/pagamento-do-pedido';
import { EntregadorDoPedido } from './entregador/entregador-do-pedido';
import { CobrancaNaEntrega } from './entregador/cobranca-na-entrega';
import { ItensDoPedido } from './linhas/itens-do-pedido';
import { NotaDoPedido } from './nota-do-pedido';
import { PassosDaEquipe } from './passos-da-equipe';
import { PedidoAberto } from './pedido-aberto';
import { RegistroDoPedido } from './registro/registro-do-pedido';
import { SituacaoDoPedido } from './situacao/situacao-do-pedido';

// Ionic finds an icon by its name only after it has been registered.
addIcons({ cash, chatbubbles, checkmark, close, create, document, ellipsisVertical, home, logoUsd });
addIcons({ pricetag, print, restaurant, star, trash, walk });

/** One order, live, for the staff who takes it through its day and for the customer who waits for it. */
@Component({
  selector: 'page-detail-pedido',
  imports: [
    AcompanhamentoDoPedido,
    AvisoSemConexao,
    CabecalhoTela,
    ClienteDoPedido,
    CobrancaNaEntrega,
    EntregadorDoPedido,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    ItensDoPedido,
    PagamentoDoPedido,
    RegistroDoPedido,
    SituacaoDoPedido,
  ],
  providers: [AcaoEmCurso, AcoesDoPedido, Desistencia, NotaDoPedido, PassosDaEquipe, PedidoAberto],
  templateUrl: './detail-pedido.page.html',
  styleUrl: './detail-pedido.page.scss',
})
export class DetailPedidoPage implements OnInit {
  /**
   * Without it there is nothing to show, and the screen closes as soon as it has been entered.
   */
  readonly id = input<string>();
  /** Shown until the order itself has been read. */
  readonly pedido = input<Pedido>();
  /** The slot that it is booked for. */
  readonly agendamento = input<Agendamento>();
  /** Leaves out status, customer, deliverer and number of persons. */
  readonly ocultaDetalhes = input(false);
  /** Leaves out how the order is getting on. */
  readonly ocultaAcompanhamento = input(false);
  /** What the counter editor leaves out when the staff changes the order. */
  readonly ocultaTipoEdicao = input(false);
  readonly ocultaMesaEdicao = input(false);

  private readonly acoes = inject(AcoesDoPedido);
  protected readonly ocupado = inject(AcaoEmCurso).ocupado;
  protected readonly aberto = inject(PedidoAberto);
  /** A screen can close only once it stands. */
  private readonly entrou = signal(false);

  /** The staff's menu, and the timeline: one of them at a time. */
  protected readonly popover = signal(false);
  protected readonly popoverAcompanhar = signal(false);

  /**
   * An order without a number, or one not yet read, is called 'Pedido Pendente'.
   */
  protected readonly titulo = computed(() => {
    const numero = this.aberto.pedido()?.numero;
    return numero ? `Pedido n. ${numero}` : 'Pedido Pendente';
  });

  /**
   * Computed on first reading only, so the order need not be there when the page is created; the
   * template may read it only afterwards.
   */
  protected readonly mesa = computed(() => rotuloDaMesa(this.aberto.pedido()!));

  /**
   * Everything that the rules on possible actions need, in one object. It stays undefined until
   * both order and user are known, so that no buttons appear for the wrong person.
   */
  private readonly situacao = computed(() => {
    const pedido = this.aberto.pedido();
    // Only undefined means not yet known; null gets past this check.
    if (!pedido || this.aberto.usuario() === undefined) return undefined;
    return {
      pedido,
      pessoa: this.aberto.pessoa(),
      equipe: this.aberto.equipe(),
      local: this.aberto.local() ?? undefined,
      avaliado: this.aberto.avaliado(),
    };
  });
  /**
   * True from the moment the rules below have a situation to work on.
   */
  protected readonly pronto = computed(() => Boolean(this.situacao()));
  /**
   * Undefined until the situation stands. The second reading returns the same cached object, which
   * is why the ! holds.
   */
  protected readonly cabecalho = computed(() => this.situacao() && cabecalhoDoPedido(this.situacao()!));
  protected readonly menu = computed(() => this.situacao() && menuDoPedido(this.situacao()!));
  /**
   * An empty list instead of undefined, because exibeDica asks for its length.
   */
  protected readonly rodape = computed(() => (this.situacao() ? rodapeDoPedido(this.situacao()!) : []));
  /** A delivery that somebody else has to decide about has no other options. */
  protected readonly exibeDica = computed(() => {
    // Shown when the order is there, the footer offers nothing, and neither neighbourhood nor
    // distance is waiting for a decision.
    const pedido = this.aberto.pedido();
    return Boolean(pedido) && !this.rodape().length && !isSemBairro(pedido!) && !isDistanciaMaior(pedido!);
  });
  /**
   * These three turn a missing situation into false, so nothing is offered too early.
   */
  protected readonly exibeImprimir = computed(() => Boolean(this.situacao()) && podeImprimir(this.situacao()!));
  protected readonly repete = computed(() => Boolean(this.situacao()) && repeteEmAberto(this.situacao()!));
  protected readonly exibeCancelar = computed(() => Boolean(this.situacao()) && exibeCancelar(this.situacao()!));

  /**
   * A booked slot or a forecast is reason enough to show it; otherwise the order itself decides
   * through exibeStatus.
   */
  protected readonly exibeAcompanhamento = computed(() => {
    const pedido = this.aberto.pedido()!;
    return !this.ocultaAcompanhamento() && (Boolean(this.agendamento() || pedido.previsao) || exibeStatus(pedido));
  });
  /**
   * A delivery always has the block. Other orders show it to the staff if there is a customer, and
   * to everybody if the customer has given a cpfCnpj.
   */
  protected readonly exibeCliente = computed(() => {
    const { cliente, tipo } = this.aberto.pedido()!;
    return tipo === TipoPedido.entregar || Boolean(cliente && this.aberto.equipe()) || Boolean(cliente?.cpfCnpj);
  });
  protected readonly pessoas = computed(() => pessoas(this.aberto.pedido()!.qntPessoas));

  constructor() {
    // Runs again whenever a signal it has read changes. Until the screen has been entered it reads
    // only entrou, so an early loss of the order is acted upon as soon as the entering is done.
    effect(() => {
      if (this.entrou() && (!this.id() || this.aberto.sumiu())) void this.aberto.fechar();
    });
  }

  /**
   * Inputs have no values yet in the constructor, so they are passed on here. The order handed
   * over with the navigation bridges the time until the stored one arrives.
   */
  ngOnInit(): void {
    this.acoes.ocultarNaEdicao = { ocultaTipo: this.ocultaTipoEdicao(), ocultaMesa: this.ocultaMesaEdicao() };
    const id = this.id();
    if (id) this.aberto.abrir(id, this.pedido());
  }

  /**
   * Ionic calls this when the transition to the screen has finished.
   */
  ionViewDidEnter(): void {
    this.entrou.set(true);
  }

  protected fazer(acao: Acao): void {
    // What comes next in the menu must not lie under a finger that is still there.
    this.popover.set(false);
    this.acoes.fazer(acao);
  }

  /**
   * Opening the menu also closes the timeline, which keeps the two from lying over each other.
   */
  protected alternarMenu(toque: Event): void {
    // Any other tap on the header closes it.
    toque.stopPropagation();
    this.popover.update((aberto) => !aberto);
    this.popoverAcompanhar.set(false);
  }
}
