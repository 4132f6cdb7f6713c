/*
 * Hands the Pagar.me definition to the shared credentials component and keeps no logic or state of
 * its own.
 */
import { Component } from '@angular/core';
import { PAGAR_ME } from '../adquirentes-integradas';
import { CredenciaisDaAdquirente } from '../credenciais-da-adquirente';

@Component({
  selector: 'page-edit-pagar-me',
  imports: [CredenciaisDaAdquirente],
  template: '<credenciais-da-adquirente [adquirente]="adquirente" />',
})
export class EditPagarMePage {
  protected readonly adquirente = PAGAR_ME;
}
