/*
 * Edits the opening periods of a weekday while following the stored day. Each period is a
 * PeriodoEditado with a form of its own; mostrar merges what arrives with what has been typed,
 * taking lidos as the common starting point. The slots of a period are made in a modal and go back
 * into its card, and nothing is stored until salvar sends the whole list.
 */
import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline, trashOutline } from 'ionicons/icons';
import { distinctUntilChanged, filter, switchMap } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { iguais } from '../../core/data/mesmo-conteudo';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { Salvamento } from '../../core/forms/salvamento';
import { unirListas } from '../../core/lists/unir-listas';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { novoHorarioDia, type DiaFuncionamento, type HorarioDia } from '../dia-funcionamento';
import type { ResultadoHorarioVenda } from '../edit-horario-venda/edit-horario-venda.page';
import { FuncionamentoService } from '../funcionamento.service';
import { PeriodoEditado } from './periodo-editado';

addIcons({ addOutline, trashOutline });

/** The opening periods of a weekday, in every week. */
@Component({
  selector: 'page-edit-horario',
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
  templateUrl: './edit-horario.page.html',
  styleUrl: './edit-horario.page.scss',
})
export class EditHorarioPage {
  /** The weekday to edit. */
  readonly id = input.required<string>();

  private readonly funcionamentoService = inject(FuncionamentoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Gets no form, since there is one per period, and is given mudou instead. The arrow function
   * puts off reading periodos and lidos, which are assigned below.
   */
  private readonly salvamento = new Salvamento(undefined, {}, () => this.mudou());

  protected readonly dia = signal<DiaFuncionamento | undefined>(undefined);
  protected readonly periodos = signal<PeriodoEditado[]>([]);

  /** As they were last read. */
  private lidos: HorarioDia[] = [];
  private salvando = false;

  /**
   * The filter stands before distinctUntilChanged, so that a value ignored during a save is not
   * remembered as the last one shown. Comparing the JSON text drops repeats with the same content.
   * A day that does not exist closes the page.
   */
  constructor() {
    toObservable(this.id)
      .pipe(
        switchMap((id) => this.funcionamentoService.buscarPorId(id)),
        // A save shows up here before the server has taken it, and is taken back if it fails.
        filter(() => !this.salvando),
        distinctUntilChanged((antes, depois) => JSON.stringify(antes) === JSON.stringify(depois)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((dia) => (dia ? this.mostrar(dia) : void this.salvamento.sair()));
  }

  protected addHorario(): void {
    this.periodos.update((periodos) => [...periodos, new PeriodoEditado(novoHorarioDia())]);
  }

  protected removeHorario(periodo: PeriodoEditado): void {
    // Compared by identity, because a period may have no id yet.
    this.periodos.update((periodos) => periodos.filter((outro) => outro !== periodo));
  }

  protected async configHorarios(periodo: PeriodoEditado): Promise<void> {
    const funcionamento = periodo.ler();
    const { inicio, termino, maximoVendaEntrega, maximoVendaRetirar } = funcionamento;
    // A maximum of 0 or none opens the modal with 10.
    const maximo = { entregar: maximoVendaEntrega || 10, retirar: maximoVendaRetirar || 10 };
    const resultado = await this.navegacao.abrirModal<'EditHorarioVendaPage', ResultadoHorarioVenda>(
      'EditHorarioVendaPage',
      { periodo: { inicio, termino, agendamento: true, maximo }, funcionamento, configurar: true },
      { fixo: true },
    );
    // Changes only the card; cancelling or dismissing the modal leaves it as it was.
    if (resultado?.salvar) periodo.receberVendas(resultado.horario!, resultado.funcionamento!);
  }

  protected async salvar(): Promise<void> {
    const periodos = this.periodos();
    periodos.forEach(({ form }) => form.markAllAsTouched());
    if (periodos.some(({ form }) => form.invalid)) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    // Has to be set before the update starts, or the subscription would let its early result
    // through to mostrar.
    this.salvando = true;
    const horariosDia = periodos.map((periodo) => periodo.ler());
    await this.salvamento.salvar(() => this.funcionamentoService.atualizar({ id: this.id(), horariosDia }));
    this.salvando = false;
  }

  /** A day without periods begins with a new one, which nobody has typed yet. */
  private mudou(): boolean {
    const periodos = this.periodos();
    // mostrar puts one new period on an empty day, so comparing one period with none would report
    // a change. One untouched period is no change; a second one, or typing in the first, is.
    if (!this.lidos.length) return periodos.length > 1 || periodos.some(({ form }) => form.dirty);
    return !iguais(
      periodos.map((periodo) => periodo.ler()),
      this.lidos,
    );
  }

  /** What somebody is typing stays as it is; everything else follows what others have stored. */
  private mostrar(dia: DiaFuncionamento): void {
    // Passing the stored periods through a form and back gives them the same shape as the typed
    // ones; otherwise a missing field that a control fills in would count as a change.
    const guardados = dia.horariosDia.map((periodo) => new PeriodoEditado(periodo).ler());
    const atuais = this.periodos();
    const digitados = atuais.map((periodo) => periodo.ler());
    // Needs lidos and dia() as they were before this call, so both are assigned only afterwards.
    // On the first call there is nothing to merge, and the stored list is taken as it is.
    const juntos = this.dia() ? unirListas(this.lidos, digitados, guardados, ({ id }) => id ?? '') : guardados;
    // Finds the card whose content equals the merged period, so that its form keeps its dirty and
    // touched state. Without a match findIndex gives -1, atuais[-1] is undefined, and a new card
    // is made below.
    const mostrado = (periodo: HorarioDia) => atuais[digitados.findIndex((digitado) => iguais(digitado, periodo))];
    this.lidos = guardados;
    this.dia.set(dia);
    this.periodos.set(juntos.map((periodo) => mostrado(periodo) ?? new PeriodoEditado(periodo)));
    if (!juntos.length) this.addHorario();
  }
}
