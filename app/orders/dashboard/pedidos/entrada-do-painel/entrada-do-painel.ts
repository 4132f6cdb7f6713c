/*
 * Decides which controls for the intake of orders are on offer: pausing it, and the slots for
 * scheduled orders. The state of the shift comes from ControleDoTurno, while the business and the
 * slots are followed as signals of their own.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { pause, play, timeOutline } from 'ionicons/icons';
import { LocalService } from '../../../../core/business-document/local.service';
import { insistir } from '../../../../core/data/insistir';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { CaixaService } from '../../../../hours/caixa.service';
import { ControleDoTurno } from '../../../../hours/controle-do-turno';
import { TipoPedido } from '../../../record/pedido';

addIcons({ pause, play, timeOutline });

/** The intake of orders: its pause, and the slots that it offers. */
@Component({
  selector: 'entrada-do-painel',
  imports: [IonButton, IonIcon],
  templateUrl: './entrada-do-painel.html',
  styleUrl: '../icones-do-painel.scss',
})
export class EntradaDoPainel {
  private readonly navegacao = inject(NavegacaoService);
  protected readonly turno = inject(ControleDoTurno);

  private readonly local = toSignal(inject(LocalService).local$);
  private readonly vagas = toSignal(
    inject(CaixaService).horariosAgendamento(TipoPedido.indefinido, true).pipe(insistir()),
  );
  /**
   * Pausing is on offer only while the shift is open and not yet paused. Until the business is
   * loaded, its setting to hide the button counts as not set.
   */
  protected readonly exibePausar = computed(
    () => this.turno.isCaixaAberto() && !this.turno.isPausado() && !this.local()?.ocultarPausarCaixa,
  );
  /**
   * False both before the first answer and for an empty list.
   */
  protected readonly exibeAgendamento = computed(() => Boolean(this.vagas()?.length));

  protected async abrirHorarios(): Promise<void> {
    await this.navegacao.abrir('EditCaixaPage');
  }
}
