/*
 * Turns two typed times into one window of hours, or into undefined while either is incomplete or
 * invalid. Each change in the form is checked and written to the two-way model, but only if the
 * window really differs. A signal made from the same changes decides whether the button for
 * clearing shows.
 */
import { Component, computed, model } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  FormControl,
  FormGroup,
  ReactiveFormsModule,
  type AbstractControl,
  type ValidationErrors,
} from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import type { Janela } from '../time/janela';
import { Campo } from './campo';
import { Mascara } from './mascara';
import { HORA } from './padroes';

/** Narrows a report to a part of the day: `<escolha-janela [(janela)]="janela" />`. While a time is missing there is none. */
@Component({
  selector: 'escolha-janela',
  imports: [Campo, IonButton, IonInput, Mascara, ReactiveFormsModule],
  template: `
    <div class="lado-a-lado" [formGroup]="horarios">
      <ion-input mascara="hora" formControlName="de" label="Horário inicial" placeholder="00:00" [erros]="erros" />
      <ion-input mascara="hora" formControlName="ate" label="Horário final" placeholder="00:00" [erros]="erros" />
    </div>
    @if (preenchido()) {
      <ion-button fill="clear" (click)="limpar()">Limpar Filtro</ion-button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class EscolhaJanela {
  readonly janela = model<Janela>();

  protected readonly horarios = new FormGroup({
    de: new FormControl('', { nonNullable: true, validators: horaQueExiste }),
    ate: new FormControl('', { nonNullable: true, validators: horaQueExiste }),
  });
  /**
   * The key matches the error that horaQueExiste returns.
   */
  protected readonly erros = { hora: 'Horário inválido' };
  /**
   * One field with something in it is enough for the clear button, even while there is no window
   * yet.
   */
  private readonly digitado = toSignal(this.horarios.valueChanges, { initialValue: this.horarios.value });
  protected readonly preenchido = computed(() => Boolean(this.digitado().de || this.digitado().ate));

  constructor() {
    this.horarios.valueChanges.subscribe(() => this.adotar());
  }

  limpar(): void {
    // Both controls are non-nullable, so they return to empty text rather than null. That change
    // runs adotar, which removes the window.
    this.horarios.reset();
  }

  private adotar(): void {
    const { de, ate } = this.horarios.getRawValue();
    const completa = HORA.test(de) && HORA.test(ate);
    // Pads to five characters, so that "8:30", if HORA accepts it, is kept as "08:30".
    const nova = completa ? { de: de.padStart(5, '0'), ate: ate.padStart(5, '0') } : undefined;
    const atual = this.janela();
    // `nova` is a new object each time, so the parts are compared; otherwise the same times would
    // notify the parent again.
    if (atual?.de !== nova?.de || atual?.ate !== nova?.ate) this.janela.set(nova);
  }
}

/** Half a time is not wrong yet. */
function horaQueExiste({ value }: AbstractControl<string>): ValidationErrors | null {
  // Only five characters are judged: "12:3" shows no error, though adotar still yields no window
  // unless HORA accepts it.
  return value?.length === 5 && !HORA.test(value) ? { hora: true } : null;
}
