import { Injectable } from '@angular/core';
import { doc, getDocFromServer, type DocumentReference, type DocumentSnapshot } from 'firebase/firestore';
import { firstValueFrom, map, race, switchMap, timer, type Observable } from 'rxjs';
import { IMPRESSAO_INICIAL, type ImpressoraConfig } from '../core/business-document/impressora-config';
import { LocalService } from '../core/business-document/local.service';
import { listaConfirmada } from '../core/data/ao-vivo';
import { colecaoDe } from '../core/data/colecao';
import { ateConseguir, insistir } from '../core/data/insistir';
import { MsgService } from '../core/messages/msg.service';
import { relatar } from '../core/reporting/crash-reporters';
import { TipoPedido, type Pedido } from '../orders/record/pedido';
import { FilaDeImpressao, type Ticket } from './fila-de-impressao';
import { StatusImpressao, type Impressora, type NovaImpressao, type TipoImpressao } from './impressao';
import { guardarImpressoras, impressorasDoAparelho, impressorasPara, ListaDoAparelho } from './impressoras-do-aparelho';
import { guardarProntos, lerProntos } from './tickets-prontos';

/** Longer than it takes to find out that the print program is off. */
const ESPERA_PELO_TICKET_MS = 60_000;

/** Printing on paper, on the printers that were chosen on this device. */
@Injectable({ providedIn: 'root' })
export class PrintService {
  private readonly impressoras = colecaoDe<Impressora>(this.localService, 'impressoras');

  /** The last tickets of each order, and everything else that did not come out. */
  private tickets: Ticket[] = [];
  /** Orders of which somebody waits to hear whether they came out, and who then prints them again himself. */
  private readonly aguardados = new Set<string>();

  constructor(
    private readonly localService: LocalService,
    private readonly fila: FilaDeImpressao,
    private readonly msgService: MsgService,
  ) {}

  get impressoraConfig(): ImpressoraConfig | null {
    return this.localService.local?.impressora ?? null;
  }

  /** A new business that has not set up its printing misses no printer. */
  get foiConfigurada(): boolean {
    return this.impressoraConfig !== IMPRESSAO_INICIAL;
  }

  /** Size of the letters on a ticket. */
  get tamanhoFonte(): number {
    const daEmpresa = this.impressoraConfig;
    return Number(daEmpresa ? daEmpresa.tamanhoFonte : localStorage.getItem('tamanhoFonte')) || 1;
  }

  isAtivo(): boolean {
    return Boolean(this.impressoraConfig?.on);
  }

  get impressorasGeral(): string[] {
    return impressorasDoAparelho(ListaDoAparelho.geral);
  }

  get impressorasPedidos(): string[] {
    return impressorasDoAparelho(ListaDoAparelho.pedidos);
  }

  get impressorasNotasFiscais(): string[] {
    return impressorasDoAparelho(ListaDoAparelho.notasFiscais);
  }

  readonly impressoraPorId = this.impressoras.buscarPorId;

  getDocImpressoraPorIdUmaVez(id: string): Promise<DocumentSnapshot> {
    return getDocFromServer(doc(this.localService.colecao('impressoras'), id));
  }

  /** Asks the print program to start again. Answers false where it is out of reach. */
  reiniciarPrograma(): Promise<boolean> {
    return this.fila.reiniciarPrograma();
  }

  /** Finds out why a ticket does not get on. */
  verificarErro({ id }: Pick<DocumentReference, 'id'>): void {
    this.fila.vigiar(id).catch(relatar);
  }

  /** Every printer of the business, live, as the database knows them: one that is not there was removed. */
  listarImpressoras(): Observable<Impressora[]> {
    return this.localService.id$.pipe(
      switchMap(() => listaConfirmada<Impressora>(this.localService.colecao('impressoras'))),
    );
  }

  /** The printers that this device prints on. */
  salvarImpressorasEscolhidas(impressoras: Pick<Impressora, 'id'>[]): void {
    this.guardar(ListaDoAparelho.geral, impressoras);
  }

  /** Where orders are printed, if fiscal receipts have printers of their own. */
  salvarImpressorasPedidos(impressoras: Pick<Impressora, 'id'>[]): void {
    this.guardar(ListaDoAparelho.pedidos, impressoras);
  }

  salvarImpressorasNotasFiscais(impressoras: Pick<Impressora, 'id'>[]): void {
    this.guardar(ListaDoAparelho.notasFiscais, impressoras);
  }

  /** While somebody follows this, the device forgets the printers that were removed, and tells that it did. */
  atualizarEscolhidas(): Observable<void> {
    return this.listarImpressoras().pipe(
      insistir(),
      map((impressoras) => {
        const { localService } = this;
        // The lists may still be those of the business that was open before.
        localService.recuperarImpressoras(localService.id);
        localService.recuperarImpressorasPedidos(localService.id);
        localService.recuperarImpressorasNotasFiscais(localService.id);
        if (!this.esquecer((id) => !impressoras.some((impressora) => impressora.id === id))) return;
        const texto = 'Uma impressora deste aparelho foi excluída. Confira onde ele imprime.';
        this.msgService.exibirAlert('Impressora indisponível', texto);
      }),
    );
  }

  async salvarSimplesImpressoraBd({ id, simples }: Pick<Impressora, 'id' | 'simples'>): Promise<void> {
    await this.impressoras.atualizar({ id, simples: Boolean(simples) });
  }

  /** Removes a printer for every device of the business. Answers false when somebody else has done so. */
  async remover(impressora: Pick<Impressora, 'id'> | string): Promise<boolean> {
    const id = typeof impressora === 'string' ? impressora : impressora.id;
    const existe = await this.impressoras.buscarPorIdUmaVez(id);
    this.esquecer((escolhida) => escolhida === id);
    if (existe) await this.impressoras.excluir(id);
    return Boolean(existe);
  }

  /**
   * One ticket on each printer, of an order or of a fiscal receipt. `configurar` opens the printing settings, in case
   * there is no printer.
   */
  async imprimir(
    pedido: string | null,
    configurar?: () => void,
    completo = true,
    tipo?: TipoImpressao,
    notaFiscal: string | null = null,
  ): Promise<void> {
    if (!this.isAtivo()) {
      this.msgService.exibirToast('Serviço de impressão desativado.');
      return;
    }
    try {
      await this.prepararImpressao(pedido, false, configurar, completo, tipo, notaFiscal);
    } catch (erro) {
      relatar(erro);
      this.msgService.exibirToast('Falha na impressão.');
    }
  }

  /**
   * The tickets of an order that was just confirmed, if the business wants them by themselves. The order is stored by
   * then, so the kitchen has to hear of it: without a connection, as soon as that is back.
   */
  async imprimirAutomatico({ id, tipo }: Pedido, configurar?: () => void, completo = false): Promise<void> {
    if (!this.impressoraConfig?.imprimeAuto) return;
    if (!this.isAtivo()) {
      this.msgService.exibirToast('Serviço de impressão desativado.');
      return;
    }
    const tomados = await ateConseguir(() => this.fila.retomarEsquecidas(id!, impressorasPara()));
    // At a table one orders again and again, and what was taken before lacks the new dishes.
    const prontos = [...this.assumir(id!), ...(tipo === TipoPedido.consumir ? [] : tomados)];
    await ateConseguir(() => this.prepararImpressao(id!, true, configurar, completo, undefined, null, prontos));
  }

  /** The whole order, if the business wants tickets by themselves. */
  async imprimirSeAtivo(pedido: Pedido | string): Promise<void> {
    const id = typeof pedido === 'string' ? pedido : pedido.id!;
    if (this.impressoraConfig?.imprimeAuto) await this.imprimir(id);
  }

  /** The tickets of one printer, but for the first `prontos`. What somebody asks for himself comes out once. */
  imprimirPedidoNota(
    { id: impressora }: Pick<Impressora, 'id'>,
    pedido: string | null,
    automatico: boolean,
    completo = false,
    tipo?: TipoImpressao,
    notaFiscal: string | null = null,
    prontos = 0,
  ): void {
    const fonte = this.tamanhoFonte / 10;
    const nova: NovaImpressao = { impressora, fonte, pedido, notaFiscal, completo, ...(tipo && { tipo }) };
    const copias = automatico ? Math.max(Number(this.impressoraConfig?.qntImpressoes) || 1, 1) : 1;
    for (let copia = prontos; copia < copias; copia++) this.salvarVerificar(nova);
  }

  /** The cash register's closing or summary. It is printed even while the printing of orders is switched off. */
  imprimirCaixa(impressora: string, tipo: TipoImpressao, caixaId?: string): void {
    this.salvarVerificar({ impressora, fonte: this.tamanhoFonte / 10, tipo, ...(caixaId && { caixaId }) });
  }

  /** Tries the printers out, with a size of letters that may not be stored yet. */
  async imprimirTeste(impressoras: Pick<Impressora, 'id'>[], tamanhoFonte: number, copias = 1): Promise<void> {
    if (!impressoras.length) {
      const texto = 'Selecione alguma impressora para fazer o teste';
      this.msgService.exibirAlert('Impressora(s) inexistente(s)', texto);
    }
    for (const { id } of impressoras) {
      if (!(await this.impressoras.buscarPorIdUmaVez(id))) {
        this.msgService.exibirAlert('Impressora indisponível', 'Verifique a impressora selecionada');
        continue;
      }
      const teste: NovaImpressao = { impressora: id, fonte: tamanhoFonte / 10, teste: true };
      for (let copia = 0; copia < copias; copia++) this.fila.imprimir(teste);
    }
  }

  /**
   * Waits for the order's tickets: true once all are on paper, false when one has failed or nothing came of it. Until
   * then nobody else is asked what to do about them.
   */
  async verificarPedidoImpresso(pedido: string): Promise<boolean> {
    const tickets = this.doPedido(pedido);
    if (!this.isAtivo() || !tickets.length) return false;
    this.aguardados.add(pedido);
    for (const { fim } of tickets) void fim.then(() => this.lembrar(pedido));
    try {
      const sairam = Promise.all(tickets.map(({ fim }) => fim)).then((fins) => fins.every(Boolean));
      const todos = await firstValueFrom(race(sairam, timer(ESPERA_PELO_TICKET_MS).pipe(map(() => false))));
      if (todos) guardarProntos(pedido, []);
      return todos;
    } finally {
      this.aguardados.delete(pedido);
    }
  }

  /** Whether this device has printed the order, or has tried to. */
  temTickets(pedido: string): boolean {
    return this.doPedido(pedido).length > 0;
  }

  /** Prints again what has failed of an order, and only that. Answers false when it has no tickets at all. */
  repetirPedido(pedido: string): boolean {
    this.repetir(this.doPedido(pedido));
    return this.temTickets(pedido);
  }

  /** Finds the printers of this device for it, or says what is missing. What is among `prontos` comes out no more. */
  async prepararImpressao(
    pedido: string | null,
    automatico: boolean,
    configurar?: () => void,
    completo = false,
    tipo?: TipoImpressao,
    notaFiscal: string | null = null,
    prontos: Ticket[] = [],
  ): Promise<void> {
    const existentes = await this.impressoras.listarUmaVez();
    if (!existentes.length) {
      if (automatico && !this.foiConfigurada) return;
      const texto = 'Para imprimir os pedidos, é necessário configurar a impressora. Deseja configurar agora?';
      await this.oferecerConfiguracao('Impressora inexistente', texto, 'Sim, configurar agora', configurar);
      return;
    }
    const escolhidas = impressorasPara(tipo).filter((id) => existentes.some((impressora) => impressora.id === id));
    if (!escolhidas.length) {
      const texto = 'Configure a impressora no seu Computador ou Notebook.';
      await this.oferecerConfiguracao('Impressora indisponível', texto, 'Configurar agora', configurar);
      return;
    }
    this.tickets = this.tickets.filter(({ nova }) => !pedido || nova.pedido !== pedido);
    for (const id of escolhidas) {
      const dela = prontos.filter(({ nova }) => nova.impressora === id);
      this.tickets.push(...dela);
      this.imprimirPedidoNota({ id }, pedido, automatico, completo, tipo, notaFiscal, dela.length);
    }
  }

  /**
   * What this device has on paper, or on its way there, of an order that it could not confirm yet. From now on the
   * caller looks after it.
   */
  private assumir(pedido: string): Ticket[] {
    const emCurso = this.aguardados.delete(pedido) && this.doPedido(pedido).filter(({ saiu }) => saiu !== false);
    const prontos = emCurso || lerProntos(pedido).map((impressora) => this.ticketPronto(impressora, pedido));
    guardarProntos(pedido, []);
    return prontos;
  }

  private ticketPronto(impressora: string, pedido: string): Ticket {
    const nova = { impressora, pedido, fonte: this.tamanhoFonte / 10 };
    return { nova, status: StatusImpressao.impressa, saiu: true, fim: Promise.resolve(true) };
  }

  private lembrar(pedido: string): void {
    if (!this.aguardados.has(pedido)) return;
    const prontos = this.doPedido(pedido).filter(({ saiu }) => saiu);
    guardarProntos(
      pedido,
      prontos.map(({ nova }) => nova.impressora),
    );
  }

  private async oferecerConfiguracao(
    titulo: string,
    texto: string,
    sim: string,
    configurar?: () => void,
  ): Promise<void> {
    if (await this.msgService.perguntar(titulo, texto, { nao: 'Voltar', sim })) configurar?.();
  }

  /** Writes a ticket, and looks after it until it is on paper. */
  salvarVerificar(nova: NovaImpressao): void {
    const ticket = this.fila.imprimir(nova);
    this.tickets.push(ticket);
    void ticket.fim.then((saiu) => {
      const falhou = !saiu && ticket.status === StatusImpressao.falhou;
      if (falhou && !this.aguardados.has(nova.pedido ?? '')) void this.oferecerRepeticao();
    });
  }

  /** A short notice is easily missed, and then the kitchen never hears of the order. One question for all that failed. */
  private async oferecerRepeticao(): Promise<void> {
    const texto = 'Um ou mais tickets não foram impressos. Verifique a impressora.';
    const opcoes = { nao: 'Fechar', sim: 'Imprimir novamente', fixa: true };
    const repetir = await this.msgService.perguntar('Falha na impressão', texto, opcoes);
    const falhas = this.tickets.filter(({ nova, saiu }) => saiu === false && !this.aguardados.has(nova.pedido ?? ''));
    if (repetir) this.repetir(falhas);
    else this.tickets = this.tickets.filter((ticket) => !falhas.includes(ticket));
  }

  private repetir(tickets: Ticket[]): void {
    const falhas = tickets.filter(({ saiu }) => saiu === false);
    this.tickets = this.tickets.filter((ticket) => !falhas.includes(ticket));
    for (const { nova } of falhas) this.salvarVerificar(nova);
  }

  private doPedido(pedido: string): Ticket[] {
    return this.tickets.filter(({ nova }) => nova.pedido === pedido);
  }

  /** Answers whether this device had chosen any of them. */
  private esquecer(removida: (id: string) => boolean): boolean {
    const listas = Object.values(ListaDoAparelho).filter((lista) => impressorasDoAparelho(lista).some(removida));
    for (const lista of listas) {
      const restantes = impressorasDoAparelho(lista).filter((id) => !removida(id));
      this.guardar(
        lista,
        restantes.map((id) => ({ id })),
      );
    }
    return listas.length > 0;
  }

  /** The device keeps one choice for each business that it serves. */
  private guardar(lista: ListaDoAparelho, impressoras: Pick<Impressora, 'id'>[]): void {
    const ids = impressoras.map(({ id }) => id);
    guardarImpressoras(ids, lista);
    const { localService } = this;
    const copiar = {
      [ListaDoAparelho.geral]: localService.salvarImpressoras,
      [ListaDoAparelho.pedidos]: localService.salvarImpressorasPedidos,
      [ListaDoAparelho.notasFiscais]: localService.salvarImpressorasNotasFiscais,
    };
    copiar[lista](localService.id);
  }
}
