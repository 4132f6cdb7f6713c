import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  model,
  signal,
  type OnInit,
} from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { MsgService } from '../messages/msg.service';
import { somarMeses } from '../time/calendario';
import { diaEm } from '../time/fuso';
import { periodoDe, PERIODOS, type NomeDoPeriodo, type Periodo } from '../time/periodos';
import { TimeService } from '../time/time.service';
import { Campo } from './campo';
import { Mascara } from './mascara';

const MAXIMO_DE_MESES = 6;
/** Whoever types a date passes through others that he does not mean. */
const PAUSA_MS = 600;

/**
 * Chooses the days that a list or a report covers:
 * `<escolha-periodo inicial="mesAtual" [opcoes]="['mesAtual', 'mesPassado']" [(periodo)]="periodo" />`.
 * The screen gets a period at the start and after every choice. Whoever chooses "Personalizado" has none until both
 * dates are there; later, while one of them is missing or wrong, the last period holds.
 * With `comDatas` the days of the period stand beside its name, and whoever changes one makes it "Personalizado".
 */
@Component({
  selector: 'escolha-periodo',
  imports: [Campo, IonInput, IonSelect, IonSelectOption, Mascara, ReactiveFormsModule],
  template: `
    @if (opcoes().length) {
      <ion-select
        labelPlacement="stacked"
        fill="outline"
        interface="action-sheet"
        cancelText="Fechar"
        [label]="rotulo()"
        [value]="escolha()"
        (ionChange)="responder($event.detail.value)"
        (ionCancel)="respondida = true"
        (ionDismiss)="fecharLista()"
      >
        @for (opcao of opcoes(); track opcao) {
          <ion-select-option [value]="opcao">{{ nomeDe(opcao) }}</ion-select-option>
        }
        @if (!comDatas() || personalizado()) {
          <ion-select-option value="personalizado">Personalizado</ion-select-option>
        }
      </ion-select>
    }
    @if (comDatas() || personalizado()) {
      <div class="datas lado-a-lado" [formGroup]="datas">
        <ion-input mascara="data" formControlName="inicio" [label]="rotulosDasDatas()[0]" />
        <ion-input mascara="data" formControlName="termino" [label]="rotulosDasDatas()[1]" />
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 12px;
    }

    /* Side by side where there is room for all. */
    ion-select {
      flex: 1 1 200px;
    }

    .datas {
      flex: 2 1 300px;
    }
  `,
})
export class EscolhaPeriodo implements OnInit {
  readonly periodo = model<Periodo>();
  /** What it begins with; without it the person has to choose first. */
  readonly inicial = input<NomeDoPeriodo>();
  /** What is offered by name. Without any there are only the dates. */
  readonly opcoes = input<NomeDoPeriodo[]>([]);
  /** The dates always show. Otherwise "Personalizado" brings them, for no more than six months. */
  readonly comDatas = input(false, { transform: booleanAttribute });
  readonly rotulo = input('Período');
  readonly rotulosDasDatas = input<[inicio: string, termino: string]>(['Data inicial', 'Data final']);

  private readonly msgService = inject(MsgService);
  private readonly timeService = inject(TimeService);

  protected readonly escolha = signal<NomeDoPeriodo | 'personalizado' | undefined>(undefined);
  /** Its dates were typed. */
  readonly personalizado = computed(() => this.escolha() === 'personalizado');
  protected readonly datas = new FormGroup({
    inicio: new FormControl('', { nonNullable: true }),
    termino: new FormControl('', { nonNullable: true }),
  });
  /** What was asked by the list that is open has been answered, or given up. */
  protected respondida = false;
  /** By how much the device's clock is slow. */
  private atrasoMs = 0;
  private pausa?: ReturnType<typeof setTimeout>;

  constructor() {
    this.datas.valueChanges.subscribe(() => this.digitar());
    inject(DestroyRef).onDestroy(() => clearTimeout(this.pausa));
    effect(() => this.largarOQueNaoSeOferece());
  }

  ngOnInit(): void {
    this.escolher(this.inicial());
    void this.acertarRelogio();
  }

  protected responder(escolha: NomeDoPeriodo | 'personalizado'): void {
    this.respondida = true;
    this.escolher(escolha);
  }

  /** The list tells nothing when the same is chosen once more, to see what has been sold since. */
  protected fecharLista(): void {
    if (!this.respondida) this.escolher(this.escolha());
    this.respondida = false;
  }

  private escolher(escolha: NomeDoPeriodo | 'personalizado' | undefined): void {
    clearTimeout(this.pausa);
    this.escolha.set(escolha);
    if (escolha === 'personalizado') {
      if (!this.lerDatas() && !this.comDatas()) this.periodo.set(undefined);
    } else if (escolha) this.adotar(periodoDe(escolha, this.hoje()));
  }

  private largarOQueNaoSeOferece(): void {
    const escolha = this.escolha();
    if (!escolha || escolha === 'personalizado' || !this.opcoes().length || this.opcoes().includes(escolha)) return;
    this.escolha.set(undefined);
    this.periodo.set(undefined);
  }

  protected nomeDe(opcao: NomeDoPeriodo): string {
    // From which day to which is said by the dates beside it.
    return this.comDatas() ? PERIODOS[opcao].split(':')[0]! : PERIODOS[opcao];
  }

  private digitar(): void {
    this.escolha.set('personalizado');
    clearTimeout(this.pausa);
    this.pausa = setTimeout(() => this.lerDatas(), PAUSA_MS);
  }

  /** Whether they are a period. */
  private lerDatas(): boolean {
    const periodo = this.datas.getRawValue();
    if (!periodo.inicio || !periodo.termino || !this.aceita(periodo)) return false;
    this.adotar(periodo);
    return true;
  }

  private aceita({ inicio, termino }: Periodo): boolean {
    // Whoever changes both dates passes through periods that he does not mean. A list is empty then; a report would fail.
    if (this.comDatas()) return inicio <= termino || !this.opcoes().length;
    if (inicio > termino) {
      this.msgService.exibirToast('A data inicial não pode ser superior a data final.');
      return false;
    }
    if (termino <= somarMeses(inicio, MAXIMO_DE_MESES)) return true;
    this.msgService.exibirAlert(
      'Não foi possível consultar',
      'Por questões de desempenho, limitamos o intervalo entre as datas por no máximo 6 meses.',
    );
    return false;
  }

  private adotar(periodo: Periodo): void {
    if (this.comDatas()) this.datas.setValue(periodo, { emitEvent: false });
    // Also the same one once more: something may have been sold since.
    this.periodo.set({ ...periodo });
  }

  /** On a device with a wrong date, "today" becomes that of the back end. */
  private async acertarRelogio(): Promise<void> {
    const hoje = this.hoje();
    this.atrasoMs = (await this.timeService.getDate()).getTime() - Date.now();
    if (!this.personalizado() && this.hoje() !== hoje) this.escolher(this.escolha());
  }

  private hoje(): string {
    return diaEm(new Date(Date.now() + this.atrasoMs));
  }
}
