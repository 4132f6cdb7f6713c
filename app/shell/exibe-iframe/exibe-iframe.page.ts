/*
 * Fills the screen below a header with an iframe, whose address and title both come from the
 * caller as required inputs.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';

/** A page of somebody else inside the app. Only addresses that come with the build are opened here. */
@Component({
  selector: 'page-exibe-iframe',
  imports: [CabecalhoTela, IonContent],
  template: `
    <cabecalho-tela [titulo]="title()" />
    <ion-content [scrollY]="false">
      <iframe [src]="endereco()" [title]="title()"></iframe>
    </ion-content>
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
      background: #fff;
    }
  `,
})
export class ExibeIframePage {
  readonly url = input.required<string>();
  readonly title = input.required<string>();

  private readonly sanitizer = inject(DomSanitizer);
  /**
   * Angular refuses a plain string as an iframe's src. The wrapper checks nothing, so the caller
   * decides what loads. Computed keeps one wrapper per url, which spares the frame needless
   * reloads.
   */
  protected readonly endereco = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.url()));
}
