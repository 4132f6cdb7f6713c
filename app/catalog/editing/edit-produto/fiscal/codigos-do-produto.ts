/*
 * Shows the fiscal codes without keeping any state: what appears follows from the signals of
 * EdicaoDoProduto. Where the category has codes that apply, a toggle is offered, with those codes
 * listed read-only until it is on. Turning it on calls alterarNfCategoria(), which fills the form
 * with the category's codes as a start. In a business that issues no receipts, both conditions are
 * false and nothing is shown.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { CodigosFiscais } from '../../../../fiscal/codigos-fiscais/codigos-fiscais';
import { EdicaoDoProduto } from '../edicao-do-produto';

/** The codes with which the product is issued on receipts: its own, or those of its category. */
@Component({
  selector: 'codigos-do-produto',
  imports: [CodigosFiscais, IonToggle, ReactiveFormsModule],
  template: `
    @let daCategoria = edicao.categoria()?.notaFiscal;
    @if (edicao.categoriaConfigurouNf()) {
      <div class="formulario" [formGroup]="edicao.form">
        <ion-toggle
          justify="space-between"
          formControlName="sobrescreverNfCategoria"
          (ionChange)="edicao.alterarNfCategoria()"
        >
          Sobrescrever configuração da categoria?
        </ion-toggle>
        @if (!edicao.temCodigosProprios()) {
          <ul>
            <li><b>Emitir NFC-e deste produto?</b>: {{ daCategoria?.emiteNf ? 'Sim' : 'Não' }}</li>
            <li><b>Código NCM</b>: {{ daCategoria?.codigoNcm || 'Não informado' }}</li>
            <li><b>Código CFOP</b>: {{ daCategoria?.cfop || 'Não informado' }}</li>
          </ul>
        }
      </div>
    }
    @if (edicao.temCodigosProprios()) {
      <codigos-fiscais [form]="edicao.form.controls.notaFiscal" />
    }
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      line-height: 1.7;
      list-style: none;
    }
  `,
})
export class CodigosDoProduto {
  /**
   * This has to be the instance that the page provides; a provider here would bring a second,
   * separate form.
   */
  protected readonly edicao = inject(EdicaoDoProduto);
}
