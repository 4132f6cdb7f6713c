/*
 * Lists the booked orders and opens one in a modal when it is chosen. The list is read anew each
 * time the bookings emit, and also each time the order that was last opened here emits, since a
 * change to that order need not touch its booking. Each read first asks for the current time in
 * the business's timezone and then for the bookings as of that time. A read that fails is
 * reported, and the triggers go on.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { catchError, EMPTY, from, merge, Subject, switchMap } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import { insistir } from '../../../core/data/insistir';
import { dinheiro } from '../../../core/dinheiro';
import { LinhasDaLista } from '../../../core/lists/linhas-da-lista';
import { listaDe } from '../../../core/lists/lista';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { dataHora } from '../../../core/time/data-hora';
import { TimeService } from '../../../core/time/time.service';
import type { AgendamentoComPedido } from '../../agendamento';
import { AgendamentoService } from '../../agendamento.service';
import { PedidoService } from '../../pedido.service';
import { nomeDoTipo } from '../../record/nome-do-tipo';
import { etiqueta } from './etiqueta';

/** The orders placed for a later shift, the next one first. */
@Component({
  selector: 'page-pedidos-agendados',
  imports: [CabecalhoTela, IonContent, IonItem, IonLabel, LinhasDaLista],
  templateUrl: './pedidos-agendados.page.html',
  styleUrl: './pedidos-agendados.page.scss',
})
export class PedidosAgendadosPage {
  private readonly service = inject(AgendamentoService);
  private readonly pedidoService = inject(PedidoService);
  private readonly timeService = inject(TimeService);
  private readonly localService = inject(LocalService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly dinheiro = dinheiro;
  protected readonly formatarHorario = dataHora;

  /** The order that somebody has opened here, and may change. */
  private readonly aberto = new Subject<string>();
  /**
   * With switchMap only the order opened last is followed: opening another one drops the one
   * before.
   */
  private readonly mudancas = this.aberto.pipe(switchMap((id) => this.pedidoService.buscarPorId(id).pipe(insistir())));

  /** Read again whenever a slot is booked or freed. */
  protected readonly agendamentos = listaDe(
    merge(this.service.buscar(), this.mudancas).pipe(
      switchMap(() => from(this.initAgendamentos()).pipe(catchError((erro) => this.ignorar(erro)))),
    ),
  );

  protected tipo({ pedido }: AgendamentoComPedido): string {
    return nomeDoTipo(pedido?.tipo);
  }

  protected etiqueta({ inicio }: AgendamentoComPedido) {
    // The label counts from the device's clock, while the list itself is read with the time from
    // timeService.
    return etiqueta(inicio.toDate(), new Date());
  }

  protected async selecionarAgendamento(agendamento: AgendamentoComPedido): Promise<void> {
    const id = agendamento.pedido?.id;
    // A booking whose order is missing, or has no id, cannot be opened, so the tap does nothing.
    if (!id) return;
    // Goes first, so that the order is already followed while the modal opens, whenever abrirModal
    // resolves.
    this.aberto.next(id);
    await this.navegacao.abrirModal('DetailPedidoPage', { id, agendamento });
  }

  private async initAgendamentos(): Promise<AgendamentoComPedido[]> {
    // A timezone that is null or empty is passed on as undefined.
    const agora = await this.timeService.getTimestamp(this.localService.local?.timezone || undefined);
    return this.service.agendamentos(agora);
  }

  /** The list stays as it was until the next change. */
  private ignorar(erro: unknown) {
    // The catchError sits inside the switchMap, so EMPTY ends just this one read. Placed outside,
    // the first failure would complete the whole stream and no later change would be read.
    this.errorHandlerService.registrarErro(erro);
    return EMPTY;
  }
}
