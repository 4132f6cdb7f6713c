/*
 * Lets a person pick a date on wheels and closes the window with the result. The inputs give a
 * starting date, which fills one writable signal per wheel; the turned wheels then feed a computed
 * text that is always put together from all of them. That text is corrected to a day the month has
 * and, where there is a year, to the allowed range. Only the Ok button hands it over.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { Overlays } from '../../messages/overlays';
import { diaDoAno, diasDoMes, partesDaData } from './partes-da-data';

/**
 * Where the wheel of years begins when no earliest date is given.
 */
const PRIMEIRO_ANO = 1900;

/** A small window with a wheel for each part of a date. Hands back the date, or nothing. */
@Component({
  selector: 'escolher-data',
  imports: [IonButton, IonPicker, IonPickerColumn, IonPickerColumnOption],
  template: `
    <h2>{{ titulo() }}</h2>
    <ion-picker>
      <ion-picker-column numeric-input="true" aria-label="Dia" [value]="dia()" (ionChange)="dia.set(numero($event))">
        @for (valor of dias(); track valor) {
          <ion-picker-column-option [value]="valor">{{ doisDigitos(valor) }}</ion-picker-column-option>
        }
      </ion-picker-column>
      <ion-picker-column numeric-input="true" aria-label="Mês" [value]="mes()" (ionChange)="mes.set(numero($event))">
        @for (valor of meses; track valor) {
          <ion-picker-column-option [value]="valor">{{ doisDigitos(valor) }}</ion-picker-column-option>
        }
      </ion-picker-column>
      @if (maximo()) {
        <ion-picker-column numeric-input="true" aria-label="Ano" [value]="ano()" (ionChange)="ano.set(numero($event))">
          @for (valor of anos(); track valor) {
            <ion-picker-column-option [value]="valor">{{ valor }}</ion-picker-column-option>
          }
        </ion-picker-column>
      }
    </ion-picker>
    <div class="botoes">
      <ion-button fill="clear" (click)="fechar()">Fechar</ion-button>
      <ion-button fill="clear" (click)="fechar(escolhida())">Ok</ion-button>
    </div>
  `,
  styles: `
    h2 {
      margin: 20px 20px 8px;
      font-size: 1.125rem;
      font-weight: 700;
    }

    .botoes {
      display: flex;
      justify-content: end;
      padding: 0 20px 20px;
    }
  `,
})
export class EscolherData {
  private readonly overlays = inject(Overlays);

  readonly titulo = input('');
  /** "1990-03-05", or "05-03" for a day of any year. */
  readonly valor = input<string | null>();
  /** The latest date that can be chosen; without one, only day and month are asked. */
  readonly maximo = input<string>();
  /** The earliest one, where it is not a date of the past. The wheels then start there. */
  readonly minimo = input<string>();

  /**
   * Dates written year first sort as text in the order of time. With no value and a minimum of
   * "2024-05-10", the wheels start at that minimum. With neither, partesDaData takes the year of
   * the maximum less 25, on 1 January: "2024-06-30" gives 1999.
   */
  private readonly inicial = computed(() => {
    const [valor, minimo] = [this.valor() ?? '', this.minimo() ?? ''];
    return partesDaData(valor < minimo ? minimo : valor, this.maximo());
  });
  /**
   * The wheels can be turned freely, but go back to the starting date if an input changes.
   */
  protected readonly dia = linkedSignal(() => this.inicial().dia);
  protected readonly mes = linkedSignal(() => this.inicial().mes);
  protected readonly ano = linkedSignal(() => this.inicial().ano);

  protected readonly meses = sequencia(1, 12);
  /**
   * anoDe gives 0 without a minimum, and `||` then falls back to the first year. The template
   * reads this list only when there is a maximum, which sets its end.
   */
  protected readonly anos = computed(() => sequencia(anoDe(this.minimo()) || PRIMEIRO_ANO, anoDe(this.maximo())));
  /**
   * Follows the month and year wheels. Without a year wheel the year stays the leap year 2000 for
   * a "05-03" or for no value, so 29 February is offered.
   */
  protected readonly dias = computed(() => sequencia(1, diasDoMes(this.mes(), this.ano())));
  protected readonly escolhida = computed(() => {
    // The day signal can still hold 31 after the month is turned to April. The list then has 30
    // days, so 30 is taken.
    const diaQueExiste = Math.min(this.dia(), this.dias().length);
    const maximo = this.maximo();
    if (!maximo) return diaDoAno(diaQueExiste, this.mes());
    const data = `${this.ano()}-${this.doisDigitos(this.mes())}-${this.doisDigitos(diaQueExiste)}`;
    const minimo = this.minimo() ?? '';
    // The wheels offer whole years, so a day before the minimum or after the maximum can be
    // reached; the nearest limit is returned instead.
    if (data < minimo) return minimo;
    return data > maximo ? maximo : data;
  });

  protected doisDigitos(valor: number): string {
    return String(valor).padStart(2, '0');
  }

  /**
   * A picker column may report its value as text or number; the signals hold numbers.
   */
  protected numero(evento: CustomEvent<{ value?: string | number }>): number {
    return Number(evento.detail.value);
  }

  /**
   * "Fechar" passes no date, and CampoData then leaves its value as it was.
   */
  protected async fechar(data?: string): Promise<void> {
    const { modais } = await this.overlays.abrir();
    await modais.dismiss(data);
  }
}

function anoDe(data = ''): number {
  return Number(data.slice(0, 4));
}

/**
 * Both ends are included: from 1 to 12 gives twelve numbers.
 */
function sequencia(de: number, ate: number): number[] {
  return Array.from({ length: ate - de + 1 }, (_, i) => de + i);
}
