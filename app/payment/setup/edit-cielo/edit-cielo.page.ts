/*
 * Hands the Cielo definition to the shared credentials component and keeps no logic or state of
 * its own.
 */
import { Component } from '@angular/core';
import { CIELO } from '../adquirentes-integradas';
import { CredenciaisDaAdquirente } from '../credenciais-da-adquirente';

@Component({
  selector: 'page-edit-cielo',
  imports: [CredenciaisDaAdquirente],
  template: '<credenciais-da-adquirente [adquirente]="adquirente" />',
})
export class EditCieloPage {
  protected readonly adquirente = CIELO;
}
