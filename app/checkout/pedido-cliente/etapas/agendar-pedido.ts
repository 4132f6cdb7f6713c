/*
 * Lets the customer say whether the order is scheduled, and then for when: today or another day,
 * which day, and which slot. The choices go to AgendaDoPedido, apart from the toggle, which writes
 * `agendado` into the order itself. The texts and the selected slot are computed from signals of
 * the agenda and the order, so they follow changes made elsewhere. Choosing a slot may also move
 * the checkout on to the payment.
 */
import { Component, computed, inject } from '@angular/core';
import type { SelectCustomEvent, ToggleCustomEvent } from '@ionic/angular';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { dataLegivel } from '../../../core/time/calendario';
import type { HorarioAgendamento } from '../../../hours/horario-agendamento';
import { EtapaPedido } from '../../pendencias-do-pedido';
import { AgendaDoPedido } from '../agenda-do-pedido';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { EtapasDoCheckout } from '../etapas-do-checkout';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { CampoDoPedido } from './campo-do-pedido';

/** Now, later today, or on another day. */
@Component({
  selector: 'agendar-pedido',
  imports: [CampoDoPedido, IonSelect, IonSelectOption, IonToggle],
  templateUrl: './agendar-pedido.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 14px;
    }

    :host:empty {
      display: none;
    }
  `,
})
export class AgendarPedido {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly agenda = inject(AgendaDoPedido);
  protected readonly conferencia = inject(ConferenciaDoPedido);
  private readonly etapas = inject(EtapasDoCheckout);

  protected readonly pergunta = computed(() =>
    this.montagem.isEntregar() ? 'Agendar entrega?' : 'Agendar para retirar?',
  );
  protected readonly hoje = computed(() => {
    // Spans from the start of the first slot to the end of the last, so the slots must come in
    // order of time. Without any, the text is "Hoje (de - até -)".
    const vagas = this.agenda.vagasDoTurno();
    const inicio = vagas[0]?.formatHorarioInicio() ?? '-';
    return `Hoje (de ${inicio} até ${vagas.at(-1)?.formatHorarioTermino() ?? '-'})`;
  });
  protected readonly dias = computed(() =>
    this.agenda.dias().map((dia) => ({ dia, texto: `${diaDaSemana(dia)}, ${dataLegivel(dia)}` })),
  );
  protected readonly escolhido = computed(() =>
    this.agenda.horariosAgendamento().find((horario) => this.agenda.horarioSelecionado(horario)),
  );

  protected alternar({ detail }: ToggleCustomEvent): void {
    this.montagem.mudar({ agendado: detail.checked });
    // Switching off also drops the time already chosen, so that an unscheduled order does not keep
    // one. Switching on chooses nothing yet.
    if (!detail.checked) this.agenda.esquecerHorario();
  }

  protected escolherQuando({ detail }: SelectCustomEvent<boolean>): void {
    this.agenda.escolherQuando(detail.value);
  }

  protected escolherDia({ detail }: SelectCustomEvent<string>): void {
    void this.agenda.selecionarData(detail.value);
  }

  protected escolherHorario({ detail }: SelectCustomEvent<HorarioAgendamento>): void {
    this.agenda.selecionarHorario(detail.value);
    // EntregaDoPedido does not move on to the payment by itself where scheduling is possible, so
    // that happens here, after the slot is set. If the delivery step still has an error, it stays
    // open.
    if (!this.conferencia.isEtapaErro(EtapaPedido.entrega, false)) this.etapas.abrirEtapa(EtapaPedido.pagamento);
  }

  protected rotulo(horario: HorarioAgendamento): string {
    return `Entre ${horario.formatHorarioInicio()} e ${horario.formatHorarioTermino()}`;
  }
}

function diaDaSemana(dia: string): string {
  // Noon without an offset is read as local time. A date alone would be midnight UTC, which at
  // UTC-3 is 21:00 of the day before, and a Friday would be called Thursday.
  const nome = new Date(`${dia}T12:00`).toLocaleDateString('pt-BR', { weekday: 'long' });
  return nome[0]!.toUpperCase() + nome.slice(1);
}
