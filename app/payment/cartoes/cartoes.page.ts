/*
 * Lists the customer's cards that can be used now, and lets them add or delete one. The list
 * combines the stored cards with the business's settings, so a change in either filters it again.
 * Deleting asks first, then runs inside `AcaoService`, where a thrown error stops the success
 * message.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { combineLatest, map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { BotaoCadastrar } from '../../core/lists/botao-cadastrar';
import { LinhasDaLista } from '../../core/lists/linhas-da-lista';
import { listaDe } from '../../core/lists/lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { cartaoUtilizavel, pagamentoDoCartao, rotuloDoCartao, type Cartao } from '../cartao';
import { CartaoService } from '../cartao.service';

addIcons({ trashOutline });

/**
 * Used for both ways of failing, an error and a missing answer, so the customer reads the same
 * words.
 */
const NAO_EXCLUIU = 'Não foi possível excluir. Tente novamente!';

/** The cards with which the signed-in customer can pay in the app. */
@Component({
  selector: 'page-cartoes',
  imports: [BotaoCadastrar, CabecalhoTela, IonButton, IonContent, IonIcon, IonItem, IonLabel, LinhasDaLista],
  templateUrl: './cartoes.page.html',
})
export class CartoesPage {
  private readonly service = inject(CartaoService);
  private readonly localService = inject(LocalService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly rotulo = rotuloDoCartao;
  /**
   * Nothing is listed until both sources have delivered. A card whose acquirer is no longer the
   * active one for its kind stays stored but is left out: held by 'a', it disappears once credit
   * is served by 'b'.
   */
  protected readonly cartoes = listaDe(
    combineLatest([this.service.listarTodos(), this.localService.local$]).pipe(
      map(([cartoes, local]) => cartoes.filter((cartao) => cartaoUtilizavel(cartao, local))),
    ),
  );

  protected async adicionar(): Promise<void> {
    // The result of the window is not used; the list depends on its two streams alone.
    await this.navegacao.abrirModal('EditCartaoPage');
  }

  protected async excluir(cartao: Cartao): Promise<void> {
    // The masked number is shown with the question, so the customer sees which card is meant.
    if (!(await this.msgService.perguntar('Deseja excluir este cartão?', cartao.mascara))) return;
    await this.acaoService.executar(
      async () => {
        // The service knows only credit and debit, so a voucher card is sent as 'credito'.
        const resposta = await this.service.excluir(cartao.id, pagamentoDoCartao(cartao));
        // Without an answer nobody was asked, and the card is still there.
        if (resposta === null) throw new Recusa(NAO_EXCLUIU);
        // Reached only after an answer other than null, as the refusal above leaves the function.
        this.msgService.exibirToast('Cartão foi excluído com sucesso!');
      },
      { aviso: NAO_EXCLUIU },
    );
  }
}
