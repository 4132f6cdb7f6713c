/*
 * Works in two modes. With configurar set it makes the slots of an opening period from its hours
 * and interval, keeps them in the vendas signal and lets them be edited; otherwise it edits a
 * single slot. The first mode opens this same page in the second and folds the result back into
 * its list. The opener gets a ResultadoHorarioVenda when the page closes, and on cancelling the
 * work is dropped.
 */
import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { settingsOutline, trashOutline } from 'ionicons/icons';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { HorarioDia, HorarioVenda } from '../dia-funcionamento';
import { erroNoHorario, gerarVendas } from '../gerar-vendas';

addIcons({ settingsOutline, trashOutline });

/** What the screen hands back: exactly one of the first three is set. */
export interface ResultadoHorarioVenda {
  /**
   * Comes with horario and funcionamento; the other two outcomes come alone.
   */
  salvar?: true;
  descartar?: true;
  cancelar?: true;
  horario?: HorarioVenda;
  funcionamento?: Partial<HorarioDia>;
}

/** The slots of an opening period, in every week: makes them, or edits one. It stores nothing itself. */
@Component({
  selector: 'page-edit-horario-venda',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    Campo,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './edit-horario-venda.page.html',
  styleUrl: './edit-horario-venda.page.scss',
})
export class EditHorarioVendaPage implements OnInit {
  /** The slot to edit; for a whole period, its hours and what each of its slots takes. */
  readonly periodo = input.required<HorarioVenda>();
  /** The opening period whose slots are made. */
  readonly funcionamento = input<HorarioDia>();
  /** Makes the slots of a period; otherwise one slot is edited. */
  readonly configurar = input(false);

  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly fecharCom: (resultado: ResultadoHorarioVenda) => Promise<void> = this.navegacao.saidaDaTela();

  protected readonly form = new FormGroup({
    inicio: new FormControl('', { nonNullable: true }),
    termino: new FormControl('', { nonNullable: true }),
    intervalo: new FormControl<string | number | null>(30),
    agendamento: new FormControl(false, { nonNullable: true }),
    retirar: new FormControl<string | number | null>(null),
    entregar: new FormControl<string | number | null>(null),
  });
  protected readonly vendas = signal<HorarioVenda[]>([]);
  protected readonly erro = signal<ReturnType<typeof erroNoHorario>>(undefined);

  /**
   * Set when the list of slots is replaced or changed; sair asks only then.
   */
  private alterou = false;

  ngOnInit(): void {
    // Must run first: criar reads the hours and the interval from the form.
    this.preencher();
    if (this.configurar()) this.criar();
  }

  protected criarHorarios(): void {
    if (this.criar()) this.msgService.exibirToast('Horários criados');
  }

  protected async editarVenda(indice: number): Promise<void> {
    const venda = this.vendas()[indice]!;
    const resultado = await this.navegacao.abrirModal<'EditHorarioVendaPage', ResultadoHorarioVenda>(
      'EditHorarioVendaPage',
      { periodo: venda },
    );
    if (!resultado || resultado.cancelar) return;
    // A discarded slot gives an empty nova, so the splice below only removes. Of three slots,
    // discarding index 1 leaves two, while saving it leaves three with the new one in its place.
    // toSpliced returns a new array, which the signal needs in order to notice the change.
    const nova = resultado.salvar ? [resultado.horario!] : [];
    this.vendas.update((vendas) => vendas.toSpliced(indice, 1, ...nova));
    this.alterou = true;
    if (resultado.descartar) this.msgService.exibirToast('Removido com sucesso');
  }

  protected async descartar(): Promise<void> {
    await this.fecharCom({ descartar: true });
  }

  protected async salvar(): Promise<void> {
    if (!this.horarioValido()) return;
    const intervalo = Number(this.form.getRawValue().intervalo);
    // The spread comes first, so that the new slots and interval win over those of the period. For
    // a single slot funcionamento() is undefined and spreads to nothing; editarVenda then reads
    // only horario.
    const funcionamento = { ...this.funcionamento(), vendas: this.vendas(), intervalo };
    await this.fecharCom({ salvar: true, horario: this.lerHorario(), funcionamento });
  }

  protected readonly sair = async (): Promise<void> => {
    const aviso = 'Há alterações que não foram salvas. Deseja prosseguir mesmo assim?';
    if (this.alterou && !(await this.msgService.perguntar('Descartar alterações?', aviso))) return;
    await this.fecharCom({ cancelar: true });
  };

  private preencher(): void {
    const { inicio, termino, agendamento, maximo } = this.periodo();
    // An interval of 0 counts as missing here, just like null, and becomes 30.
    const intervalo = this.funcionamento()?.intervalo || 30;
    this.form.patchValue({ inicio, termino, intervalo, agendamento, ...maximo });
    if (this.configurar()) return;
    // A single slot keeps its hours. getRawValue still returns disabled controls, whereas
    // form.value would drop them and lerHorario would lose both hours.
    this.form.controls.inicio.disable();
    this.form.controls.termino.disable();
  }

  /** Replaces all slots by new ones, if the hours allow it. */
  private criar(): boolean {
    if (!this.horarioValido()) return false;
    const horario = this.lerHorario();
    this.vendas.set(gerarVendas(horario, Number(this.form.getRawValue().intervalo), horario));
    // Holds for the slots made on opening too, as they are stored nowhere until salvar hands them
    // back.
    this.alterou = true;
    return true;
  }

  private horarioValido(): boolean {
    // Writing the outcome on every check also clears an old message once the hours are right.
    this.erro.set(erroNoHorario(this.form.getRawValue(), this.periodo()));
    return !this.erro();
  }

  private lerHorario(): HorarioVenda {
    const { inicio, termino, agendamento, entregar, retirar } = this.form.getRawValue();
    const maximo = { entregar: Number(entregar), retirar: Number(retirar) };
    // Starts from periodo() to keep what has no field. A maximum left empty has become 0 above.
    return { ...this.periodo(), inicio, termino, agendamento, maximo };
  }
}
