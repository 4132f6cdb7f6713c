/*
 * Hands the Mercado Pago definition to the shared credentials component and keeps no logic or
 * state of its own.
 */
import { Component } from '@angular/core';
import { MERCADO_PAGO } from '../adquirentes-integradas';
import { CredenciaisDaAdquirente } from '../credenciais-da-adquirente';

@Component({
  selector: 'page-edit-mercado-pago',
  imports: [CredenciaisDaAdquirente],
  template: '<credenciais-da-adquirente [adquirente]="adquirente" />',
})
export class EditMercadoPagoPage {
  protected readonly adquirente = MERCADO_PAGO;
}
