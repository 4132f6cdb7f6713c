/*
 * Keeps the kind of order, its time slot and the pickup places in step between the shared
 * PedidoEmEdicao and its form. Two streams started in the constructor fill the lists of slots and
 * places, while the methods write the staff's choices into the order. The chosen slot is not
 * stored as a list entry: it is found again by its times whenever the list or the order changes.
 */
import { computed, effect, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, of, switchMap } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { TimeService } from '../../../core/time/time.service';
import { RetirarService } from '../../../delivery/retirar.service';
import { CaixaService } from '../../../hours/caixa.service';
import type { HorarioAgendamento } from '../../../hours/horario-agendamento';
import { comTipo } from '../../record/conta-do-pedido';
import { TipoPedido, type Pedido } from '../../record/pedido';
import { EnderecoDaEntrega } from './endereco-da-entrega';
import { PedidoEmEdicao } from './pedido-em-edicao';
import { TaxaDaEntrega } from './taxa-da-entrega';

/** How and when the customer gets the order. */
@Injectable()
export class DadosDaEdicao {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly endereco = inject(EnderecoDaEntrega);
  private readonly taxa = inject(TaxaDaEntrega);
  private readonly localService = inject(LocalService);
  private readonly caixaService = inject(CaixaService);
  private readonly timeService = inject(TimeService);
  private readonly retirarService = inject(RetirarService);

  /**
   * The slots were listed for the kind of order that was read, so a filled list alone does not
   * rule out that the order is now eaten here.
   */
  readonly agendar = computed(() => this.edicao.horarios().length > 0 && !this.edicao.isConsumir());

  constructor() {
    this.seguirHorarios();
    this.seguirLocaisParaRetirar();
    // Runs again when the slots arrive or previsao changes, so the form field holds an object from
    // the current list, or null when none matches.
    effect(() => this.edicao.preencher({ horario: this.horarioSelecionado() }));
  }

  /** The listed slot for which the order is planned. */
  horarioSelecionado(): HorarioAgendamento | null {
    const { min, max } = this.edicao.pedido()?.previsao ?? {};
    const escolhido = this.edicao
      .horarios()
      .find((horario) => horario.formatHorarioInicio() === min && horario.formatHorarioTermino() === max);
    return escolhido ?? null;
  }

  selecionarHorario(horario: HorarioAgendamento): void {
    // horarioSelecionado compares these same formatted times, so both must go on using the same
    // two format methods. The form field needs no call here, as the effect fills it.
    this.edicao.mudar({
      agendado: true,
      agendamento: horario.copiar(),
      previsao: { min: horario.formatHorarioInicio(), max: horario.formatHorarioTermino() },
    });
  }

  /** Without a slot the order is for now. */
  alternarAgendamento(agendado: boolean): void {
    // Switching on only sets the flag; the order itself stays unscheduled until selecionarHorario
    // is called.
    this.edicao.agendado.set(agendado);
    if (agendado) return;
    this.edicao.mudar({ agendado: false, agendamento: null, previsao: null });
    this.edicao.preencher({ horario: null });
  }

  /** The ways in which the business serves its customers. */
  get tiposDoPedido(): TipoPedido[] {
    return [
      TipoPedido.entregar,
      ...(this.localService.podeConsumir() ? [TipoPedido.consumir] : []),
      ...(this.localService.podeRetirar() ? [TipoPedido.levar] : []),
    ];
  }

  async alterarTipo(tipo: TipoPedido): Promise<void> {
    this.edicao.pedido.update((pedido) => pedido && comTipo(pedido, tipo));
    // Looks at the order after comTipo has changed it: if no surcharge is left, the form must not
    // go on showing one.
    if (!this.edicao.pedido()?.acrescimo) this.edicao.preencher({ addAcrescimo: false, acrescimo: null });
    this.taxa.restartStEntrega();
    if (tipo === TipoPedido.entregar) await this.endereco.definirEndereco();
    else this.taxa.redefinirEntrega();
    // A pickup place is kept only for an order to take away; for the other kinds it is cleared in
    // both the order and the form.
    if (tipo === TipoPedido.levar) return;
    this.edicao.mudar({ enderecoRetirar: null });
    this.edicao.preencher({ enderecoRetirar: null });
  }

  /** The slots for the kind of order that it was when it was read. */
  private seguirHorarios(): void {
    // A newly read order makes switchMap drop a reference time still being worked out for the
    // previous one, and then replaces the previous slot stream. Changing the kind on the screen
    // does not by itself start a new search.
    toObservable(this.edicao.leitura)
      .pipe(
        filter(Boolean),
        switchMap(async (pedido) => ({ pedido, referencia: await this.referencia(pedido) })),
        switchMap(({ pedido: { tipo, agendamento }, referencia }) => {
          if (tipo !== TipoPedido.entregar && tipo !== TipoPedido.levar) return of([]);
          const aPartirDe = this.timeService.convertToTimestamp(referencia);
          return this.caixaService.horariosAgendamento(tipo, false, aPartirDe, agendamento?.id);
        }),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((horarios) => this.edicao.horarios.set(horarios));
  }

  private seguirLocaisParaRetirar(): void {
    this.retirarService
      .oferecidos()
      .pipe(avisarFalha(), takeUntilDestroyed())
      .subscribe((locais) => this.edicao.enderecosRetirar.set(locais));
  }

  /** The kitchen needs some time; but the slot that an order already has stays on offer. */
  private async referencia({ tipo, agendado, agendamento }: Pedido): Promise<Date> {
    const agora = await this.timeService.getDate(this.localService.local?.timezone || undefined);
    const { minEntrega, minRetirar } = this.localService.config ?? {};
    const minutos = Number(tipo === TipoPedido.entregar ? minEntrega : minRetirar) || 0;
    const pronto = agora.getTime() + minutos * 60_000;
    const marcado = agendado ? agendamento?.inicio.toMillis() : undefined;
    // The earlier of the two times wins. At 18:00 with 40 minutes needed, the slots start from
    // 18:40; an order already planned for 18:20 moves that back to 18:20, while one planned for
    // 20:00 leaves it at 18:40.
    return new Date(Math.min(pronto, marcado ?? pronto));
  }
}
