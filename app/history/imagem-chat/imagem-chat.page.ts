/*
 * Shows the chosen picture and waits for a confirmation. The caller passes the picture in and gets
 * the decision back as the result of the screen; the sending itself is left to the caller.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';

/** A last look at a picture before it is sent. Hands back `{ enviar: true }`, or nothing. */
@Component({
  selector: 'page-imagem-chat',
  imports: [CabecalhoTela, IonButton, IonContent],
  template: `
    <cabecalho-tela titulo="Enviar Imagem" />
    <ion-content>
      <div class="formulario">
        <img alt="Imagem escolhida" [src]="imagem()" />
        <ion-button expand="block" (click)="concluir()">Enviar</ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    img {
      justify-self: center;
      max-width: 100%;
      max-height: 65vh;
      border-radius: var(--raio);
    }
  `,
})
export class ImagemChatPage {
  /**
   * Goes unchanged into the `src` of the image, so it has to be an address that the browser can
   * load.
   */
  readonly imagem = input.required<string>();

  private readonly sair = inject(NavegacaoService).saidaDaTela();

  protected concluir(): Promise<void> {
    // Leaving by another way brings no such object, so the caller must take a missing result as a
    // no.
    return this.sair({ enviar: true });
  }
}
