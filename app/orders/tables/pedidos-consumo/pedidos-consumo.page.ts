/*
 * Joins the tables in use with the orders of the current shift into one list of places, and offers
 * the actions on each of them. Tables, orders and user arrive as signals, so the list and the
 * permissions are worked out again when one of them changes. An effect hands each later list to
 * the alarm. Actions that open a window share one flag, `abrindo`, through `umaVez`, so one of
 * them at a time is under way. Deleting goes its own way, through a question and the
 * administrator's password service.
 */
import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline, checkmarkOutline, eyeOutline, printOutline, trashOutline } from 'ionicons/icons';
import { temAcessoPedido } from '../../../accounts/acesso';
import { AuthService } from '../../../accounts/auth.service';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { PermissaoPedido, TipoUsuario } from '../../../accounts/usuario';
import { insistir } from '../../../core/data/insistir';
import { dinheiro } from '../../../core/dinheiro';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { quandoHouverTempo } from '../../../core/quando-houver-tempo';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { recebePedidos } from '../../../hours/horario';
import { PrintService } from '../../../printing/print.service';
import type { PedidoEditado } from '../../counter/edit-pedido/edit-pedido.page';
import { acoesAoExcluir, avisoAoExcluir } from '../../record/acoes-ao-excluir';
import { StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';
import { seguirTurno } from '../../seguir-turno';
import { ConsumoService } from '../consumo.service';
import type { Mesa } from '../mesa';
import { MesaService } from '../mesa.service';
import { AlarmeDasMesas } from './alarme-das-mesas';
import { mesasComPedidos, type LugarNoSalao } from './mesas-com-pedidos';

addIcons({ addOutline, checkmarkOutline, eyeOutline, printOutline, trashOutline });

/** The dining room: every table with its open order. It stands inside the orders dashboard. */
@Component({
  selector: 'page-pedidos-consumo',
  imports: [IonButton, IonContent, IonIcon],
  providers: [AlarmeDasMesas],
  templateUrl: './pedidos-consumo.page.html',
  styleUrl: './pedidos-consumo.page.scss',
})
export class PedidosConsumoPage {
  /** The dashboard's sounds are switched off. */
  readonly mute = input(false);

  private readonly consumoService = inject(ConsumoService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly printService = inject(PrintService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  /**
   * Provided by this component itself, so each page has its own alarm and muting it touches no
   * other.
   */
  private readonly alarme = inject(AlarmeDasMesas);

  /**
   * Angular templates reach only members of the class, so the imported function and the status are
   * put on it.
   */
  protected readonly dinheiro = dinheiro;
  protected readonly querFinalizar = StatusPedido.finalizadoCliente;

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  private readonly doTurno = seguirTurno((inicio) => this.consumoService.buscarPorDia(inicio));
  protected readonly caixaAberto = computed(() => recebePedidos(this.doTurno.turno()));
  /** What was ordered here shows at once. Until the database tells of it, the table would look free. */
  private readonly pedidos = linkedSignal(() => this.doTurno.pedidos());
  /**
   * `toSignal` gives undefined until the first list of tables arrives, and `mesasPedidos` waits
   * for that.
   */
  private readonly mesas = toSignal(inject(MesaService).buscarTodasOn().pipe(insistir()));
  /** Undefined until all is known. */
  protected readonly mesasPedidos = computed(() => {
    const [mesas, pedidos] = [this.mesas(), this.pedidos()];
    // An empty array is truthy, so a business without tables or a shift without orders counts as
    // known. Only a missing list keeps the result undefined.
    return mesas && pedidos && mesasComPedidos(mesas, pedidos, this.doTurno.turno());
  });

  protected readonly podeCadastrar = this.pode(PermissaoPedido.cadastrar);
  protected readonly podeFinalizar = this.pode(PermissaoPedido.finalizar);
  protected readonly podeExcluir = this.pode(PermissaoPedido.excluir);
  /**
   * Hangs on the type of user, not on one of the order permissions above.
   */
  protected readonly podeConfigurar = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);

  private readonly abrindo = signal(false);
  /** What is on the tables when somebody opens the tab is no news. */
  private conhecidas = false;

  constructor() {
    quandoHouverTempo(() => this.navegacao.adiantar('FinalizaPedidoPage'));
    // An effect, because the input can change while the page is open and the alarm holds a plain
    // property, not a signal.
    effect(() => (this.alarme.mudo = this.mute()));
    effect(() => {
      const mesas = this.mesasPedidos();
      if (!mesas) return;
      // `untracked` keeps signals that the alarm may read from becoming reasons to run this effect
      // again. Free tables drop out through the empty array: places with no order, 'd' and 'f'
      // give the list d, f.
      if (this.conhecidas)
        untracked(() => void this.alarme.verificarAlerta(mesas.flatMap(({ pedido }) => pedido ?? [])));
      // Set after the check, so the first complete list passes in silence and the next one reaches
      // the alarm. It is a plain field, so writing it does not start the effect again.
      this.conhecidas = true;
    });
  }

  protected criarPedido({ numero }: Mesa): Promise<void> {
    return this.umaVez(async () => {
      const criado = await this.editar(await this.consumoService.criar(numero));
      // Whoever leaves without saving hands back an order that has no id yet.
      if (!criado?.id || this.pedidos()?.some(({ id }) => id === criado.id)) return;
      // Appended only if the id is not listed yet: a second object with the same id would not
      // count as seated and would appear as an extra place after the tables. The new array matters
      // too, as a signal does not notice a change inside the old one. The next list from `doTurno`
      // replaces this one.
      this.pedidos.update((pedidos = []) => [...pedidos, criado]);
    });
  }

  protected addProdutos(pedido: Pedido): Promise<void> {
    return this.umaVez(() => this.editar(pedido));
  }

  protected abrir(pedido: Pedido): Promise<void> {
    return this.umaVez(() =>
      this.navegacao.abrirModal(
        'DetailPedidoPage',
        {
          id: pedido.id,
          pedido,
          ocultaDetalhes: true,
          ocultaAcompanhamento: true,
          ocultaTipoEdicao: true,
          ocultaMesaEdicao: true,
        },
        { imediato: true },
      ),
    );
  }

  protected finalizar({ id }: Pedido): Promise<void> {
    return this.umaVez(() => this.navegacao.abrirModal('FinalizaPedidoPage', { id }));
  }

  /**
   * Runs outside `umaVez`, so it works while a window is being opened. The print service gets the
   * way to the `ImpressaoPage` screen as a callback and decides whether to call it.
   */
  protected async imprimir({ id }: Pedido): Promise<void> {
    await this.printService.imprimir(id!, () => void this.navegacao.abrir('ImpressaoPage'));
  }

  protected configurarMesas(): Promise<void> {
    return this.umaVez(() => this.navegacao.abrirModal('MesasPage'));
  }

  protected async excluir({ titulo, pedido }: LugarNoSalao): Promise<void> {
    if (!pedido) return;
    // An issued fiscal note ends the matter before any question or password is asked.
    if (pedido.notaFiscal?.emitida) {
      this.msgService.exibirAlert('Não foi possível excluir', 'A NFC-e já foi emitida!');
      return;
    }
    // The preposition follows the title: "da MESA 4" for an order with a table, "de N. 16" or "de"
    // and the customer's name for one without.
    const texto = `Deseja realmente excluir o pedido ${pedido.numero_mesa ? 'da' : 'de'} ${titulo}?`;
    if (!(await this.msgService.perguntar('Cuidado', texto, { subtitulo: avisoAoExcluir(pedido) }))) return;
    // The deletion is handed over as a callback and runs only if the password service calls it.
    // What the deletion involves, from `acoesAoExcluir`, goes along.
    await this.senhaAdmService.comSenhaAdm(acoesAoExcluir(pedido), () =>
      this.acaoService.executar(
        async () => {
          // Awaited before the toast, so a failed deletion never announces success. The list is
          // not touched here; the order goes when `doTurno` delivers one without it.
          await this.consumoService.excluir(pedido);
          this.msgService.exibirToast('O pedido foi excluído com sucesso!');
        },
        'Alerta',
        'Ocorreu um erro inesperado. Tente novamente!',
      ),
    );
  }

  /**
   * Takes no lock itself, because its callers already hold it: inside a second `umaVez` it would
   * return at once and open nothing. Gives undefined when the editor closes without a result.
   */
  private async editar({ id, numero_mesa }: Pedido): Promise<Pedido | undefined> {
    const editado = await this.navegacao.abrirModal<'EditPedidoPage', PedidoEditado>('EditPedidoPage', {
      id,
      ocultaTipo: true,
      ocultaMesa: true,
      abrirProdutos: true,
      tipo: TipoPedido.consumir,
      numeroMesa: numero_mesa!,
      consumo: true,
    });
    return editado?.pedido;
  }

  /** A second tap, before the screen shows, would open it twice. */
  private async umaVez(abrir: () => Promise<unknown>): Promise<void> {
    // A call that comes while another is under way is dropped, not queued, and its promise
    // resolves as if done.
    if (this.abrindo()) return;
    this.abrindo.set(true);
    try {
      await abrir();
    } finally {
      // In `finally`, because a window that fails to open would otherwise block every later action
      // that uses the flag. The error still reaches the caller.
      this.abrindo.set(false);
    }
  }

  /**
   * Returns a signal instead of a plain boolean, as the user may still be unknown when the fields
   * are set up and may change later.
   */
  private pode(permissao: PermissaoPedido) {
    return computed(() => temAcessoPedido(this.usuario(), permissao));
  }
}
