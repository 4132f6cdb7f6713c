/*
 * Shows the section of the settings that `opcao` names and lets the button in the header save it.
 * The section is created by the outlet, so the button reaches it through the outlet's instance; a
 * click before that instance exists does nothing.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input, type Type } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { secoes, type Secao, type SecaoConfiguracao } from './secoes';

/** One section of the settings of the business. */
@Component({
  selector: 'page-configuracoes',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, NgComponentOutlet],
  template: `
    <cabecalho-tela [titulo]="'Config. ' + secao().titulo">
      <botao-salvar (click)="aberta.componentInstance?.salvar()" />
    </cabecalho-tela>
    <ion-content>
      <ng-container #aberta="ngComponentOutlet" [ngComponentOutlet]="secao().componente" />
    </ion-content>
  `,
})
export class ConfiguracoesPage {
  readonly opcao = input.required<SecaoConfiguracao>();

  /**
   * The declared type reduces the different section classes to Secao, so whichever is shown offers
   * `salvar`.
   */
  protected readonly secao = computed<{ titulo: string; componente: Type<Secao> }>(() => secoes[this.opcao()]);
}
