import { Component, inject, input } from '@angular/core';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { ReceitaService } from '../receita.service';
import { PagamentoDaConta } from '../pagamento/pagamento-da-conta';

/** The money of a revenue has come in: how much, and when. */
@Component({
  selector: 'page-pagar-receita',
  imports: [PARTES_DO_EDITOR],
  templateUrl: '../pagamento/pagamento-da-conta.html',
})
export class PagarReceitaPage {
  readonly id = input.required<string>();

  protected readonly titulo = 'Pagar Receita';
  protected readonly pagamento = new PagamentoDaConta(this.id, inject(ReceitaService));
}
