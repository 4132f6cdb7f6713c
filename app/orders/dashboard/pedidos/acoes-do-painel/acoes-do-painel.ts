/*
 * Gathers the actions at the top of the dashboard, with the counts that go on them. The scheduled
 * orders and the unread conversations are followed live as signals, and the computed values turn
 * them into badge numbers and visibility. Filtering is not done here: the component is told
 * whether it is possible and active, and emits an event when it is asked for or left. The other
 * two actions open a page each.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  calendarOutline,
  chatbubblesOutline,
  closeOutline,
  funnelOutline,
  volumeHigh,
  volumeLow,
  volumeMute,
} from 'ionicons/icons';
import type { Usuario } from '../../../../accounts/usuario';
import { LocalService } from '../../../../core/business-document/local.service';
import { insistir } from '../../../../core/data/insistir';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { ChatService } from '../../../../history/chat.service';
import { AgendamentoService } from '../../../agendamento.service';
import { AlarmeDoPainel } from '../alarme-do-painel';
import { SomDoPainel } from '../som-do-painel';

// Ionic finds an icon by name only once it is registered, so this runs when the module loads,
// before the template is drawn.
addIcons({
  calendarOutline,
  chatbubblesOutline,
  closeOutline,
  funnelOutline,
  volumeHigh,
  volumeLow,
  volumeMute,
});

/** What whoever runs the counter has at hand: the sound, the scheduled orders, the conversations, the filter. */
@Component({
  selector: 'acoes-do-painel',
  imports: [IonBadge, IonButton, IonIcon],
  templateUrl: './acoes-do-painel.html',
  styleUrl: './acoes-do-painel.scss',
})
export class AcoesDoPainel {
  private readonly localService = inject(LocalService);
  private readonly agendamentoService = inject(AgendamentoService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * This component does not provide the alarm itself, and the alarm's class is not provided in
   * root. Whoever holds the component has to provide it, and then shares the same instance.
   */
  protected readonly alarme = inject(AlarmeDoPainel);
  protected readonly som = inject(SomDoPainel);

  readonly usuario = input.required<Usuario | null | undefined>();
  readonly podeFiltrar = input(false);
  /** The list shows what was filtered, and not the shift. */
  readonly filtrando = input(false);
  readonly filtrar = output();
  readonly sairDoFiltro = output();

  /**
   * toSignal gives undefined until the first value arrives, so what is computed from these three
   * has to cope with that.
   */
  private readonly local = toSignal(this.localService.local$);
  private readonly agendamentos = toSignal(this.agendamentoService.buscar().pipe(insistir()));
  private readonly naoLidas = toSignal(inject(ChatService).buscarNaoLidasEmpresa().pipe(insistir()));

  protected readonly recebeNotificacao = computed(() => Boolean(this.usuario()?.recebeNotificacao));
  /**
   * Undefined before the first answer, and 0 once an empty list has come.
   */
  protected readonly badgeAgendamentos = computed(() => this.agendamentos()?.length);
  protected readonly badgeChat = computed(() => this.naoLidas()?.length);
  /**
   * As long as the business or its config is not loaded, the chat counts as switched off.
   */
  protected readonly exibeChat = computed(() => Boolean(this.local()?.config?.aceitaMsgChat));

  protected async abrirAgendamentos(): Promise<void> {
    await this.navegacao.abrir('PedidosAgendadosPage');
  }

  protected async abrirChat(): Promise<void> {
    await this.navegacao.abrir('ChatsPage');
  }
}
