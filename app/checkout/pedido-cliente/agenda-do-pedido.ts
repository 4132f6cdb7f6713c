import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Timestamp } from 'firebase/firestore';
import { filter, firstValueFrom, from, map, shareReplay, switchMap } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { dataLegivel, somarDias } from '../../core/time/calendario';
import { diaEm, momentoDe } from '../../core/time/fuso';
import { TimeService } from '../../core/time/time.service';
import { diasParaAgendar } from '../../hours/agendar-outro-dia';
import { CaixaService } from '../../hours/caixa.service';
import { FuncionamentoService } from '../../hours/funcionamento.service';
import { estaPausado, recebePedidos } from '../../hours/horario';
import type { HorarioAgendamento } from '../../hours/horario-agendamento';
import { StatusPedido, TipoPedido } from '../../orders/record/pedido';
import { tempoEstimado } from '../../orders/record/tempo-estimado';
import { vagaDoDia } from '../vaga-de-outro-dia';
import { VagasLotadasService } from '../vagas-lotadas.service';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

const MINUTO_MS = 60_000;

const PAUSA = {
  entrega: {
    agende:
      'No momento estamos realizando entregas apenas de pedidos agendados. Agende o horário para a entrega do seu pedido.',
    volte: 'No momento não estamos realizando entregas. Em breve retornaremos ao nosso funcionamento normal.',
  },
  retirada: {
    agende:
      'No momento estamos recebendo pedidos para retirada apenas com agendamento. Agende o horário para retirar o seu pedido.',
    volte:
      'No momento não estamos recebendo pedidos para retirada. Em breve retornaremos ao nosso funcionamento normal.',
  },
};

/** For when the order is: now, for a slot of the running shift, or for another day. */
@Injectable()
export class AgendaDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly gravacao = inject(GravacaoDoPedido);
  private readonly caixaService = inject(CaixaService);
  private readonly vagasLotadasService = inject(VagasLotadasService);
  private readonly timeService = inject(TimeService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  private readonly tipo = computed(() => this.montagem.pedido().tipo ?? TipoPedido.indefinido);

  /** How far the clock of the device is behind that of the back end, which offers the slots. */
  private readonly atraso = signal(0);

  /** The latest shift as a list of one; undefined until it is known. */
  private readonly turnos = toSignal(this.caixaService.buscarUltimoHorarioCaixa().pipe(avisarFalha()));
  readonly caixa = computed(() => {
    const [turno] = this.turnos() ?? [];
    return recebePedidos(turno) ? turno : undefined;
  });
  readonly isCaixaAberto = computed(() => Boolean(this.caixa()));
  /** Nothing can be ordered, not even for later. */
  readonly fechado = computed(
    () => this.turnos() !== undefined && !this.caixa() && !this.montagem.local()?.agendarCaixaFechado,
  );

  /** Minutes that the order takes, when the business tells them. */
  readonly previsao = computed(() => tempoEstimado(this.tipo(), this.montagem.local()?.config));

  /** The slot in which the order has its place already, when it was placed before. */
  private readonly ocupado = computed(() => {
    const { status, tipo, agendamento } = this.gravacao.guardado() ?? {};
    return status !== StatusPedido.emCadastro && tipo === this.tipo() ? agendamento?.id : undefined;
  });
  private readonly vaga$ = toObservable(
    computed(() => ({ tipo: this.tipo(), ocupado: this.ocupado(), preparo: this.previsao()?.maximo ?? 0 })),
  );
  private readonly permissao$ = this.vaga$.pipe(
    switchMap(({ tipo, ocupado }) =>
      this.caixaService.permiteAgendamento(tipo, ocupado).pipe(map((permite) => ({ tipo, permite }))),
    ),
    avisarFalha(),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  private readonly permissao = toSignal(this.permissao$);
  /** The running shift has slots for orders of this type. Those for another type say nothing about it. */
  readonly permiteAgendamento = computed(() => {
    const { tipo, permite = false } = this.permissao() ?? {};
    return tipo === this.tipo() && permite;
  });
  private readonly semana = toSignal(inject(FuncionamentoService).buscarTodos().pipe(avisarFalha()));
  readonly dias = computed(() => diasParaAgendar(this.semana() ?? [], new Date(this.agora()), this.tipo()));
  /** Orders can be placed for a later shift. */
  readonly permiteAgendarOutroCaixa = computed(
    () => Boolean(this.montagem.local()?.agendarCaixaFechado) && this.dias().length > 0,
  );

  readonly vagasDoTurno = toSignal(
    this.vaga$.pipe(
      switchMap(({ tipo, ocupado, preparo }) =>
        from(this.perguntarAHora()).pipe(
          map((agora) => this.timeService.convertToTimestamp(new Date(agora.toMillis() + preparo * MINUTO_MS))),
          switchMap((aPartirDe) => this.caixaService.horariosAgendamento(tipo, false, aPartirDe, ocupado)),
        ),
      ),
      avisarFalha(),
    ),
    { initialValue: [] },
  );

  /** The customer wants another time or day than those of the running shift. */
  readonly agendamentoOutroCaixa = signal(false);
  readonly dia = signal<string | null>(null);
  private readonly vagasDoDia = signal<HorarioAgendamento[]>([]);

  private readonly servicoPausado = computed(() => {
    const caixa = this.caixa();
    const { entregas, retiradas } = caixa?.pausa ?? {};
    const parado = (this.montagem.isEntregar() && entregas) || (this.montagem.isRetirar() && retiradas);
    return estaPausado(caixa) && Boolean(parado);
  });
  /** There are times to choose from, today or on another day. */
  private readonly temVagas = computed(() => this.permiteAgendamento() || this.permiteAgendarOutroCaixa());
  /** The order has to be scheduled. */
  readonly agendar = computed(() => {
    const { agendarObrigatorio, agendarCaixaFechado } = this.montagem.local() ?? {};
    const fechado = this.turnos() !== undefined && !this.caixa() && agendarCaixaFechado;
    const pausado = this.servicoPausado() && this.temVagas();
    return Boolean(agendarObrigatorio || fechado || pausado);
  });
  private readonly agendado = computed(() => this.montagem.pedido().agendado);

  /**
   * Steps wait here only when there is something to schedule. The next one opens before that is known for a type just
   * chosen, so until then it is as it was without one.
   */
  readonly isPodeAgendar = computed(
    () => this.agendado() || Boolean(this.permissao()?.permite) || this.permiteAgendarOutroCaixa(),
  );

  readonly exibeAgendar = computed(
    () =>
      this.isCaixaAberto() &&
      !this.agendar() &&
      (this.agendado() ||
        (this.permiteAgendamento() && this.vagasDoTurno().length > 0) ||
        this.permiteAgendarOutroCaixa()),
  );
  readonly exibeAgendarParaQuando = computed(
    () => this.agendado() && this.permiteAgendarOutroCaixa() && this.permiteAgendamento(),
  );
  readonly exibeAgendarParaQualDia = computed(
    () =>
      this.agendado() &&
      (!this.permiteAgendamento() || (this.permiteAgendarOutroCaixa() && this.agendamentoOutroCaixa())),
  );
  /** The slots to choose from: those of the chosen day, or of the running shift. */
  readonly horariosAgendamento = computed(() =>
    this.exibeAgendarParaQualDia() ? this.vagasDoDia() : this.vagasDoTurno(),
  );
  readonly exibeEscolhaHorario = computed(() => this.agendado() && this.horariosAgendamento().length > 0);

  /** It was not the customer who made the order a scheduled one. */
  private imposto = false;

  constructor() {
    // Also for an order that comes after the reason, such as the draft with which the customer goes on.
    effect(() => {
      const [agendar, agendado] = [this.agendar(), this.agendado()];
      untracked(() => this.impor(agendar, agendado));
    });
  }

  /** In milliseconds, also where somebody has set his phone by hand. */
  agora(): number {
    return Date.now() + this.atraso();
  }

  /** The slots of one type of order may be full for the other. */
  esquecerHorario(): void {
    this.dia.set(null);
    this.vagasDoDia.set([]);
    this.montagem.mudar({ agendamento: null, previsao: null });
  }

  escolherQuando(outroDia: boolean): void {
    this.agendamentoOutroCaixa.set(outroDia);
    this.esquecerHorario();
  }

  async selecionarData(dia: string): Promise<void> {
    this.esquecerHorario();
    this.dia.set(dia);
    const buscou = await this.acaoService.executar(async () => {
      const horarios = await this.buscarVagas(dia);
      // Another day may have been chosen meanwhile.
      if (this.dia() !== dia) return;
      if (!horarios.length) {
        const quando = dataLegivel(dia);
        throw new Recusa(`Não temos horários disponíveis na data ${quando}. Tente novamente!`, 'Indisponível');
      }
      this.vagasDoDia.set(horarios);
    }, 'Falha ao carregar');
    if (!buscou && this.dia() === dia) this.dia.set(null);
  }

  /** Shows the day and the slots of an order that was scheduled before. A draft may have waited until they were over. */
  async retomar(): Promise<void> {
    const { agendado, agendamento } = this.montagem.pedido();
    if (agendado && this.montagem.pedidoEmCadastro()) {
      await this.perguntarAHora();
      if (!this.temHorario()) return this.desistir();
    }
    if (!agendado || !agendamento || agendamento.id) return;
    const data = diaEm(agendamento.inicio.toDate());
    // Past midnight, a slot is one of the evening before.
    const dias = [data, somarDias(data, -1)];
    const vagas = await Promise.all(dias.map((dia) => this.buscarVagas(dia)));
    const escolhido = Math.max(
      vagas.findIndex((doDia) => doDia.some((vaga) => this.horarioSelecionado(vaga))),
      0,
    );
    this.agendamentoOutroCaixa.set(true);
    this.dia.set(dias[escolhido]!);
    this.vagasDoDia.set(vagas[escolhido]!);
  }

  selecionarHorario(horario: HorarioAgendamento): void {
    const previsao = { min: horario.formatHorarioInicio(), max: horario.formatHorarioTermino() };
    this.montagem.mudar({ previsao, agendamento: horario.copiar() });
  }

  horarioSelecionado({ inicio, termino }: HorarioAgendamento): boolean {
    const escolhido = this.montagem.pedido().agendamento;
    return Boolean(escolhido?.inicio.isEqual(inicio) && escolhido.termino.isEqual(termino));
  }

  /** Says that the service which was just chosen is paused, and what can be done about it. */
  async avisarPausa(): Promise<void> {
    const tipo = this.tipo();
    const doTipo = this.permissao$.pipe(filter((permissao) => permissao.tipo === tipo));
    // Nobody can say any more whether there are slots, or the customer has left.
    if (!(await firstValueFrom(doTipo, { defaultValue: undefined })) || !this.servicoPausado()) return;
    const textos = this.montagem.isEntregar() ? PAUSA.entrega : PAUSA.retirada;
    if (this.temVagas()) this.msgService.exibirAlert('Agende seu pedido', textos.agende);
    else this.msgService.exibirAlert('Voltamos em breve', textos.volte);
  }

  private async perguntarAHora(): Promise<Timestamp> {
    const agora = await this.timeService.getTimestamp(this.montagem.local()?.timezone || undefined);
    this.atraso.set(agora.toMillis() - Date.now());
    return agora;
  }

  private async buscarVagas(dia: string): Promise<HorarioAgendamento[]> {
    const [modelos, lotadas] = await Promise.all([
      this.caixaService.horariosAgendamentoData(momentoDe(dia), this.tipo()),
      this.vagasLotadasService.buscar(dia, this.tipo(), this.montagem.pedido().id),
    ]);
    const vagas = modelos.map((modelo) => vagaDoDia(modelo.data, modelo));
    return vagas.filter(({ inicio }) => !lotadas.has(inicio.toMillis()));
  }

  /** A schedule ends with the reason for it. Whoever has chosen a time meanwhile keeps it, and can still take it back. */
  private impor(agendar: boolean, agendado: boolean): void {
    if (agendar && !agendado) {
      this.imposto = true;
      this.montagem.mudar({ agendado: true });
    } else if (!agendar && this.imposto) {
      this.imposto = false;
      if (!this.temHorario()) this.desistir();
    }
  }

  /** The customer has chosen a time that is still to come. */
  private temHorario(): boolean {
    const { agendamento } = this.montagem.pedido();
    return Boolean(agendamento && agendamento.termino.toMillis() > this.agora());
  }

  private desistir(): void {
    this.montagem.mudar({ agendado: false });
    this.esquecerHorario();
  }
}
