/*
 * Shows a payment code and copies it to the clipboard, on its own when the code arrives or changes
 * and again on a tap on the button or the code. Both ways run through `copiarCodigo`, which shows
 * a confirmation for a short time if the copy worked.
 */
import { Component, DestroyRef, effect, inject, input, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { copyOutline } from 'ionicons/icons';
import { copiarTexto } from '../core/device/copiar-texto';

addIcons({ copyOutline });

const AVISO_MS = 3000;

/** A code to paste elsewhere: it is on the clipboard as soon as it shows, and again after a tap. */
@Component({
  selector: 'codigo-copiavel',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button expand="block" (click)="copiarCodigo()">
      <ion-icon aria-hidden="true" slot="start" name="copy-outline" />
      {{ rotulo() }}
    </ion-button>
    @if (exibirMsgCodigo()) {
      <p role="status">Código de pagamento copiado</p>
    }
    <code title="Copiar chave PIX" (click)="copiarCodigo()">{{ codigo() }}</code>
  `,
  styles: `
    code {
      display: block;
      margin-top: 12px;
      padding: 14px;
      border: 1px dashed var(--texto-suave);
      border-radius: var(--raio);
      font: inherit;
      font-size: 0.9375rem;
      background: var(--superficie-2);
      user-select: text;
      cursor: pointer;
    }

    p {
      margin: 8px 0 0;
      font-weight: 700;
      color: var(--certo);
    }
  `,
})
export class CodigoCopiavel {
  readonly codigo = input.required<string>();
  readonly rotulo = input('Copiar chave PIX');

  protected readonly exibirMsgCodigo = signal(false);
  private aviso?: ReturnType<typeof setTimeout>;

  constructor() {
    // A timer still running would otherwise fire after the component is gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.aviso));
    effect(() => {
      // Only a new code should start this again, so signals read while copying are left untracked.
      // An empty code is not copied.
      if (this.codigo()) untracked(() => void this.copiarCodigo());
    });
  }

  protected async copiarCodigo(): Promise<void> {
    // The copy comes first, so a tap while the message shows still copies, but starts no second
    // timer. With taps at 0 and 2 seconds, the message goes at about 3 seconds, not 5.
    if (!(await copiarTexto(this.codigo())) || this.exibirMsgCodigo()) return;
    this.exibirMsgCodigo.set(true);
    this.aviso = setTimeout(() => this.exibirMsgCodigo.set(false), AVISO_MS);
  }
}
