import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';

addIcons({ checkmarkOutline });

/** Saves what an editor holds. It stands in the editor's `<cabecalho-tela>`. */
@Component({
  selector: 'botao-salvar',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button [disabled]="disabled()">
      <ion-icon aria-hidden="true" slot="start" name="checkmark-outline" />
      {{ texto() }}
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
    /* A small phone needs the room for the title. */
    @media (max-width: 22em) {
      ion-icon {
        display: none;
      }
    }
  `,
})
export class BotaoSalvar {
  readonly disabled = input(false);
  readonly texto = input('Salvar');
}
