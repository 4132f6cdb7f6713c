/*
 * Lets the staff set the number of tables and switch each on or off. The list on the screen is
 * computed from two sources: the stored tables, which arrive live, and the changes made here,
 * which wait in `ajustes` until salvar writes them. Removing stored tables is the exception, as
 * confirmar deletes them straight away.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { eyeOffOutline, eyeOutline } from 'ionicons/icons';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Salvamento } from '../../../core/forms/salvamento';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import type { Mesa } from '../mesa';
import { MesaService } from '../mesa.service';
import { alteradas, comAjustes, MAXIMO_DE_MESAS, numerosQueFaltam, type Ajustes } from './lista-de-mesas';

addIcons({ eyeOffOutline, eyeOutline });

/**
 * Compared by identity below: each update makes a new object, so a table switched off and on again
 * still counts as a change.
 */
const SEM_AJUSTES: Ajustes = { novas: [], ligadas: {} };

/** How many tables the business has, and which of them are in use. */
@Component({
  selector: 'page-mesas',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    ReactiveFormsModule,
  ],
  templateUrl: './mesas.page.html',
  styleUrl: './mesas.page.scss',
})
export class MesasPage {
  private readonly mesaService = inject(MesaService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly salvamento = new Salvamento(
    undefined,
    { tituloDaFalha: 'Erro!', falha: 'Ocorreu um erro inesperado ao salvar. Solicite suporte!' },
    () => this.ajustes() !== SEM_AJUSTES || this.exibeConfirmar(),
  );

  /**
   * Undefined until the first list arrives, hence the empty list wherever it is read.
   */
  private readonly guardadas = toSignal(this.mesaService.buscarTodas().pipe(avisarFalha()));
  private readonly ajustes = signal<Ajustes>(SEM_AJUSTES);
  protected readonly mesas = computed(() => comAjustes(this.guardadas() ?? [], this.ajustes()));

  protected readonly quantidade = new FormControl<number | null>(null);
  /**
   * Also follows the setValue of the effect below, not just typing.
   */
  private readonly digitada = toSignal(this.quantidade.valueChanges);
  /**
   * An empty field or a 0 asks for no confirmation.
   */
  protected readonly exibeConfirmar = computed(
    () => Boolean(this.digitada()) && Number(this.digitada()) !== this.mesas().length,
  );

  constructor() {
    effect(() => {
      // Others may change the tables as well: until somebody types a number, it is that of the list.
      const total = this.mesas().length;
      // setValue leaves the control pristine, so the number keeps following the list until
      // somebody types.
      if (total && this.quantidade.pristine) this.quantidade.setValue(total);
    });
  }

  /** Brings the list to the number of tables that was typed. Tables that are too many go at once. */
  protected async confirmar(): Promise<void> {
    // An empty field becomes 0 and is turned away by the next line, as is 2.5.
    const total = Number(this.quantidade.value);
    if (!Number.isInteger(total) || total < 1 || total > MAXIMO_DE_MESAS) return;
    // The highest number goes first: from 10 tables down to 7, a failure after the first deletion
    // leaves 1 to 9 without a gap.
    const sobram = (this.guardadas() ?? []).filter(({ numero }) => numero > total).toReversed();
    // Counts the new tables that are not stored yet, so confirming twice does not double them:
    // with 5 stored and 6 and 7 new, a total of 9 adds 8 and 9.
    const novas = numerosQueFaltam(this.mesas(), total).map((numero) => this.mesaService.nova(numero));
    // New tables above the total were never stored, so dropping them here is enough.
    this.ajustes.update((ajustes) => ({
      ...ajustes,
      novas: [...ajustes.novas, ...novas].filter(({ numero }) => numero <= total),
    }));
    if (!sobram.length) return;
    await this.acaoService.executar(async () => {
      for (const { id } of sobram) await this.mesaService.excluir(id);
    }, 'Falha ao excluir');
  }

  /**
   * The table itself stays as it is; the wish is kept by id, which a new table has as well.
   */
  protected alternar({ id, on }: Mesa): void {
    this.ajustes.update((ajustes) => ({ ...ajustes, ligadas: { ...ajustes.ligadas, [id]: !on } }));
  }

  protected async salvar(): Promise<void> {
    const mesas = this.mesas();
    // An empty list is refused here too.
    if (!mesas.some(({ on }) => on)) {
      this.msgService.exibirToast('Todas as mesas não podem ser desativadas!');
      return;
    }
    // Writes just the tables that are new or whose `on` differs from what is stored.
    await this.salvamento.salvar(() => this.mesaService.salvarTodas(alteradas(mesas, this.guardadas() ?? [])));
  }
}
