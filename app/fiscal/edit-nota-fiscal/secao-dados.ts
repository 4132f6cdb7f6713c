/*
 * Shows the fields for the kind of sale, the payment and the discount, bound straight to the form
 * of the shared `NotaEmEdicao`. It keeps no input of its own: what is visible follows the computed
 * signals there, so choosing delivery brings up the fee and choosing the card machine brings up
 * the cards. The discount is checked when its field loses focus, since a half-typed amount says
 * little.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { cartoesDaMaquininha } from '../../payment/formas-de-pagamento';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { EscolhaDaForma } from '../../payment/campos-do-pagamento/escolha-da-forma';
import { NotaEmEdicao } from './nota-em-edicao';

/**
 * The number goes into the form, the text is what the person reads.
 */
type Opcoes = [valor: number, texto: string][];

const { dinheiro, maquininha, pix, online, prazo } = FormaPagamentoTipo;

/** What kind of sale it was, and how it is paid. */
@Component({
  selector: 'dados-da-nota',
  imports: [Campo, EscolhaDaForma, IonInput, IonSelect, IonSelectOption, Mascara, ReactiveFormsModule],
  template: `
    <ng-container [formGroup]="edicao.form">
      <ion-select interface="action-sheet" formControlName="tipo" [label]="'Tipo da ' + edicao.tipoNotaFiscal()">
        <ion-select-option value="presencial">Dentro da empresa (consumo ou retirar)</ion-select-option>
        <ion-select-option value="entrega">Delivery (necessário CPF/CNPJ do cliente)</ion-select-option>
      </ion-select>
      @if (edicao.isNfe()) {
        @for (escolha of daNfe; track escolha.campo) {
          <ion-select interface="action-sheet" [label]="escolha.rotulo" [formControlName]="escolha.campo">
            @for (opcao of escolha.opcoes; track opcao[0]) {
              <ion-select-option [value]="opcao[0]">{{ opcao[1] }}</ion-select-option>
            }
          </ion-select>
        }
      }
      @if (edicao.isEntrega()) {
        <ion-input label="Valor da Taxa de Entrega" mascara="dinheiro" comoNumero formControlName="valorEntrega" />
      }
      <escolha-da-forma [formas]="fps" />
      @if (edicao.isMaquininha()) {
        <ion-select
          label="Escolha o cartão"
          placeholder="Qual cartão será utilizado?"
          interface="action-sheet"
          formControlName="tipoCartao"
        >
          @for (cartao of cartoes(); track cartao) {
            <ion-select-option [value]="cartao">{{ cartao }}</ion-select-option>
          }
        </ion-select>
      }
      @if (edicao.local()?.config?.permiteAcrescimoJuros) {
        <ion-input
          label="Desconto (Opcional)"
          mascara="dinheiro"
          comoNumero
          formControlName="desconto"
          (ionBlur)="edicao.conferirDesconto()"
        />
      }
    </ng-container>
  `,
  styleUrl: './secao.scss',
})
export class SecaoDados {
  protected readonly edicao = inject(NotaEmEdicao);

  /**
   * Of these, only `maquininha` brings up the select for the card, by way of `isMaquininha()`.
   */
  protected readonly fps = [dinheiro, maquininha, pix, online, prazo];
  /**
   * The business may not have loaded yet, so an empty object stands in for it; the list is worked
   * out again once it arrives.
   */
  protected readonly cartoes = computed(() => cartoesDaMaquininha(this.edicao.local() ?? {}));
  /**
   * One select is drawn for each entry, for an NF-e only. `campo` has to name a control of
   * `NotaEmEdicao.form`: it is typed as plain text, so a misspelt name passes the compiler and
   * fails when Angular looks for the control. The values have to stay numbers, as the controls
   * hold numbers and `lerNota` passes them on unchanged. The controls start at 1, which selects
   * the first option of the first two lists but the second option of `consumidorFinal`, whose
   * values begin at 0.
   */
  protected readonly daNfe: { campo: string; rotulo: string; opcoes: Opcoes }[] = [
    {
      campo: 'localOperacao',
      rotulo: 'Local da Operação',
      opcoes: [
        [1, 'Operação interna'],
        [2, 'Operação interestadual'],
        [3, 'Operação com exterior'],
      ],
    },
    {
      campo: 'finalidadeEmissao',
      rotulo: 'Finalidade Emissão',
      opcoes: [
        [1, 'Normal'],
        [2, 'Complementar'],
        [3, 'Nota de ajuste'],
        [4, 'Devolução'],
      ],
    },
    {
      campo: 'consumidorFinal',
      rotulo: 'Tipo de Consumidor',
      opcoes: [
        [0, 'Consumidor Normal (Adquirindo produto para comercialização/revenda)'],
        [1, 'Consumidor Final (Adquirindo produto para consumo próprio)'],
      ],
    },
  ];
}
