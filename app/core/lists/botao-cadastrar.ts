import { Component, input } from '@angular/core';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';

addIcons({ addOutline });

/** Floats above a list and adds to it. It stands directly in the `<ion-content>`. */
@Component({
  selector: 'botao-cadastrar',
  imports: [IonFab, IonFabButton, IonIcon],
  host: { slot: 'fixed' },
  template: `
    <ion-fab vertical="bottom" horizontal="end">
      <ion-fab-button [attr.aria-label]="'Cadastrar ' + nome()">
        <ion-icon aria-hidden="true" name="add-outline" />
      </ion-fab-button>
    </ion-fab>
  `,
  styles: ':host { display: contents }',
})
export class BotaoCadastrar {
  /** Of what, for screen readers. */
  readonly nome = input.required<string>();
}
