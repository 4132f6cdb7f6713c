/*
 * Joins the parts of the side menu and keeps Ionic's drawer in step with `MenuService`. The signal
 * `aberto` is what counts: other code changes it, and an effect here opens or closes the drawer to
 * match. The component also starts `VisitaService` and passes the mark for unread chat messages on
 * to the menu service. The fixed entries are computed from the current situation, and their taps
 * are carried out by `AcoesDoMenu`.
 */
import { Component, computed, effect, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonMenu } from '@ionic/angular/ion-menu';
import { addIcons } from 'ionicons';
import {
  cardOutline,
  chatbubbleEllipsesOutline,
  downloadOutline,
  giftOutline,
  informationCircleOutline,
  logInOutline,
  logOutOutline,
  personAddOutline,
  pricetagOutline,
  receiptOutline,
  repeatOutline,
  restaurantOutline,
  starOutline,
  storefrontOutline,
  swapHorizontalOutline,
  thumbsUpOutline,
} from 'ionicons/icons';
import { MenuService } from '../../core/screens/menu.service';
import { ChatService } from '../../history/chat.service';
import { entradasFixas } from '../menu-do-cliente';
import { VisitaService } from '../visita.service';
import { AcoesDoMenu } from './acoes-do-menu.service';
import { CabecalhoDoMenu } from './cabecalho-do-menu';
import { PaginasDaEquipe } from './paginas-da-equipe';
import { RodapeDaEquipe } from './rodape-da-equipe';
import { RodapeDoCliente } from './rodape-do-cliente';
import { SituacaoService } from './situacao.service';

addIcons({
  cardOutline,
  chatbubbleEllipsesOutline,
  downloadOutline,
  giftOutline,
  informationCircleOutline,
  logInOutline,
  logOutOutline,
  personAddOutline,
  pricetagOutline,
  receiptOutline,
  repeatOutline,
  restaurantOutline,
  starOutline,
  storefrontOutline,
  swapHorizontalOutline,
  thumbsUpOutline,
});

/** The side menu: what each kind of person may open. */
@Component({
  selector: 'menu-lateral',
  imports: [
    CabecalhoDoMenu,
    IonBadge,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonMenu,
    PaginasDaEquipe,
    RodapeDaEquipe,
    RodapeDoCliente,
  ],
  templateUrl: './menu-lateral.html',
  styleUrl: './menu-lateral.scss',
  // Its parts have entries as well.
  encapsulation: ViewEncapsulation.None,
})
export class MenuLateral {
  /**
   * Reading this before the view exists throws, so it is read inside the effect and the handler,
   * not directly in the constructor.
   */
  private readonly gaveta = viewChild.required(IonMenu);

  protected readonly menu = inject(MenuService);
  protected readonly acoes = inject(AcoesDoMenu);
  protected readonly situacao = inject(SituacaoService);
  /**
   * Starts as false, so there is no unread mark until the chat service has answered.
   */
  protected readonly naoLida = toSignal(inject(ChatService).exibeNaoLido, { initialValue: false });
  protected readonly entradas = computed(() => {
    const situacao = this.situacao.atual();
    // While the situation is not known there are no entries either, and the template has to allow
    // for that.
    return situacao && entradasFixas(situacao);
  });

  constructor() {
    // Copies the value into the shared service, where code outside this component can read it.
    effect(() => this.menu.novidade.set(this.naoLida()));
    inject(VisitaService).iniciar();
    // Runs again whenever `aberto` changes. The promises of `open` and `close` are not awaited.
    effect(() => void (this.menu.aberto() ? this.gaveta().open() : this.gaveta().close()));
  }

  /** Somebody has tapped an entry while the menu was still moving, when Ionic does not let it close. */
  protected fecharSeJaEscolheu(): void {
    // In that case `aberto` is already false and will not change again, so the effect in the
    // constructor does not run a second time and the drawer would stay open.
    if (!this.menu.aberto()) void this.gaveta().close();
  }
}
