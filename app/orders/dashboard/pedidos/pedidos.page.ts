/*
 * Shows the staff the orders of the current shift and keeps them up to date. Member, business and
 * shift flow as signals into one panel; the result of a filter takes its place while there is one,
 * and the list of the previous dashboard stands in until the panel exists. Search and paging work
 * on whichever list that is. An effect hands each new panel on to be stored, confirmed
 * automatically and, if need be, scrolled back to its top. Catalogue and further screens load only
 * after the first list is there.
 */
import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, linkedSignal, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeOutline, ellipsisVertical, volumeHigh } from 'ionicons/icons';
import { delay, EMPTY, filter, map, switchMap, take } from 'rxjs';
import { operaCaixa, temAcessoPedido } from '../../../accounts/acesso';
import { AuthService } from '../../../accounts/auth.service';
import { PermissaoPedido, TipoUsuario } from '../../../accounts/usuario';
import { CategoriaService } from '../../../catalog/categoria.service';
import { ProdutoService } from '../../../catalog/produto.service';
import { LocalService } from '../../../core/business-document/local.service';
import { insistir } from '../../../core/data/insistir';
import { midia } from '../../../core/device/midia';
import { CampoDeBusca } from '../../../core/forms/campo-de-busca';
import { MaisLinhas } from '../../../core/lists/mais-linhas';
import { Paginas } from '../../../core/lists/paginas';
import { AcaoService } from '../../../core/messages/acao.service';
import { quandoHouverTempo } from '../../../core/quando-houver-tempo';
import { BotaoAlternaMenu } from '../../../core/screens/botao-alterna-menu';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { ControleDoTurno, TEXTOS_DO_TURNO } from '../../../hours/controle-do-turno';
import { recebePedidos } from '../../../hours/horario';
import type { NomeTela } from '../../../telas';
import { AvisoSemConexao } from '../../aviso-sem-conexao';
import { StatusPedido, type Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';
import { seguirTurno } from '../../seguir-turno';
import { pagoDoFiltro, type FiltroPedido } from '../filtro-pedido/filtro-pedido';
import { AcoesDoPainel } from './acoes-do-painel/acoes-do-painel';
import { AlarmeDoPainel } from './alarme-do-painel';
import { AvisoImpressoras } from './aviso-impressoras';
import { CartaoPedido } from './cartao-pedido/cartao-pedido';
import { catalogoDoBalcao } from './catalogo-do-balcao';
import { ConfirmacaoAutomatica } from './confirmacao-automatica';
import { EntradaDoPainel } from './entrada-do-painel/entrada-do-painel';
import { modosDoMembro } from './modos-do-membro';
import { OpcoesDoPainel } from './opcoes-do-painel/opcoes-do-painel';
import { pedidosDoPainel, type Painel } from './pedidos-do-painel';
import { RegistrarPedido } from './registrar-pedido/registrar-pedido';
import { pesquisarPedidos } from './pesquisar-pedidos';
import { PrimeirosPassos } from './primeiros-passos';
import { ResultadoDoFiltro } from './resultado-do-filtro';
import { SomDoPainel } from './som-do-painel';
import { textosDoPainel } from './textos-do-painel';
import { voltarAoInicio } from './voltar-ao-inicio';

// ion-icon finds an icon by its name, so those used in the template have to be registered before
// it is rendered.
addIcons({ closeOutline, ellipsisVertical, volumeHigh });

/** The way to a new order at the counter. */
const TELAS_DO_CADASTRO: NomeTela[] = ['TipoPedidoPage', 'EditPedidoPage', 'EscolhaProdutoPage'];

/** The staff's dashboard: the orders of the shift as they come in, and everything that is done around them. */
@Component({
  selector: 'page-pedidos',
  imports: [
    CampoDeBusca,
    AcoesDoPainel,
    AvisoImpressoras,
    AvisoSemConexao,
    BotaoAlternaMenu,
    CabecalhoTela,
    CartaoPedido,
    EntradaDoPainel,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    MaisLinhas,
    NgComponentOutlet,
    NgTemplateOutlet,
    OpcoesDoPainel,
    PrimeirosPassos,
    RegistrarPedido,
  ],
  providers: [
    AlarmeDoPainel,
    ConfirmacaoAutomatica,
    ControleDoTurno,
    ResultadoDoFiltro,
    SomDoPainel,
    { provide: TEXTOS_DO_TURNO, useValue: textosDoPainel },
  ],
  templateUrl: './pedidos.page.html',
  styleUrl: './pedidos.page.scss',
  host: { '(click)': 'alarme.ativarAudioFecharAlert()' },
})
export class PedidosPage {
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly pedidoService = inject(PedidoService);
  private readonly categoriaService = inject(CategoriaService);
  private readonly produtoService = inject(ProdutoService);
  /**
   * This service, like ResultadoDoFiltro, ControleDoTurno, AlarmeDoPainel and SomDoPainel, is
   * among the providers of the component: each page has its own, which ends with it. PedidoService
   * is not, and so it can carry the orders over to the next page.
   */
  private readonly confirmacao = inject(ConfirmacaoAutomatica);
  private readonly resultado = inject(ResultadoDoFiltro);
  private readonly controle = inject(ControleDoTurno);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * The host listener calls it on every click within the page, which is why it cannot be private.
   */
  protected readonly alarme = inject(AlarmeDoPainel);
  protected readonly som = inject(SomDoPainel);
  /**
   * Undefined until the view has been rendered, so whoever reads it must allow for that.
   */
  private readonly rolagem = viewChild(IonContent);

  /** The header has room for every button. */
  protected readonly largo = midia('(min-width: 768px)');
  /** On a phone, what is seldom needed shows on request, and while no orders come in. */
  protected readonly maisOpcoes = linkedSignal(() => this.controle.isPausado() || this.controle.isCaixaFechado());
  /**
   * Undefined until the service first answers; what is computed from it has to cope with that.
   */
  protected readonly usuario = toSignal(this.authService.usuario$);
  protected readonly local = toSignal(this.localService.local$);
  private readonly doTurno = seguirTurno((inicio) => this.pedidoService.buscarPorDia(inicio));

  /**
   * The kinds of order this member handles here. Tabs, the notice of missing permission and the
   * choice between the two lists all derive from it.
   */
  private readonly modos = computed(() => modosDoMembro(this.usuario(), this.local()));
  private readonly escolheuConsumo = signal(false);
  protected readonly exibeSegmentos = computed(() => this.modos().delivery && this.modos().consumo);
  /**
   * Waits for both member and business, or the notice would flash up while they are still loading.
   */
  protected readonly semPermissao = computed(
    () => Boolean(this.usuario() && this.local()) && !this.modos().delivery && !this.modos().consumo,
  );
  /**
   * The choice counts only where there is one. With `{ delivery: false, consumo: true }` the
   * tables show without anybody choosing them; with both, delivery shows until escolherConsumo is
   * called with true.
   */
  protected readonly consumo = computed(
    () => this.modos().consumo && (!this.modos().delivery || this.escolheuConsumo()),
  );

  /**
   * Undefined means that the orders have not arrived; a shift without orders gives a panel with an
   * empty list. The effects and the fallback to `guardados` rest on that difference.
   */
  private readonly painel = computed(() => {
    const pedidos = this.doTurno.pedidos();
    return pedidos && pedidosDoPainel(pedidos, this.doTurno.turno(), this.usuario(), this.local());
  });

  /** Whoever looks at the tables neither sees nor hears an order that has come in for delivery. */
  protected readonly novoEscondido = computed(
    () => this.consumo() && this.painel()?.pedidos.some(({ status }) => status === StatusPedido.novo),
  );

  /** What was found by the filter, while that is on; the orders of this shift as they are now. */
  private readonly filtrados = computed(() => {
    // While the orders of the shift are missing, the map is empty and each order found stays as
    // the filter returned it. Afterwards the shift's version wins wherever the ids match.
    const atuais = new Map(this.doTurno.pedidos()?.map((pedido) => [pedido.id, pedido]));
    return this.resultado.pedidos()?.map((pedido) => atuais.get(pedido.id) ?? pedido);
  });
  /**
   * Compares with undefined because a filter that found nothing gives an empty list and is still
   * on.
   */
  protected readonly filtrando = computed(() => this.filtrados() !== undefined);
  protected readonly renderizaFiltro = computed(() => temAcessoPedido(this.usuario(), PermissaoPedido.filtrar));

  /** Of the dashboard before, until the orders of now are there. */
  private readonly guardados = this.pedidoService.pedidos.length ? this.pedidoService.pedidos : undefined;

  protected readonly pesquisa = signal('');
  protected readonly pedidos = computed(() => {
    // The order matters: filter, then panel, then the list of before. With `??` an empty result is
    // kept; `||` would do the same, but only undefined is meant to pass on to the next.
    const lista = this.filtrados() ?? this.painel()?.pedidos ?? this.guardados;
    return lista && pesquisarPedidos(lista, this.pesquisa());
  });
  /**
   * Has to come after `pedidos`, since fields are initialised from top to bottom.
   */
  protected readonly paginas = new Paginas(this.pedidos);
  /**
   * Follows recebePedidos, for which a paused shift still receives: there it says "Nenhum pedido",
   * not "Caixa fechado".
   */
  protected readonly semPedidos = computed(() =>
    recebePedidos(this.doTurno.turno()) ? 'Nenhum pedido' : 'Caixa fechado',
  );

  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);
  protected readonly operaCaixa = computed(() => operaCaixa(this.usuario()));

  /** The orders stand on the screen. What only surrounds them, or is opened from there, loads after this. */
  protected readonly listou = toSignal(
    toObservable(this.pedidos).pipe(
      filter(Boolean),
      take(1),
      delay(0),
      map(() => true),
    ),
    { initialValue: false },
  );
  /** The tables have a part of the screen of their own. */
  protected readonly abaConsumo = toSignal(
    toObservable(computed(() => this.listou() || this.consumo())).pipe(
      filter(Boolean),
      take(1),
      switchMap(() => this.navegacao.classeDe('PedidosConsumoPage')),
      insistir(),
    ),
  );
  private readonly podeCadastrar = computed(() => temAcessoPedido(this.usuario(), PermissaoPedido.cadastrar));

  /**
   * effect, toObservable and takeUntilDestroyed need an injection context, so this wiring has to
   * be done while the page is being constructed.
   */
  constructor() {
    effect(() => {
      // Leaves before the permission is read. Once the list is there the effect depends on it too,
      // and runs again if the member gains or loses the right to register orders.
      if (!this.listou()) return;
      const proximas: NomeTela[] = ['DetailPedidoPage', ...(this.podeCadastrar() ? TELAS_DO_CADASTRO : [])];
      for (const tela of proximas) quandoHouverTempo(() => this.navegacao.adiantar(tela));
    });
    effect(() => {
      const painel = this.painel();
      // Without untracked, every signal that `receber` reads before its first await, such as the
      // view child, would become a reason to run this again.
      if (painel) untracked(() => this.receber(painel));
    });
    // The orders found by the filter are watched as well. One that belongs to the shift and to the
    // result is passed twice.
    effect(() =>
      this.alarme.acompanhar([...(this.painel()?.pedidos ?? []), ...(this.filtrados() ?? [])], this.consumo()),
    );
    this.prepararCadastroPedido();
  }

  protected escolherConsumo(consumo: boolean): void {
    this.escolheuConsumo.set(consumo);
  }

  protected async abrirFiltro(): Promise<void> {
    const filtro = await this.navegacao.abrirModal<'FiltroPedidoPage', FiltroPedido>('FiltroPedidoPage');
    // Closing the modal without a filter leaves the result that was on before.
    if (!filtro) return;
    await this.acaoService.executar(async () => {
      const { status, dataInicial, dataFinal } = filtro;
      // Period and payment go into the query; the status is sorted out here afterwards. If the
      // query fails, `mostrar` is not reached and the earlier result stays.
      const encontrados = await this.pedidoService.buscarPorFiltroUmaVez(pagoDoFiltro(filtro), dataInicial, dataFinal);
      const todos = status === StatusPedido.todos;
      this.resultado.mostrar(todos ? encontrados : encontrados.filter((pedido) => pedido.status === status));
    }, 'Falha ao filtrar');
  }

  protected sairFiltro(): void {
    // Undefined, not an empty list: only that turns the filter off and lets the panel through
    // again.
    this.resultado.mostrar(undefined);
  }

  protected async visualizar(pedido: Pedido): Promise<void> {
    // Comes before the modal, so that what happens to the order while it is open already reaches
    // the result. It does nothing while no filter is on.
    this.resultado.acompanhar(pedido.id!);
    await this.navegacao.abrirModal('DetailPedidoPage', { id: pedido.id, pedido }, { imediato: true });
  }

  private receber({ pedidos, total }: Painel): void {
    const cresceu = total > this.pedidoService.pedidos.length;
    // Replaces the list that the next dashboard starts with. The old length has to be read before
    // this.
    this.pedidoService.pedidos = pedidos;
    this.confirmacao.confirmarPedidosAuto(pedidos);
    if (cresceu) void this.abrirEspacoNoTopo();
  }

  /** Whoever has scrolled down long ago is to see what comes in. */
  private async abrirEspacoNoTopo(): Promise<void> {
    const lista = await this.rolagem()?.getScrollElement();
    // The first panel can arrive before there is anything to scroll.
    if (!lista) return;
    const { pagina, pedidaEm } = this.paginas;
    const decisao = voltarAoInicio(pagina(), Date.now() - pedidaEm, lista.scrollTop);
    // Both "volta" and "encurta" go back to one page; only "volta" also moves the scroll position.
    // Page 3, asked for 5 seconds ago and scrolled to 1200, is thus cut short without a jump to
    // the top.
    if (decisao !== 'fica') pagina.set(1);
    if (decisao === 'volta') lista.scrollTop = 0;
  }

  /** Keeps at hand what the counter sells, so that a new order can begin at once. */
  private prepararCadastroPedido(): void {
    // If the permission goes, switchMap drops the running catalogue for EMPTY. takeUntilDestroyed
    // stands last so that it ends everything above it, `insistir` included.
    toObservable(computed(() => this.listou() && this.podeCadastrar()))
      .pipe(
        switchMap((pode) => (pode ? catalogoDoBalcao(this.categoriaService, this.produtoService) : EMPTY)),
        insistir(),
        takeUntilDestroyed(),
      )
      .subscribe((catalogo) => Object.assign(this.pedidoService, catalogo));
  }
}
