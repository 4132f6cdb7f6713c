import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';

addIcons({ checkmarkOutline });

/** What a screen is there for: saving, choosing, closing an order. It stands in the screen's `<cabecalho-tela>`. */
@Component({
  selector: 'botao-salvar',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button expand="block" [disabled]="disabled()">
      <ion-icon aria-hidden="true" slot="start" name="checkmark-outline" />
      {{ texto() }}
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BotaoSalvar {
  readonly disabled = input(false);
  readonly texto = input('Salvar');
}
