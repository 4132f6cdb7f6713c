/*
 * Shows a list of option items to be ticked and closes the screen with those that were ticked. The
 * caller supplies the items; the ticks live in marcacao, and escolher reads them and passes them
 * to the exit function taken from the navigation service.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Marcacao } from '../../../../core/lists/marcacao';
import { MsgService } from '../../../../core/messages/msg.service';
import { BotaoSalvar } from '../../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { ItemOpcao } from '../../../produto';
import { ItensAMarcar } from '../itens-a-marcar';

/** Items that other groups have, for a group that does not have them yet. Hands back the chosen ones. */
@Component({
  selector: 'page-escolher-itens-globais',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, ItensAMarcar],
  templateUrl: './escolher-itens-globais.page.html',
})
export class EscolherItensGlobaisPage {
  readonly itens = input.required<ItemOpcao[]>();

  private readonly msgService = inject(MsgService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();
  /**
   * Given as a function because a required input cannot be read yet while the fields are being set
   * up.
   */
  protected readonly marcacao = new Marcacao<ItemOpcao>(() => this.itens());

  protected async escolher(): Promise<void> {
    const escolhidos = this.marcacao.marcados();
    // With nothing ticked the screen stays open and a toast asks for at least one item.
    if (escolhidos.length) await this.sair(escolhidos);
    else this.msgService.exibirToast('Escolha no mínimo 1 item.');
  }
}
