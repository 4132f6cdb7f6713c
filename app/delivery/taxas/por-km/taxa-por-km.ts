/*
 * Shows the fields of a FormTaxaPorKm that its parent owns, and empties a band limit that overlaps
 * another band. An emptied limit fails its required check, so the form stays invalid until it is
 * filled again.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline, trashOutline } from 'ionicons/icons';
import { Campo } from '../../../core/forms/campo';
import { Mascara } from '../../../core/forms/mascara';
import { inicioSobrepoe, terminoSobrepoe } from './faixas';
import type { FormTaxaPorKm } from './form-taxa-por-km';

addIcons({ addOutline, trashOutline });

/** The fields of the prices by distance. */
@Component({
  selector: 'taxa-por-km',
  imports: [Campo, IonButton, IonIcon, IonInput, IonSelect, IonSelectOption, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './taxa-por-km.html',
  styleUrl: './taxa-por-km.scss',
})
export class CamposTaxaPorKm {
  readonly form = input.required<FormTaxaPorKm>();
  /** Delivery is free for every address, so prices are hidden. */
  readonly gratis = input(false);

  /** A start that lies inside an earlier band is emptied. */
  protected conferirInicio(i: number): void {
    const { faixas } = this.form();
    // Only rows above count: after a band that ends at 3, a start of 2 is emptied, while 3 may
    // stay.
    if (inicioSobrepoe(faixas.getRawValue(), i)) faixas.at(i).controls.inicio.setValue(null);
  }

  protected conferirTermino(i: number): void {
    const { faixas } = this.form();
    // With a start of 3, an end of 3 is emptied; so is 7 when a later row starts at 6.
    if (terminoSobrepoe(faixas.getRawValue(), i)) faixas.at(i).controls.termino.setValue(null);
  }
}
