/*
 * Frames projected content with two arrow buttons and emits the direction when one is pressed. It
 * neither knows what is being leafed through nor changes it: the parent moves on and projects the
 * new text, which a screen reader then announces because it sits in a live region.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronBackOutline, chevronForwardOutline } from 'ionicons/icons';

// Must run before the template asks for "chevron-back-outline" and "chevron-forward-outline" by
// name.
addIcons({ chevronBackOutline, chevronForwardOutline });

/**
 * What is chosen, between the arrows that lead to the one before and the next:
 * `<entre-setas anterior="Ano anterior" proximo="Próximo ano" (passo)="somarAnos($event)">2024</entre-setas>`.
 */
@Component({
  selector: 'entre-setas',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" [attr.aria-label]="anterior()" [disabled]="semAnterior()" (click)="passo.emit(-1)">
      <ion-icon aria-hidden="true" slot="icon-only" name="chevron-back-outline" />
    </ion-button>
    <span aria-live="polite"><ng-content /></span>
    <ion-button fill="clear" [attr.aria-label]="proximo()" [disabled]="semProximo()" (click)="passo.emit(1)">
      <ion-icon aria-hidden="true" slot="icon-only" name="chevron-forward-outline" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      font-variant-numeric: tabular-nums;
    }

    ion-button {
      min-width: 48px;
      min-height: 44px;
      margin: 0;
    }
  `,
})
export class EntreSetas {
  /** What the arrows say. */
  readonly anterior = input.required<string>();
  /**
   * Both labels are required, because the buttons hold nothing but a hidden icon.
   */
  readonly proximo = input.required<string>();
  /**
   * Set by the parent at the first item; the arrow is then disabled and no -1 is emitted.
   */
  readonly semAnterior = input(false);
  readonly semProximo = input(false);
  /** -1 or 1. */
  readonly passo = output<-1 | 1>();
}
