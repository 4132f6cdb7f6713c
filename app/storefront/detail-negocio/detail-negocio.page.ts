import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { LocalService } from '../../core/business-document/local.service';
import { CabecalhoTela } from '../../shell/cabecalho-tela';

/** What the business tells about itself. */
@Component({
  selector: 'page-detail-negocio',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './detail-negocio.page.html',
})
export class DetailNegocioPage {
  /** Opened above another screen, and closed by a button of its own. */
  readonly modal = input(false);

  protected readonly local = toSignal(inject(LocalService).local$);
}
