/*
 * Shows a switch and, while it is on, an amount with a button to save it. The parent supplies
 * gravar, which stores both together, and AcaoService runs it for the switch as well as for the
 * button. A stored amount flows into the field only while the person has not edited it.
 */
import { Component, effect, inject, input, model } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { dinheiroDigitado } from '../../../core/dinheiro';
import { Mascara } from '../../../core/forms/mascara';
import { AcaoService } from '../../../core/messages/acao.service';

/** A switch with an amount, such as "free from this total on". Both take effect at once. */
@Component({
  selector: 'regra-com-valor',
  imports: [IonButton, IonIcon, IonInput, IonItem, IonToggle, Mascara, ReactiveFormsModule],
  template: `
    @if (exibeChave()) {
      <ion-item>
        <ion-toggle [checked]="ligada()" (ionChange)="alternar($event)"><ng-content /></ion-toggle>
      </ion-item>
    }
    @if (ligada()) {
      <ion-item>
        <ion-input
          labelPlacement="stacked"
          [label]="rotulo()"
          [placeholder]="exemplo()"
          [formControl]="valor"
          mascara="dinheiro"
        />
        <ion-button
          slot="end"
          fill="clear"
          size="default"
          [attr.aria-label]="'Salvar ' + rotulo()"
          (click)="confirmar()"
        >
          <ion-icon aria-hidden="true" slot="icon-only" name="checkmark-outline" />
        </ion-button>
      </ion-item>
    }
  `,
  // Each item goes on in the list, even the last one in here.
  styles: ':host { display: contents } :host ion-item:last-child { --inner-border-width: 0 0 1px }',
})
export class RegraComValor {
  readonly ligada = model.required<boolean>();
  /** The stored amount. */
  readonly guardado = input<string | number | null>();
  /**
   * When false, only the amount is shown, and only if ligada is true.
   */
  readonly exibeChave = input(true);
  readonly rotulo = input.required<string>();
  readonly exemplo = input<string>('');
  /** Stores the rule, and tells what has changed. */
  readonly gravar = input.required<(ligada: boolean, valor: string) => Promise<void>>();

  private readonly acaoService = inject(AcaoService);

  protected readonly valor = new FormControl('', { nonNullable: true });

  constructor() {
    // Runs again when the stored amount changes. Reset leaves the field pristine, so later amounts
    // still get in; a missing one leaves the field as it is.
    effect(() => {
      const guardado = this.guardado();
      if (this.valor.pristine && guardado !== null && guardado !== undefined) {
        this.valor.reset(dinheiroDigitado(guardado));
      }
    });
  }

  protected async alternar(evento: ToggleCustomEvent): Promise<void> {
    await this.acaoService.alternar(evento, (ligada) => {
      // Set before saving, so the amount appears or goes at once.
      this.ligada.set(ligada);
      return this.gravar()(ligada, this.valor.value);
    });
    // The switch may stand elsewhere once the action is over, so its final position is what
    // counts.
    this.ligada.set(evento.target.checked);
  }

  protected async confirmar(): Promise<void> {
    const gravou = await this.acaoService.executar(() => this.gravar()(true, this.valor.value), 'Falha ao salvar');
    // Only a successful save lets stored amounts in again; after a failure the typed one stays.
    if (gravou) this.valor.markAsPristine();
  }
}
