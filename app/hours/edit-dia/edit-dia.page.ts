/*
 * Shows one weekday from its dia input and stores whether the business opens on it when the toggle
 * is moved. The hours are left to a modal that gets only the day's id, loads the day and saves it
 * itself, so nothing is read back here.
 */
import { Component, inject, input } from '@angular/core';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { DiaFuncionamento } from '../dia-funcionamento';
import { FuncionamentoService } from '../funcionamento.service';

/** A weekday as a card: whether the business opens on it, and when. */
@Component({
  selector: 'page-edit-dia',
  imports: [IonButton, IonToggle],
  templateUrl: './edit-dia.page.html',
  styleUrl: './edit-dia.page.scss',
  host: { role: 'group', '[attr.aria-label]': 'dia().diaDaSemana' },
})
export class EditDiaPage {
  readonly dia = input.required<DiaFuncionamento>();

  private readonly funcionamentoService = inject(FuncionamentoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected alternarDia(evento: ToggleCustomEvent): Promise<void> {
    return this.acaoService.alternar(evento, async (aberto) => {
      // Only the id and the changed field are sent. The toast waits for this call, so an update
      // that throws does not announce success.
      await this.funcionamentoService.atualizar({ id: this.dia().id, aberto });
      this.msgService.exibirToast(`Atualizado para ${aberto ? 'abrir' : 'não abrir'}.`);
    });
  }

  protected async editarHorarios(): Promise<void> {
    await this.navegacao.abrirModal('EditHorarioPage', { id: this.dia().id });
  }
}
