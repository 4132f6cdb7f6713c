/*
 * Shows customers by how much they buy, with one chosen filter deciding which of three reads runs.
 * The choices live in signals; every change goes through consultar, which drops the old results
 * and starts the read that fits, if enough has been chosen. The ranking needs a period and may
 * take a time window, a single customer needs a period and a person, and the list of those without
 * orders needs neither. Where only the person is missing, a modal asks for one and consultar runs
 * again.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { Usuario } from '../../accounts/usuario';
import { Leitura } from '../../core/data/leitura';
import { dinheiro } from '../../core/dinheiro';
import { EscolhaJanela } from '../../core/forms/escolha-janela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { Paginas } from '../../core/lists/paginas';
import { porNome } from '../../core/por-nome';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataHora } from '../../core/time/data-hora';
import type { Janela } from '../../core/time/janela';
import { limitesDe, TODOS_OS_PERIODOS, type Periodo } from '../../core/time/periodos';
import { chaveDo } from '../../customers/chave-do-cliente';
import { ClienteService } from '../../customers/cliente.service';
import type { Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { RelatorioFinanceiroService } from '../relatorio-financeiro.service';
import { incluirCompra, novasCompras } from '../compras-do-cliente';

/**
 * The keys are the values of the choice and the type Filtro is derived from them, so renaming one
 * means changing the comparisons below as well.
 */
const FILTROS = {
  escolher: 'Por Cliente',
  maisCompram: 'Os que mais compraram (até 50 clientes)',
  menosCompram: 'Os que menos compraram (até 50 clientes)',
  semPedidos: 'Os que nunca compraram (sem pedidos)',
};
type Filtro = keyof typeof FILTROS;
/** One day says little about who comes back. */
const PERIODOS_DA_ORDEM = TODOS_OS_PERIODOS.filter((periodo) => periodo !== 'hoje' && periodo !== 'ontem');

const FALHA = {
  titulo: 'Ocorreu um erro inesperado',
  texto: 'Erro ao gerar relatório. Tente novamente ou solicite suporte!',
};

/** Who buys how much: one customer, the best or the rarest ones, and those who never did. */
@Component({
  selector: 'page-filtro-cliente',
  imports: [
    CabecalhoTela,
    EscolhaJanela,
    EscolhaPeriodo,
    IonButton,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    MaisLinhas,
    NgTemplateOutlet,
  ],
  templateUrl: './filtro-cliente.page.html',
  styleUrl: '../relatorio.scss',
})
export class FiltroClientePage {
  private readonly pedidoService = inject(PedidoService);
  private readonly clienteService = inject(ClienteService);
  private readonly relatorioFinanceiroService = inject(RelatorioFinanceiroService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly filtros = Object.entries(FILTROS).map(([valor, nome]) => ({ valor, nome }));
  /**
   * A ranking is preset but no period is, so nothing is read until the user picks one.
   */
  protected readonly filtroCliente = signal<Filtro>('maisCompram');
  /**
   * Decides three things together: which periods are offered, whether a time window is kept, and
   * which read consultar starts.
   */
  protected readonly emOrdem = computed(() => ['maisCompram', 'menosCompram'].includes(this.filtroCliente()));
  protected readonly periodos = computed(() => (this.emOrdem() ? PERIODOS_DA_ORDEM : TODOS_OS_PERIODOS));
  protected readonly periodo = signal<Periodo | undefined>(undefined);
  protected readonly janela = signal<Janela | undefined>(undefined);
  protected readonly cliente = signal<Usuario | undefined>(undefined);

  private readonly ordem = new Leitura(
    ({ periodo, menos, janela }: { periodo: Periodo; menos: boolean; janela: Janela | undefined }) =>
      this.relatorioFinanceiroService.clientes(periodo, menos, janela),
    FALHA,
  );
  protected readonly doCliente = new Leitura(
    ({ cliente, periodo }: { cliente: Usuario; periodo: Periodo }) => this.lerCompras(cliente, periodo),
    FALHA,
  );
  /**
   * Must stay above clientesSemPedido, which takes its data signal while the fields are being set
   * up.
   */
  private readonly semPedidos = new Leitura(() => this.lerSemPedidos(), FALHA);
  protected readonly loading = computed(() => {
    return this.ordem.carregando() || this.doCliente.carregando() || this.semPedidos.carregando();
  });

  /**
   * Without a period the ranking is withheld, whatever was read last.
   */
  protected readonly clientesFiltro = computed(() => (this.periodo() ? this.ordem.dados() : undefined));
  protected readonly clientesSemPedido = new Paginas(this.semPedidos.dados);
  /**
   * Undefined as long as there is no list, which keeps "not read" apart from a count of 0.
   */
  protected readonly qntSemPedido = computed(() => this.semPedidos.dados()?.length);

  protected readonly chave = chaveDo;
  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;

  protected executarFiltro(filtro: Filtro): void {
    // Set first, because emOrdem is derived from it and the next steps depend on the new filter.
    this.filtroCliente.set(filtro);
    // Its fields are only there for those in order.
    if (!this.emOrdem()) this.janela.set(undefined);
    // Having never ordered is not bound to a period, so none may linger from the filter before.
    if (filtro === 'semPedidos') this.periodo.set(undefined);
    // Forgotten on each change of filter, so that perguntarQuem asks anew.
    this.cliente.set(undefined);
    this.consultar();
    this.perguntarQuem();
  }

  protected mudarPeriodo(periodo: Periodo | undefined): void {
    this.periodo.set(periodo);
    // Comes before the question: with a customer already chosen this reads at once and no modal
    // opens. Otherwise it only clears the page, and the read follows the choice.
    this.consultar();
    this.perguntarQuem();
  }

  protected mudarJanela(janela: Janela | undefined): void {
    this.janela.set(janela);
    this.consultar();
  }

  protected async escolherCliente(): Promise<void> {
    const escolha = await this.navegacao.abrirModal<'ClientesPage', { c: Usuario }>('ClientesPage', { filtro: true });
    // Closing the modal without a choice leaves the customer and the results as they were.
    if (!escolha) return;
    this.cliente.set(escolha.c);
    this.consultar();
  }

  /** Whoever looks at one customer says next who that is. */
  private perguntarQuem(): void {
    // Without a period the question waits, and mudarPeriodo asks it later. The modal is not
    // awaited, so the caller goes on at once.
    if (this.periodo() && this.filtroCliente() === 'escolher' && !this.cliente()) void this.escolherCliente();
  }

  private consultar(): void {
    // Nobody takes what was found before for what is chosen now.
    for (const leitura of [this.ordem, this.doCliente, this.semPedidos]) leitura.esquecer();
    const periodo = this.periodo();
    const cliente = this.cliente();
    // Stands before the check of the period, since this filter has none and would otherwise never
    // be read.
    if (this.filtroCliente() === 'semPedidos') void this.semPedidos.ler();
    if (!periodo) return;
    if (this.emOrdem()) {
      // Both rankings share one read; only "menos" tells the rarest from the best.
      void this.ordem.ler({ periodo, menos: this.filtroCliente() === 'menosCompram', janela: this.janela() });
    } else if (cliente) void this.doCliente.ler({ cliente, periodo });
  }

  private async lerCompras(cliente: Usuario, periodo: Periodo) {
    // The period becomes a start and an end here, at the time of reading, and both go to the
    // query.
    const { inicio, termino } = limitesDe(periodo);
    const { docs } = await this.pedidoService.buscarEntreDataPorClienteRelatorio(cliente, inicio, termino);
    const compras = novasCompras(chaveDo(cliente));
    // Each order is added to the same running record, so one pass over the documents is enough.
    for (const documento of docs) incluirCompra(compras, documento.data() as Pedido);
    // The name in the customer's own record goes first; the one gathered from the orders only
    // fills in when that is missing.
    return { ...compras, nome: cliente.nome || compras.nome };
  }

  private async lerSemPedidos(): Promise<Usuario[]> {
    const { docs } = await this.clienteService.listarClientesSemPedido();
    const clientes = docs.map((documento) => documento.data() as Usuario);
    // Sorts in place, which touches only the array that map has just made.
    return clientes.sort(porNome);
  }
}
