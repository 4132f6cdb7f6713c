/*
 * Shows the current shift with its slots and lets the user change either. Two live signals feed
 * the screen, one for the shift and one for the slots. The toggle stores its new value on the
 * shift directly, whereas a slot is edited in a modal whose result decides between deleting,
 * updating and doing nothing.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { map } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { TipoPedido } from '../../orders/record/pedido';
import { CaixaService } from '../caixa.service';
import type { ResultadoCaixaHorario } from '../edit-caixa-horario/edit-caixa-horario.page';
import { HorarioAgendamento } from '../horario-agendamento';

addIcons({ timeOutline });

/** The slots of the current shift: whether they can be booked, and how many orders each still takes. */
@Component({
  selector: 'page-edit-caixa',
  imports: [CabecalhoTela, IonContent, IonIcon, IonItem, IonLabel, IonList, IonToggle],
  templateUrl: './edit-caixa.page.html',
  styleUrl: './edit-caixa.page.scss',
})
export class EditCaixaPage {
  private readonly caixaService = inject(CaixaService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  /** Null while the shop is closed, undefined while that is unknown. */
  protected readonly caixaAberto = toSignal(
    this.caixaService.aberto().pipe(
      map((caixa) => caixa ?? null),
      avisarFalha(),
    ),
  );
  protected readonly horarios = toSignal(
    this.caixaService.horariosAgendamento(TipoPedido.indefinido, true).pipe(avisarFalha()),
  );

  protected alternarAgendamento(evento: ToggleCustomEvent): Promise<void> {
    // Needs an open shift: the assertion hides null and undefined, and destructuring either of
    // them would throw.
    const { id } = this.caixaAberto()!;
    return this.acaoService.alternar(evento, (agendamento) => this.caixaService.salvar({ id, agendamento }));
  }

  protected async editHorario(horario: HorarioAgendamento): Promise<void> {
    // The id is taken before the modal opens, so the result goes to the shift that was open when
    // the slot was picked, even if caixaAberto changes meanwhile.
    const { id } = this.caixaAberto()!;
    // The modal gets its own instance, which keeps its edits apart from horario; atualizarHorario
    // below is given both.
    const copia = new HorarioAgendamento(horario.copiar());
    const resultado = await this.navegacao.abrirModal<'EditCaixaHorarioPage', ResultadoCaixaHorario>(
      'EditCaixaHorarioPage',
      { horario: copia, titulo: 'Editar Horário' },
    );
    // Dismissing the modal without a result counts as cancelling.
    if (!resultado || resultado.cancelar) return;
    // excluir is looked at first, and resultado.horario is not used then.
    await this.acaoService.executar(
      () =>
        resultado.excluir
          ? this.caixaService.excluirHorario(id, horario.id!)
          : this.caixaService.atualizarHorario(id, horario, resultado.horario),
      'Falha ao salvar',
    );
  }
}
