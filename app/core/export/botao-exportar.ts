import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { downloadOutline } from 'ionicons/icons';

addIcons({ downloadOutline });

/** Saves what a list holds as a spreadsheet. It stands in the list's `<cabecalho-tela>`. */
@Component({
  selector: 'botao-exportar',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button title="Exportar para Excel" aria-label="Exportar para Excel">
      <ion-icon aria-hidden="true" slot="icon-only" name="download-outline" />
    </ion-button>
  `,
  styles: ':host { display: contents }',
})
export class BotaoExportar {}
