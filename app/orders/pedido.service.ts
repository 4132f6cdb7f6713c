import { Injectable, signal } from '@angular/core';
import {
  deleteDoc,
  doc,
  documentId,
  getDoc,
  getDocs,
  getDocsFromServer,
  limit,
  orderBy,
  query,
  runTransaction,
  setDoc,
  startAfter,
  Timestamp,
  updateDoc,
  where,
  type CollectionReference,
  type DocumentReference,
  type DocumentSnapshot,
  type QueryConstraint,
  type QuerySnapshot,
  type Transaction,
} from 'firebase/firestore';
import { defer, map, switchMap, type Observable } from 'rxjs';
import type { Categoria } from '../catalog/categoria';
import type { Produto } from '../catalog/produto';
import { ambiente, urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { documentoConfirmado, listaAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { Http } from '../core/data/http';
import { iguais } from '../core/data/mesmo-conteudo';
import { Nuvem } from '../core/data/nuvem';
import { lerUmaVez } from '../core/data/uma-vez';
import { Recusa } from '../core/recusa';
import { EstoqueService } from '../stock/estoque.service';
import { AgendamentoService } from './agendamento.service';
import { mudancasAoFechar, mudancasAoSalvar, PedidoMudou, prepararPedido } from './gravar-pedido';
import { efeitoDe, ehRascunho, exigeCancelarNota, movimentos, permiteMover, type NomeMovimento } from './movimentos';
import { lerPedido } from './record/ler-pedido';
import { StatusPedido, type Pagamento, type Pedido, type VagaDoPedido } from './record/pedido';

/** What the back end answers when asked to repeat an order. */
export interface RespostaClone {
  pedido?: {
    sucesso: boolean;
    pedido: Pedido;
    /** Lines whose product is no longer sold. */
    desativados?: { produto: Produto }[];
  };
}

const ULTIMO = [orderBy('data_hora', 'desc'), limit(1)];

/** Owns the orders of the current business. Whatever it cannot do, it throws. */
@Injectable({ providedIn: 'root' })
export class PedidoService {
  // What the orders dashboard keeps at hand for the counter, and for its own next opening.
  produtos: Produto[] = [];
  categorias: Categoria[] = [];
  pedidos: Pedido[] = [];

  /** The customer's last order, when it can be repeated. */
  readonly ultimoPedido = signal<Pedido | undefined>(undefined);

  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly http: Http,
    private readonly agendamentoService: AgendamentoService,
    private readonly estoqueService: EstoqueService,
  ) {
    // They belong to one business and one person.
    localService.id$.subscribe(() => this.esquecer());
    nuvem.auth.onAuthStateChanged(() => this.esquecer());
  }

  get collection(): CollectionReference {
    return this.localService.colecao('pedidos');
  }

  /** Stores a new order, which gets its `id` here. */
  async cadastrar(pedido: Pedido): Promise<void> {
    pedido.id = doc(this.collection).id;
    await this.salvar(pedido, false);
  }

  /** An id for an order that is to be stored by `registrar`. */
  novoId(): string {
    return doc(this.collection).id;
  }

  /**
   * Stores a new order under the id that it has. When nobody knows whether that worked, it can be done again: the order
   * is there once, with what it holds now, and where the business has taken it meanwhile.
   */
  async registrar(pedido: Pedido): Promise<void> {
    prepararPedido(pedido, () => this.novoId());
    const documento = this.documento(pedido.id!);
    const mudancas = await runTransaction(this.nuvem.firestore, async (transacao) => {
      const guardado = pedidoDe(await transacao.get(documento));
      const mudancas = guardado ? mudancasAoSalvar(guardado, pedido) : pedido;
      const campos = paraDocumento({ ...mudancas, versao: 1 });
      if (guardado) transacao.update(documento, campos);
      else transacao.set(documento, campos);
      return mudancas;
    });
    Object.assign(pedido, mudancas);
    void this.estoqueService.salvarPedido(pedido);
  }

  /**
   * Saves an order that somebody has worked on. With `lido`, the order as it was when the work began, only what was
   * edited is written; without it a paid order stays paid. Fails when the order is gone or has ended meanwhile.
   */
  async atualizar(pedido: Pedido, lido?: Pedido): Promise<void> {
    await this.salvar(pedido, true, lido);
  }

  /**
   * Saves an order that its customer is working on. Fails with `PedidoMudou` when it no longer stands where it stood in
   * `lido`: it was placed on another device, paid for, or taken on by the business.
   */
  async continuar(pedido: Pedido, lido: Pedido): Promise<void> {
    await this.gravar(pedido, lido);
    // The customer no longer wants it for another day.
    if (lido.status === StatusPedido.agendado && pedido.status !== StatusPedido.agendado)
      await this.liberarVaga(pedido);
  }

  async salvar(pedido: Pedido, atualizar: boolean, lido?: Pedido): Promise<void> {
    prepararPedido(pedido, () => doc(this.collection).id);
    if (atualizar) await this.mudar(pedido, (guardado) => mudancasAoSalvar(guardado, pedido, lido));
    else await setDoc(this.documento(pedido.id!), paraDocumento({ ...pedido, versao: 1 }));
    void this.estoqueService.salvarPedido(pedido);
  }

  async associarEntregador({ id, entregador }: Pedido): Promise<void> {
    if (id) await updateDoc(this.documento(id), paraDocumento({ entregador }));
  }

  /** Fails without a connection: deleted by itself, the document would keep whoever waits until there is one. */
  async excluir({ id }: Pedido): Promise<void> {
    await runTransaction(this.nuvem.firestore, async (transacao) => {
      transacao.delete(this.documento(id!));
    });
  }

  // The steps of an order. Each answers whether it was this call that took the order there, and not somebody else's a
  // moment earlier; then printing and telling people has been done already.

  /** What is decided with it, the fee above all, holds for the address that was seen. */
  confirmar(pedido: Pedido, decidir?: (guardado: Pedido) => Partial<Pedido>): Promise<boolean> {
    const { endereco_entrega } = pedido;
    return this.mover(pedido, 'confirmar', (guardado) => {
      if (!iguais(endereco_entrega, guardado.endereco_entrega)) throw new PedidoMudou(guardado);
      return decidir?.(guardado) ?? {};
    });
  }

  produzir(pedido: Pedido): Promise<boolean> {
    return this.mover(pedido, 'produzir');
  }

  entregar(pedido: Pedido): Promise<boolean> {
    return this.mover(pedido, 'entregar');
  }

  retirar(pedido: Pedido): Promise<boolean> {
    return this.mover(pedido, 'retirar');
  }

  /** Stores with it the payment, surcharge and discount of the given order. */
  finalizar(pedido: Pedido): Promise<boolean> {
    for (const forma of pedido.formasPagamento ?? []) forma.id ||= doc(this.collection).id;
    return this.mover(pedido, 'finalizar', (guardado) => mudancasAoFechar(guardado, pedido));
  }

  rejeitar(pedido: Pedido): Promise<boolean> {
    return this.mover(pedido, 'rejeitar');
  }

  /** By the customer when the given order says `cli_cancelou`, else by the business. */
  async cancelar(pedido: Pedido): Promise<boolean> {
    const cancelou = await this.mover(pedido, pedido.cli_cancelou ? 'desistir' : 'cancelar');
    await this.liberarVaga(pedido);
    return cancelou;
  }

  /** Places the order for a slot of a later shift. With `lido` only as it stood there; see `continuar`. */
  async agendar(pedido: Pedido, horario: VagaDoPedido | null | undefined, lido?: Pedido): Promise<void> {
    if (!horario?.inicio || !horario.termino) throw new Error('O horário do agendamento está incompleto.');
    const { inicio, termino } = horario;
    const { docs } = await this.agendamentoService.buscarPorPedido(pedido.id!);
    const [reserva = doc(this.localService.colecao('agendamentos'), pedido.id!), ...sobras] = docs.map(
      ({ ref }) => ref,
    );
    const agendado: Pedido = { ...pedido, status: StatusPedido.agendado, agendado: true, agendamento: horario };
    // An order without its slot would be missing in the staff's list, so both are stored together.
    await this.gravar(agendado, lido, (transacao) => {
      transacao.set(reserva, { inicio, termino, pedidoId: pedido.id });
      for (const sobra of sobras) transacao.delete(sobra);
    });
    Object.assign(pedido, agendado);
  }

  /**
   * Takes the order, as it is stored now, through a step, and writes only what that changes. `outros` says what else is
   * decided with it. Fails with `PedidoMudou` when the order no longer allows the step.
   */
  async mover(
    pedido: Pedido,
    nome: NomeMovimento,
    outros: (guardado: Pedido) => Partial<Pedido> = () => ({}),
  ): Promise<boolean> {
    let moveu = false;
    await this.mudar(pedido, (guardado) => {
      moveu = guardado.status !== movimentos[nome].para;
      if (!moveu) return {};
      if (!permiteMover(guardado, nome)) throw new PedidoMudou(guardado);
      if (exigeCancelarNota(guardado, nome)) throw new Recusa('A NFC-e já foi emitida!');
      return { ...outros(guardado), ...efeitoDe(nome, guardado) };
    });
    if (moveu) void this.estoqueService.salvarPedido(pedido);
    return moveu;
  }

  /** Live; undefined once it is deleted. */
  buscarPorId(id: string): Observable<Pedido | undefined> {
    return documentoConfirmado<Pedido>(this.documento(id)).pipe(map((guardado) => guardado && lerPedido(guardado)));
  }

  async buscarPorIdUmaVez(id: string): Promise<Pedido | undefined> {
    return pedidoDe(await getDoc(this.documento(id)));
  }

  buscarPorIdAsync(id: string): Promise<Pedido | undefined> {
    return this.buscarPorIdUmaVez(id);
  }

  /** With its reference, for callers who change a single member. */
  buscarPorIdPromise(id: string): Promise<DocumentSnapshot> {
    return getDoc(this.documento(id));
  }

  /** As it is stored at this moment, whatever this device has heard of it. Fails without a connection. */
  buscarAgora(id: string): Promise<Pedido | undefined> {
    return runTransaction(this.nuvem.firestore, async (transacao) => {
      return pedidoDe(await transacao.get(this.documento(id)));
    });
  }

  /** The same, without waiting for those who write in it, such as its tickets. Only the staff may search among the orders. */
  async procurarAgora(id: string): Promise<Pedido | undefined> {
    const { docs } = await this.lerTodos(where(documentId(), '==', id));
    return docs[0] && pedidoDe(docs[0]);
  }

  /** The orders of the shift that began at that moment, the newest first, live. They are not to be changed in place. */
  buscarPorDia(inicio: Timestamp): Observable<readonly Readonly<Pedido>[]> {
    const doTurno = [where('data_hora', '==', inicio), orderBy('data_insercao', 'desc')];
    return this.localService.id$.pipe(
      switchMap(() => listaAoVivo(query(this.collection, ...doTurno), (documento) => pedidoDe(documento)!)),
    );
  }

  /** A live list may begin with the few orders that this device happens to know. */
  async buscarPorFiltroUmaVez(pago: boolean | null, inicio?: Date, fim?: Date): Promise<Pedido[]> {
    const encontrados = await lerUmaVez<Pedido>(query(this.collection, ...condicoesDoFiltro(pago, inicio, fim)));
    return encontrados.map(lerPedido);
  }

  /** Finished and paid orders, a page at a time: `cursor` is the last document of the page before. */
  buscarEntreDatasRelatorio(
    inicio: Date,
    fim?: Date,
    porInsercao = false,
    cursor?: DocumentSnapshot,
  ): Observable<QuerySnapshot> {
    const campo = porInsercao ? 'data_insercao' : 'data_hora';
    return defer(() =>
      this.lerTodos(
        where(campo, '>=', inicio),
        where(campo, '<=', fim ?? Timestamp.now()),
        where('pago', '==', true),
        where('status', '==', StatusPedido.finalizado),
        orderBy(campo, 'desc'),
        ...(cursor ? [startAfter(cursor)] : []),
        limit(ambiente.limitFirebase),
      ),
    );
  }

  buscarEntreDataPorClienteRelatorio(
    { id, uid }: { id?: string | null; uid?: string | null },
    inicio: Date,
    fim: Date,
  ): Promise<QuerySnapshot> {
    return this.lerTodos(
      id ? where('cliente.id', '==', id) : where('cliente.uid', '==', uid),
      where('data_hora', '>=', inicio),
      where('data_hora', '<=', fim),
      orderBy('data_hora', 'desc'),
    );
  }

  /** `chave` is the customer's account, or `porId` the id of one entered by the staff. */
  buscarTodosPorCliente(chave: string, porId = false): Observable<Pedido[]> {
    return this.listar(where(porId ? 'cliente.id' : 'cliente.uid', '==', chave), orderBy('data_insercao', 'desc'));
  }

  /** The customer's first order ever. */
  buscarPorCliente(uid: string): Observable<Pedido | null> {
    return this.primeiro(where('cliente.uid', '==', uid), orderBy('data_insercao', 'asc'));
  }

  /** The order that the customer has begun; not one that waits for its payment, or that the staff is entering. */
  buscarEmCadastro(uid: string): Observable<Pedido | null> {
    const doCliente = [where('cliente.uid', '==', uid), where('status', '==', StatusPedido.emCadastro)];
    return defer(() => this.ler(...doCliente)).pipe(
      map(({ docs }) => docs.map((documento) => pedidoDe(documento)!)),
      map((pedidos) => pedidos.find(emMontagem) ?? null),
    );
  }

  /** An order of that shift that the business has not taken on yet. */
  buscarNovoDoCliente(uid: string, inicio: Timestamp): Observable<Pedido | null> {
    return this.primeiro(
      where('cliente.uid', '==', uid),
      where('status', '==', StatusPedido.novo),
      where('data_hora', '==', inicio),
      orderBy('data_insercao', 'desc'),
    );
  }

  buscarUltimoPedidoCliente(uid: string): Observable<Pedido | null> {
    return this.primeiro(where('cliente.uid', '==', uid), orderBy('data_insercao', 'desc'));
  }

  buscarPorCaixaFinanceiro(caixaId: string): Observable<Pedido[]> {
    return this.listar(where('caixaFinanceiroId', '==', caixaId), orderBy('data_insercao', 'desc'));
  }

  /** All attempts to pay the order in the app, live. */
  buscarPagamentosPedido(pedidoId: string): Observable<Pagamento[]> {
    return this.localService.consultar('pagamentos', where('pedido', '==', pedidoId));
  }

  /** The latest attempt to pay the order in the app, live; empty while there was none. */
  buscarUltimoPagamentoPedido(pedidoId: string): Observable<Pagamento[]> {
    const ultimo = [orderBy('dataPagamento', 'desc'), limit(1)];
    return this.localService.consultar('pagamentos', where('pedido', '==', pedidoId), ...ultimo);
  }

  /** At most one order: the latest of all. */
  buscarUltimo(): Observable<Pedido[]> {
    return this.listar(...ULTIMO);
  }

  buscarUltimoPedido(): Promise<QuerySnapshot> {
    return this.ler(...ULTIMO);
  }

  buscarDepoisIgualData(data: Date): Observable<Pedido[]> {
    return this.listar(where('data_insercao', '>=', data), orderBy('data_insercao', 'desc'));
  }

  buscarEntreDatas(inicio: Date, fim = new Date()): Observable<Pedido[]> {
    return this.listar(...condicoesDoFiltro(null, inicio, fim));
  }

  /** Asks the back end to prepare a repetition of the order, with what is still sold and at today's prices. */
  async clonarPedido({ id }: Pick<Pedido, 'id'>): Promise<RespostaClone> {
    const token = await this.nuvem.identidade();
    return this.http.post(`${urlApi}/pedidos/clonar-ultimo`, { pedido: id, local: this.localService.local?.id }, token);
  }

  /** Finds out whether the customer's last order can be offered again. */
  async carregarUltimoPedido(uid: string | null | undefined): Promise<void> {
    if (!uid) return;
    const { id } = this.localService;
    // The newest may be a draft that he has left.
    const { docs } = await this.ler(where('cliente.uid', '==', uid), orderBy('data_insercao', 'desc'), limit(3));
    const pedidos = docs.map((documento) => pedidoDe(documento)!);
    const ultimo = pedidos.find((pedido) => !ehRascunho(pedido));
    if (!ultimo || !(await this.clonarPedido(ultimo)).pedido?.sucesso) return;
    if (this.nuvem.auth.currentUser?.uid === uid && this.localService.id === id) this.ultimoPedido.set(ultimo);
  }

  private async liberarVaga({ id }: Pedido): Promise<void> {
    const { docs } = await this.agendamentoService.buscarPorPedido(id!);
    for (const { ref } of docs) void deleteDoc(ref);
  }

  /** Saves a copy; with `lido` only as long as the order stands where it stood there. */
  private async gravar(pedido: Pedido, lido?: Pedido, outros?: (transacao: Transaction) => void): Promise<void> {
    prepararPedido(pedido, () => doc(this.collection).id);
    const decidir = (guardado: Pedido) => {
      if (lido && guardado.status !== lido.status) throw new PedidoMudou(guardado);
      return mudancasAoSalvar(guardado, pedido, lido);
    };
    await this.mudar(pedido, decidir, outros);
    void this.estoqueService.salvarPedido(pedido);
  }

  /**
   * Reads the order and writes what is to change in one transaction, together with `outros`; then the given object has
   * the changes too.
   */
  private async mudar(
    pedido: Pedido,
    decidir: (guardado: Pedido) => Partial<Pedido>,
    outros?: (transacao: Transaction) => void,
  ): Promise<void> {
    const documento = this.documento(pedido.id!);
    const mudancas = await runTransaction(this.nuvem.firestore, async (transacao) => {
      const guardado = pedidoDe(await transacao.get(documento));
      if (!guardado) throw new Recusa('O pedido não existe mais.');
      const mudancas = decidir(guardado);
      if (Object.keys(mudancas).length) transacao.update(documento, paraDocumento({ ...mudancas, versao: 1 }));
      outros?.(transacao);
      return { status: guardado.status, ...mudancas };
    });
    Object.assign(pedido, mudancas);
  }

  private documento(id: string): DocumentReference {
    return doc(this.collection, id);
  }

  private listar(...filtros: QueryConstraint[]): Observable<Pedido[]> {
    return this.localService.consultar<Pedido>('pedidos', ...filtros).pipe(map((pedidos) => pedidos.map(lerPedido)));
  }

  private ler(...filtros: QueryConstraint[]): Promise<QuerySnapshot> {
    return getDocs(query(this.collection, ...filtros));
  }

  /** Fails without a connection: what is known here by chance would pass for all that there is. */
  private lerTodos(...filtros: QueryConstraint[]): Promise<QuerySnapshot> {
    return getDocsFromServer(query(this.collection, ...filtros));
  }

  private primeiro(...filtros: QueryConstraint[]): Observable<Pedido | null> {
    return defer(() => this.ler(...filtros, limit(1))).pipe(map(({ docs }) => (docs[0] && pedidoDe(docs[0])) ?? null));
  }

  private esquecer(): void {
    this.produtos = [];
    this.categorias = [];
    this.pedidos = [];
    this.ultimoPedido.set(undefined);
  }
}

function pedidoDe(documento: DocumentSnapshot): Pedido | undefined {
  const guardado = documento.data() as Pedido | undefined;
  return guardado && lerPedido(guardado);
}

function emMontagem({ cliente_solicitou, pendenteNovo, pendenteAgendamento }: Pedido): boolean {
  return cliente_solicitou && !pendenteNovo && !pendenteAgendamento;
}

/** The newest first. Without `pago` both paid and unpaid ones; the period needs both its ends. */
export function condicoesDoFiltro(pago?: boolean | null, inicio?: Date | null, fim?: Date | null): QueryConstraint[] {
  const noPeriodo = inicio && fim ? [where('data_insercao', '>=', inicio), where('data_insercao', '<=', fim)] : [];
  const pagos = typeof pago === 'boolean' ? [where('pago', '==', pago)] : [];
  return [...noPeriodo, ...pagos, orderBy('data_insercao', 'desc')];
}
