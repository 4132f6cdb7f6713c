/*
 * Shows the business's app invitation inside a modal and starts a timer on creation that closes
 * it. The device's system decides which of the two stores apply, and a tap on a store opens its
 * link outside the app.
 */
import { Component, DestroyRef, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeOutline, logoApple, logoGooglePlaystore } from 'ionicons/icons';
import { LocalService } from '../../core/business-document/local.service';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { sistemaDoAparelho } from '../../core/device/sistema-do-aparelho';

addIcons({ closeOutline, logoApple, logoGooglePlaystore });

const DURACAO_MS = 3000;

/** Invites a visitor of the website to install the business's own app. Goes away by itself. */
@Component({
  selector: 'page-pop-up',
  imports: [IonIcon],
  templateUrl: './pop-up.page.html',
  styleUrl: './pop-up.page.scss',
})
export class PopUpPage {
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly local = toSignal(inject(LocalService).local$);
  private readonly sistema = sistemaDoAparelho(navigator.userAgent, navigator.maxTouchPoints);
  /**
   * Each store is ruled out only by the other system, so a device that is neither, such as a
   * desktop computer, gets both.
   */
  protected readonly paraAndroid = this.sistema !== 'ios';
  protected readonly paraIos = this.sistema !== 'android';

  constructor() {
    const prazo = setTimeout(() => this.fechar(), DURACAO_MS);
    // Closed earlier by hand, the component would otherwise leave a timer running that fires for a
    // screen already gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(prazo));
  }

  protected abrir(loja: string): void {
    abrirLinkExterno(loja);
  }

  /** Only itself: the visitor may have opened a product above it. */
  protected fechar(): void {
    // Looks upwards from its own element for the modal around it, and does nothing when there is
    // none.
    void this.elemento.closest('ion-modal')?.dismiss();
  }
}
