/*
 * Offers the staff three ways to reach customers: the chats, the editor for a new message and the
 * list of stored ones. Each row hands a page name, as a plain string, to the shared
 * NavegacaoService, so the names must stay in step with those under which the pages are opened
 * elsewhere. The page loads nothing and keeps no state of its own.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';

/** The staff's ways to reach the customers. */
@Component({
  selector: 'page-escolha-mensagem-empresa',
  imports: [CabecalhoTela, IonContent, IonItem, IonLabel, IonList],
  template: `
    <cabecalho-tela titulo="Mensagens" />
    <ion-content>
      <ion-list class="cartao">
        <ion-item button (click)="navegacao.abrir('ChatsPage')">
          <ion-label>
            <h2>Conversas</h2>
            <p>Converse diretamente com seus clientes utilizando o <b>chat</b>.</p>
          </ion-label>
        </ion-item>
        <ion-item button (click)="navegacao.abrir('EditMensagemEmpresaPage')">
          <ion-label>
            <h2>Enviar mensagem</h2>
            <p>
              Envie mensagens e notificações para seus clientes convidando eles para o aplicativo, divulgando banners
              promocionais, mensagens automáticas para pedidos, ao abrir caixa e mais.
            </p>
          </ion-label>
        </ion-item>
        <ion-item button (click)="navegacao.abrir('ListMensagemEmpresaPage')">
          <ion-label>
            <h2>Cadastradas</h2>
            <p>
              Gerencie todas as mensagens e notificações que foram cadastradas, podendo visualizar, alterar ou excluir.
            </p>
          </ion-label>
        </ion-item>
      </ion-list>
    </ion-content>
  `,
})
export class EscolhaMensagemEmpresaPage {
  /**
   * Protected and not private, because the click handlers in the template call it and Angular
   * templates cannot reach private members. The editor is opened from here without a message,
   * whereas the list page passes one along.
   */
  protected readonly navegacao = inject(NavegacaoService);
}
