/*
 * Edits one slot of the running shift and hands the outcome to the opener as a
 * ResultadoCaixaHorario. The form is filled from the horario input on start. Saving reads it back
 * into a new HorarioAgendamento, while deleting and leaving return the slot as it came in, told
 * apart by the two flags.
 */
import { Component, inject, input, type OnInit } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { TimeService } from '../../core/time/time.service';
import { criarHora } from '../criar-hora';
import { HorarioAgendamento } from '../horario-agendamento';
import { proximasHoras } from '../proximas-horas';

addIcons({ trashOutline });

/**
 * EditCaixaPage tests cancelar first, then excluir; with both false, horario carries the edited
 * slot to be stored.
 */
export interface ResultadoCaixaHorario {
  horario: HorarioAgendamento;
  cancelar: boolean;
  excluir: boolean;
}

/** One slot of the running shift, for today only. It stores nothing itself. */
@Component({
  selector: 'page-edit-caixa-horario',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    Campo,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './edit-caixa-horario.page.html',
  styleUrl: './edit-caixa-horario.page.scss',
})
export class EditCaixaHorarioPage implements OnInit {
  readonly horario = input.required<HorarioAgendamento>();
  readonly titulo = input.required<string>();

  private readonly msgService = inject(MsgService);
  private readonly timeService = inject(TimeService);
  private readonly desistirCom: (resultado: ResultadoCaixaHorario) => Promise<void> =
    inject(NavegacaoService).saidaDaTela();
  /**
   * The check is passed as a function because form is assigned further down and does not exist yet
   * when this line runs.
   */
  private readonly fecharCom: (resultado: ResultadoCaixaHorario) => Promise<void> = perguntarAoSair(
    () => this.form.dirty,
  );

  protected readonly form = new FormGroup({
    inicio: criarHora(),
    termino: criarHora(),
    agendamento: new FormControl(false, { nonNullable: true }),
    retiradas: new FormControl<string | number | null>(null),
    entregas: new FormControl<string | number | null>(null),
  });

  /**
   * A required input cannot be read in the constructor, so the form is filled here.
   */
  ngOnInit(): void {
    this.preencher();
  }

  protected async salvarItem(): Promise<void> {
    // A field nobody has visited is marked too, so that its error can show along with the toast.
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    await this.fecharCom({ horario: this.lerForm(), cancelar: false, excluir: false });
  }

  protected async excluirItem(): Promise<void> {
    const resposta = await this.msgService.decidir(
      'Você tem certeza disso?',
      'Se este item for excluído, não será possível agendar pedidos para esse horário hoje, e a ação é irreversível. Deseja realmente excluir permanentemente o registro?',
      [
        { texto: 'Não, cancelar', valor: 'cancelar' },
        { texto: 'Não, apenas desabilitar', valor: 'desabilitar' },
        { texto: 'Sim, desejo excluir', valor: 'excluir' },
      ],
    );
    // Disabling only switches the toggle off in the form; the page stays open, and the change
    // leaves it when salvarItem hands the slot back.
    if (resposta === 'desabilitar') this.form.controls.agendamento.setValue(false);
    if (resposta === 'excluir') await this.fecharCom({ horario: this.horario(), cancelar: false, excluir: true });
  }

  protected readonly sair = (): Promise<void> =>
    this.desistirCom({ horario: this.horario(), cancelar: true, excluir: false });

  private preencher(): void {
    const { agendamento, maximo } = this.horario();
    const [inicio, termino] = [this.horario().formatHorarioInicio(), this.horario().formatHorarioTermino()];
    // setValue throws if a control is left out, so a new control in the form needs a value here
    // too.
    this.form.setValue({ inicio, termino, agendamento, retiradas: maximo.retiradas, entregas: maximo.entregas });
  }

  /**
   * The spread of copiar() comes first, so that the typed values win and what has no field is
   * kept. An empty maximum becomes 0, because Number(null) and Number('') both give 0: retiradas
   * '5' with entregas left empty gives { retiradas: 5, entregas: 0 }.
   */
  private lerForm(): HorarioAgendamento {
    const { agendamento, retiradas, entregas, ...horas } = this.form.getRawValue();
    // The typed hours carry no date; they are set against the current moment before they become
    // timestamps.
    const { inicio, termino } = proximasHoras(horas, new Date());
    return new HorarioAgendamento({
      ...this.horario().copiar(),
      inicio: this.timeService.convertToTimestamp(inicio),
      termino: this.timeService.convertToTimestamp(termino),
      agendamento,
      maximo: { retiradas: Number(retiradas), entregas: Number(entregas) },
    });
  }
}
