import { Component, computed, inject, input, viewChild, type OnDestroy, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { SegmentCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { distinctUntilChanged, filter, switchMap } from 'rxjs';
import type { Usuario } from '../../../accounts/usuario';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { midia } from '../../../core/device/midia';
import { dinheiro } from '../../../core/dinheiro';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { perguntarAoSair } from '../../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { PedidoMudou } from '../../gravar-pedido';
import { juntarEdicoes } from '../../juntar-edicoes';
import { encerrado } from '../../movimentos';
import { nomeDoTipo } from '../../record/nome-do-tipo';
import type { Pedido, TipoPedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';
import { chaveDoCliente } from '../../record/chave-do-cliente';
import { rotuloDaMesa } from '../../tables/rotulo-da-mesa';
import { abrirPedido, iniciarPedido } from './abrir-pedido';
import { ClienteDaEdicao } from './cliente-da-edicao';
import { ContaDaEdicao } from './conta-da-edicao';
import { DadosDaEdicao } from './dados-da-edicao';
import { EnderecoDaEntrega } from './endereco-da-entrega';
import { EstoqueDoPedido } from './estoque-do-pedido';
import { LinhasDaEdicao } from './linhas-da-edicao';
import { PedidoEmEdicao, type Segmento } from './pedido-em-edicao';
import { SalvarPedido } from './salvar-pedido';
import { SecaoCliente } from './secao-cliente/secao-cliente';
import { SecaoDados } from './secao-dados/secao-dados';
import { SecaoEntrega } from './secao-entrega/secao-entrega';
import { SecaoPagamento } from './secao-pagamento/secao-pagamento';
import { SecaoProdutos } from './secao-produtos/secao-produtos';
import { TaxaDaEntrega } from './taxa-da-entrega';

/** What the editor hands back when it was opened as a modal screen. */
export interface PedidoEditado {
  pedido?: Pedido;
}

/** The staff's order editor: a new order at the counter or on the telephone, or changes to one that is there. */
@Component({
  selector: 'page-edit-pedido',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    IonContent,
    IonFooter,
    IonSegment,
    IonSegmentButton,
    SecaoCliente,
    SecaoDados,
    SecaoEntrega,
    SecaoPagamento,
    SecaoProdutos,
  ],
  providers: [
    ClienteDaEdicao,
    ContaDaEdicao,
    DadosDaEdicao,
    EnderecoDaEntrega,
    EstoqueDoPedido,
    LinhasDaEdicao,
    PedidoEmEdicao,
    SalvarPedido,
    TaxaDaEntrega,
  ],
  templateUrl: './edit-pedido.page.html',
  styleUrl: './edit-pedido.page.scss',
  host: { '(keydown.control.enter)': 'finalizar()' },
})
export class EditPedidoPage implements OnInit, OnDestroy {
  /** The order to edit; without it a new one begins. */
  readonly id = input<string>();

  // For a new order.
  readonly tipo = input<TipoPedido>();
  /** Pickup known by a name only, without a registered customer. */
  readonly levarSimples = input<boolean>();
  readonly cliente = input<Usuario>();
  readonly numeroMesa = input<number | string>();

  readonly ocultaTipo = input(false);
  readonly ocultaMesa = input(false);
  /** Opens the product picker at once. */
  readonly abrirProdutos = input(false);
  /** The products are those of the tables, at their prices. */
  readonly consumo = input(false);

  private readonly pedidoService = inject(PedidoService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly clienteDaEdicao = inject(ClienteDaEdicao);
  private readonly conta = inject(ContaDaEdicao);
  private readonly estoque = inject(EstoqueDoPedido);
  private readonly taxa = inject(TaxaDaEntrega);
  private readonly salvar = inject(SalvarPedido);
  protected readonly linhas = inject(LinhasDaEdicao);
  protected readonly edicao = inject(PedidoEmEdicao);

  private readonly sair = this.navegacao.saidaDaTela();
  private readonly dados = viewChild(SecaoDados);
  private readonly secaoCliente = viewChild(SecaoCliente);
  /** What has happened to the order while it was being saved. */
  private recebido?: { pedido: Pedido | undefined };
  /** The order is stored, and the screen on its way out. */
  private salvo = false;

  protected readonly titulo = computed(() => (this.id() ? 'Editar Pedido' : 'Cadastrar Pedido'));
  protected readonly subtitulo = computed(() => {
    const pedido: Partial<Pedido> = this.edicao.pedido() ?? { tipo: this.tipo(), numero_mesa: this.numeroMesa() };
    const { tipo, numero } = pedido;
    const rotulo = rotuloDaMesa(pedido) ?? nomeDoTipo(tipo);
    return numero ? `${rotulo} - N. ${numero}` : rotulo;
  });
  protected readonly total = computed(() => dinheiro(this.edicao.pedido()?.valor_total));
  protected readonly salvando = this.salvar.salvando;
  private readonly janelaLarga = midia('(min-width: 1200px)');
  /** The customer, the payment and the products are shown one at a time. */
  protected readonly emPartes = computed(() => !this.edicao.simples() && !this.janelaLarga());

  constructor() {
    void this.navegacao.adiantar('EscolhaProdutoPage');
    perguntarAoSair(() => !this.salvo && this.edicao.editado());
    toObservable(this.id)
      .pipe(
        filter(Boolean),
        switchMap((id) => this.pedidoService.buscarPorId(id)),
        // That it was confirmed by the server is no change.
        distinctUntilChanged((a, b) => JSON.stringify(a) === JSON.stringify(b)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((pedido) => this.receber(pedido));
  }

  ngOnInit(): void {
    this.edicao.ocultaMesa.set(this.ocultaMesa());
    this.linhas.isConsumo = this.consumo();
    if (!this.id()) this.comecar();
    if (this.abrirProdutos()) void this.linhas.adicionarProduto();
  }

  ionViewDidEnter(): void {
    if (this.id() || this.abrirProdutos()) return;
    if (this.edicao.simples()) void this.dados()?.focarNome();
    else if (!this.emPartes()) this.secaoCliente()?.focarBusca();
  }

  ngOnDestroy(): void {
    void this.salvar.guardarRascunho();
  }

  protected async finalizar(): Promise<void> {
    if (!this.edicao.pedido()) return;
    // An amount counts when its field is left, and the keyboard can save from within it.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    this.salvo = await this.salvar.finalizar();
    if (this.salvo) await this.voltar();
    else if (this.recebido) this.ler(this.recebido.pedido);
    this.recebido = undefined;
  }

  protected readonly voltar = async (): Promise<void> => {
    await this.sair({ pedido: this.edicao.pedido() } satisfies PedidoEditado);
  };

  protected escolherSegmento({ detail }: SegmentCustomEvent): void {
    this.edicao.opcao.set(detail.value as Segmento);
  }

  private comecar(): void {
    const pedido = iniciarPedido(
      { tipo: this.tipo(), levarSimples: this.levarSimples(), numeroMesa: this.numeroMesa() },
      this.localService.config,
    );
    this.mostrar(pedido);
    const cliente = this.cliente();
    if (cliente) void this.clienteDaEdicao.escolherCliente(cliente);
  }

  /** Others work on the order as well. What is being saved at this moment is not replaced. */
  private receber(pedido: Pedido | undefined): void {
    if (this.salvando() || this.salvo) this.recebido = { pedido };
    else this.ler(pedido);
  }

  private ler(guardado: Pedido | undefined): void {
    const leitura = abrirPedido(guardado, this.localService.config);
    if (!this.salvar.mudou) this.avisarMudanca(guardado);
    const pedido = (guardado && this.comEdicoes(leitura)) ?? leitura;
    this.mostrar(pedido, leitura);
    this.taxa.ler(pedido);
    // Whoever is in the middle of something goes on with it.
    if (pedido !== leitura) return;
    const registrado = chaveDoCliente(pedido.cliente);
    this.edicao.vista.set(registrado || pedido.cliente?.nome ? 'resumo' : 'lista');
    if (registrado) void this.clienteDaEdicao.buscarCliente(pedido);
  }

  /** Nothing can be added to a bill that is closed, so nobody should go on with it. */
  private avisarMudanca(guardado: Pedido | undefined): void {
    const lido = this.edicao.leitura();
    if (guardado && lido?.id && encerrado(guardado) && !encerrado(lido)) {
      const { titulo, message } = new PedidoMudou(guardado);
      this.msgService.exibirAlert(titulo!, message);
    } else if (this.edicao.editado()) {
      this.msgService.exibirToast('O pedido foi alterado por outra pessoa. Confira-o.');
    }
  }

  /** What was changed on this screen goes on top of what somebody else has saved. */
  private comEdicoes(guardado: Pedido): Pedido | undefined {
    const [lido, meu] = [this.edicao.leitura(), this.edicao.pedido()];
    return lido?.id && meu && this.edicao.editado() ? juntarEdicoes(lido, meu, guardado) : undefined;
  }

  private mostrar(pedido: Pedido, leitura = pedido): void {
    this.edicao.abrir(pedido, leitura);
    if (this.edicao.simples()) this.edicao.opcao.set('dados');
    void this.estoque.buscarEstoqueDisponivel(pedido.produtos);
    void this.conta.lerCupom(leitura).catch(relatarAoBugsnag);
  }
}
