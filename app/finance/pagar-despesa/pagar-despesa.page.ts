/*
 * Joins the shared payment form and template to the service of expenses.
 */
import { Component, inject, input } from '@angular/core';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { DespesaService } from '../despesa.service';
import { PagamentoDaConta } from '../pagamento/pagamento-da-conta';

/** An expense was paid: how much, and when. */
@Component({
  selector: 'page-pagar-despesa',
  imports: [PARTES_DO_EDITOR],
  templateUrl: '../pagamento/pagamento-da-conta.html',
})
export class PagarDespesaPage {
  readonly id = input.required<string>();

  protected readonly titulo = 'Pagar Despesa';
  /**
   * Has to be made in a field initialiser or the constructor, because inject, toObservable and
   * toSignal need Angular's injection context.
   */
  protected readonly pagamento = new PagamentoDaConta(this.id, inject(DespesaService));
}
