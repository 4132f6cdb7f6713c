import { Injectable, signal } from '@angular/core';
import {
  collection,
  deleteDoc,
  doc,
  limit,
  orderBy,
  query,
  runTransaction,
  setDoc,
  Timestamp,
  updateDoc,
  where,
  writeBatch,
  type DocumentReference,
} from 'firebase/firestore';
import {
  BehaviorSubject,
  defer,
  firstValueFrom,
  map,
  of,
  switchMap,
  tap,
  type Observable,
  type Subscription,
} from 'rxjs';
import type { Local } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, comId, documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { insistir } from '../core/data/insistir';
import { Nuvem } from '../core/data/nuvem';
import { lerUmaVez } from '../core/data/uma-vez';
import { Recusa } from '../core/recusa';
import { diaDaSemana } from '../core/time/calendario';
import { diaEm } from '../core/time/fuso';
import { TimeService } from '../core/time/time.service';
import { TipoPedido } from '../orders/record/pedido';
import { depoisDaPausa, horariosLivres } from './agendar-hoje';
import { diasParaAgendar, horariosDaData, type VagaDeOutroDia } from './agendar-outro-dia';
import { aindaVaiAbrir } from './ainda-vai-abrir';
import type { DiaFuncionamento } from './dia-funcionamento';
import { FuncionamentoService } from './funcionamento.service';
import { recebePedidos, StatusHorario, type Horario, type ServicosPausados } from './horario';
import { alteracoesDoHorario, HorarioAgendamento } from './horario-agendamento';
import { proximaAbertura } from './proxima-abertura';

/** The shift is no longer in the state in which the person saw it. */
export class TurnoMudou extends Recusa {}

/**
 * Owns the shifts: whether the business takes orders, and for which times they can be scheduled. The texts of the area
 * call a shift "caixa".
 */
@Injectable({ providedIn: 'root' })
export class CaixaService {
  /** Whether the current shift is open or paused; said again after every change of the shift. */
  readonly aberto$ = new BehaviorSubject(false);

  private readonly atual = signal<Horario | null>(null);
  private readonly proximaAbertura = signal<string | undefined>(undefined);
  private readonly proximasAberturas = signal<Record<string, string | undefined>>({});
  private readonly comVagas = signal<Record<string, boolean>>({});
  private readonly calculos = new Map<string | undefined, Subscription>();

  constructor(
    private readonly nuvem: Nuvem,
    private readonly timeService: TimeService,
    private readonly localService: LocalService,
    private readonly funcionamentoService: FuncionamentoService,
  ) {
    this.localService.id$
      .pipe(
        // What is known of the business before says nothing about this one.
        tap(() => this.esquecer()),
        switchMap((id) => this.buscarUltimo(id)),
        insistir(),
      )
      .subscribe(([horario]) => this.receber(horario));
  }

  /** The current shift, live, in whatever state; null while there is none. */
  get horario(): Horario | null {
    return this.atual();
  }

  /** When the business opens next, such as "hoje - 18:00"; known after `proximoHorario`. */
  get proximoHrAbrir(): string | undefined {
    return this.proximaAbertura();
  }

  /** The same for other businesses, by their ids. */
  get locaisProximoHrAbrir(): Record<string, string | undefined> {
    return this.proximasAberturas();
  }

  /** Whether a closed business has times for which an order can be placed now; known after `proximoHorario`. */
  aceitaAgendar({ id, agendarCaixaFechado }: Pick<Local, 'id' | 'agendarCaixaFechado'>): boolean {
    return agendarCaixaFechado && Boolean(this.comVagas()[id!]);
  }

  /** The latest shift as a list of one, live; empty when the business never had any. */
  buscarUltimoHorarioCaixa(): Observable<Horario[]> {
    return this.localService.id$.pipe(switchMap((id) => this.buscarUltimo(id)));
  }

  /** The current shift while it is open or paused, live. */
  aberto(): Observable<Horario | undefined> {
    return this.buscarUltimoHorarioCaixa().pipe(map(([horario]) => (recebePedidos(horario) ? horario : undefined)));
  }

  /** The open shift, read once; null also while it is paused. */
  async abertoPromise(): Promise<Horario | null> {
    const abertos = where('status', '==', StatusHorario.aberto);
    const [horario] = await lerUmaVez<Horario>(query(this.colecao, abertos, orderBy('inicio', 'desc'), limit(1)));
    return horario ?? null;
  }

  /** The same for another business. */
  localAberto(localId: string): Observable<Horario | undefined> {
    return this.buscarUltimo(localId).pipe(map(([horario]) => (recebePedidos(horario) ? horario : undefined)));
  }

  /** Live; undefined while there is no such shift. */
  buscarPorId(id: string): Observable<Horario | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  /**
   * Writes the given members of a shift and of its slots, and leaves everything else as stored. A slot without `id` is
   * new.
   */
  async salvar(horario: Partial<Horario>, horarios: Partial<HorarioAgendamento>[] = []): Promise<void> {
    if (!horario.id) return;
    const turno = doc(this.colecao, horario.id);
    const gravacao = writeBatch(this.nuvem.firestore).update(turno, paraDocumento(horario));
    for (const dados of horarios) {
      const vaga = this.vaga(turno, dados.id);
      const documento = paraDocumento({ ...dados, id: vaga.id });
      if (dados.id) gravacao.update(vaga, documento);
      else gravacao.set(vaga, documento);
    }
    await gravacao.commit();
  }

  /** Writes what a person has changed in a slot. Orders that were booked into it meanwhile stay counted. */
  async atualizarHorario(turnoId: string, antes: HorarioAgendamento, depois: HorarioAgendamento): Promise<void> {
    const alteracoes = alteracoesDoHorario(antes, depois);
    if (!Object.keys(alteracoes).length) return;
    await updateDoc(this.vaga(doc(this.colecao, turnoId), antes.id), alteracoes);
  }

  async excluirHorario(turnoId: string, horarioId: string): Promise<void> {
    await deleteDoc(this.vaga(doc(this.colecao, turnoId), horarioId));
  }

  /** Closes the current shift. */
  async fechar(finalizarPedidos: boolean): Promise<void> {
    const termino = await this.agora();
    await this.mudar((atual) => {
      // Somebody else was faster. What is left is the wish to have its orders finished.
      if (!recebePedidos(atual)) return finalizarPedidos ? { finalizarPedidos } : {};
      return { status: StatusHorario.fechado, pausado: false, termino, finalizarPedidos, fechouAuto: false };
    });
  }

  /** Pauses the current shift for the given services, until `fim` or until the staff resumes. */
  async pausar({ entregas, retiradas }: Partial<ServicosPausados>, fim?: Date): Promise<void> {
    await this.mudar(({ status }) => {
      if (status !== StatusHorario.aberto) throw new TurnoMudou('Só um caixa aberto pode ser pausado.');
      return {
        status: StatusHorario.fechado,
        pausado: true,
        pausa: { entregas: entregas === true, retiradas: retiradas === true },
        fimPausa: fim ? Timestamp.fromDate(fim) : null,
      };
    });
  }

  /** Ends the pause of the current shift. */
  async retomar(): Promise<void> {
    await this.mudar(({ status, pausado }) => {
      if (status === StatusHorario.aberto) return {};
      if (!pausado) throw new TurnoMudou('O caixa já foi fechado.');
      const pausa = { entregas: false, retiradas: false };
      return { status: StatusHorario.aberto, pausado: false, pausa, fimPausa: null };
    });
  }

  /** Says whether the back end is to finish the orders of the current shift once it is closed. */
  async finalizarPedidosDepois(finalizarPedidos: boolean): Promise<void> {
    await this.mudar(() => ({ finalizarPedidos }));
  }

  /** Asks the back end for a shift outside the schedule. It opens within a moment. */
  async abrirManualmente(finalizarPedidos: boolean): Promise<void> {
    const { id } = doc(this.colecao);
    const pedido: Horario = { id, agendamento: false, inicio: null, manual: true, finalizarPedidos };
    await setDoc(doc(this.colecao, id), pedido);
  }

  /**
   * The slots of the current shift for an order of this type, live. They have not ended before `referencia`, or before
   * now. `todos` adds the slots that customers cannot choose, and `ocupado` is the one in which the order has its place.
   */
  horariosAgendamento(
    tipo: TipoPedido,
    todos = false,
    referencia?: Timestamp,
    ocupado?: string,
  ): Observable<HorarioAgendamento[]> {
    return this.aberto().pipe(
      switchMap((horario) => {
        if (!horario || !this.permiteAgendarNoTurno(horario, todos)) return of([]);
        return this.horariosDoTurno(horario).pipe(
          switchMap(async (horarios) => {
            const aPartirDe = (referencia ?? (await this.agora())).toMillis();
            const semPausa = todos ? aPartirDe : depoisDaPausa(horario, tipo, aPartirDe);
            return horariosLivres(horarios, semPausa, tipo, todos, ocupado);
          }),
        );
      }),
    );
  }

  /** Those of the slots that have not ended before `referencia` and have room for an order of this type. */
  filtrarHorarios(
    horarios: HorarioAgendamento[],
    referencia: Timestamp,
    tipo: TipoPedido,
    todos = false,
  ): HorarioAgendamento[] {
    return horariosLivres(horarios, referencia.toMillis(), tipo, todos);
  }

  /** Whether an order of this type can be scheduled for later in the current shift, live. */
  permiteAgendamento(tipo: TipoPedido, ocupado?: string): Observable<boolean> {
    return this.horariosAgendamento(tipo, false, undefined, ocupado).pipe(map(({ length }) => length > 0));
  }

  /** The slots for an order of this type on another date. */
  async horariosAgendamentoData(data: Date, tipo: TipoPedido): Promise<VagaDeOutroDia[]> {
    if (!this.localService.local) return [];
    const escolhido = diaEm(data);
    const [[dia], agora] = await Promise.all([
      firstValueFrom(this.funcionamentoService.buscarPorNumeroDia(diaDaSemana(escolhido))),
      this.agora(),
    ]);
    return dia ? horariosDaData(dia, escolhido, agora.toDate(), tipo) : [];
  }

  async permiteAgendamentoData(data: Date, tipo: TipoPedido): Promise<boolean> {
    return (await this.horariosAgendamentoData(data, tipo)).length > 0;
  }

  /** Whether the schedule has an opening period that begins later today, live. */
  antesDeAbrir(): Observable<boolean> {
    return this.funcionamentoService
      .buscarTodos()
      .pipe(switchMap(async (dias) => aindaVaiAbrir(dias, (await this.agora()).toDate())));
  }

  /** Whether customers can schedule orders while the shop is closed. */
  async permiteAgendarCaixaFechado(): Promise<boolean> {
    if (!this.localService.local?.agendarCaixaFechado) return false;
    const semana = await lerUmaVez<DiaFuncionamento>(this.funcionamentoService.collection);
    return diasParaAgendar(semana, (await this.agora()).toDate(), TipoPedido.indefinido).length > 0;
  }

  /** Finds out when the business, or another one, opens next, and whether it takes orders for then. */
  proximoHorario(localId?: string): void {
    const id = localId ?? this.localService.local?.id;
    if (!id) return;
    const fuso = this.localService.locais.find((local) => local.id === id)?.timezone || undefined;
    const calculo = defer(() => this.timeService.getDate(fuso))
      .pipe(
        switchMap((agora) => this.funcionamentoService.buscarTodos(id).pipe(map((dias) => ({ agora, dias })))),
        insistir(),
      )
      .subscribe(({ agora, dias }) => {
        const vagas = diasParaAgendar(dias, agora, TipoPedido.indefinido).length > 0;
        this.comVagas.update((locais) => ({ ...locais, [id]: vagas }));
        const texto = proximaAbertura(dias, agora, fuso);
        if (localId) this.proximasAberturas.update((textos) => ({ ...textos, [id]: texto }));
        else this.proximaAbertura.set(texto);
      });
    this.calculos.get(localId)?.unsubscribe();
    this.calculos.set(localId, calculo);
  }

  private esquecer(): void {
    this.calculos.get(undefined)?.unsubscribe();
    this.proximaAbertura.set(undefined);
    this.receber(undefined);
  }

  /** A request to open by hand is no shift yet. */
  private receber(horario: Horario | undefined): void {
    this.atual.set(horario?.status ? horario : null);
    this.aberto$.next(recebePedidos(horario));
  }

  private get colecao() {
    return this.localService.colecao('horarios_caixa');
  }

  private buscarUltimo(localId: string): Observable<Horario[]> {
    const turnos = collection(this.localService.docPorId(localId), 'horarios_caixa');
    return aoVivo(query(turnos, orderBy('inicio', 'desc'), limit(1)), comId<Horario>);
  }

  /** A paused shift has slots only where orders can be scheduled with the shop closed. */
  private permiteAgendarNoTurno({ status, agendamento }: Horario, todos: boolean): boolean {
    return (
      status === StatusHorario.aberto ||
      Boolean(this.localService.local?.agendarCaixaFechado) ||
      Boolean(agendamento) ||
      todos
    );
  }

  private horariosDoTurno({ id }: Horario): Observable<HorarioAgendamento[]> {
    const horarios = collection(doc(this.colecao, id), 'horarios');
    return aoVivo(
      query(horarios, orderBy('inicio')),
      (documento) => new HorarioAgendamento(comId<HorarioAgendamento>(documento)),
    );
  }

  private vaga(turno: DocumentReference, id?: string): DocumentReference {
    const horarios = collection(turno, 'horarios');
    return id ? doc(horarios, id) : doc(horarios);
  }

  /** Changes the current shift as it is stored now: another device or the schedule may have changed it meanwhile. */
  private async mudar(mudanca: (atual: Horario) => Partial<Horario>): Promise<void> {
    const { horario } = this;
    if (!horario) throw new TurnoMudou('Não há caixa aberto.');
    const turno = doc(this.colecao, horario.id);
    // Whoever was asked at the end of the period has answered by this.
    const resposta = horario.exibeAlerta === false ? { exibeAlerta: false } : {};
    await runTransaction(this.nuvem.firestore, async (transacao) => {
      const atual = (await transacao.get(turno)).data() as Horario | undefined;
      if (!atual) throw new TurnoMudou('O caixa não existe mais.');
      transacao.update(turno, { ...resposta, ...mudanca(atual) });
    });
  }

  private agora(): Promise<Timestamp> {
    return this.timeService.getTimestamp(this.localService.local?.timezone || undefined);
  }
}
