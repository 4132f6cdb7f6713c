/*
 * Takes the link of a menu from a text field and has the service import it. The text is trimmed
 * and checked first, and a problem is shown as a toast without any request. A valid link goes
 * through AcaoService, and only its success leads to the closing message, which asks the staff to
 * look over the products.
 */
import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { ImportacaoCardapioService } from './importacao-cardapio.service';
import { problemaDoLink } from './problema-do-link';

/** For a business that begins here with the menu that it has at the marketplace. */
@Component({
  selector: 'page-importar-cardapio-ifood',
  imports: [CabecalhoTela, IonButton, IonContent, IonTextarea, ReactiveFormsModule],
  template: `
    <cabecalho-tela titulo="Cardápio do iFood" />
    <ion-content>
      <div class="formulario">
        <h2>Importar do iFood</h2>
        <ion-textarea
          label="URL"
          labelPlacement="stacked"
          fill="outline"
          placeholder="Informe a URL do seu cardápio"
          inputmode="url"
          autoGrow
          [formControl]="url"
        />
        <ion-button (click)="importar()">Importar</ion-button>
      </div>
    </ion-content>
  `,
  styles: 'h2 { margin: 0; font-size: 1.25rem; font-weight: 700 }',
})
export class ImportarCardapioIfoodPage {
  private readonly importacaoCardapioService = inject(ImportacaoCardapioService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  /**
   * Being non-nullable, the control falls back to an empty text on a reset, so importar can trim
   * the value without a test for null.
   */
  protected readonly url = new FormControl('', { nonNullable: true });

  protected async importar(): Promise<void> {
    // Trimming has to come before the check, which refuses any space: a link pasted with a blank
    // at its end would otherwise be turned down.
    const link = this.url.value.trim();
    const problema = problemaDoLink(link);
    if (problema) {
      this.msgService.exibirToast(problema);
      return;
    }
    const falha = 'Houve um erro inesperado ao importar. Tente novamente ou solicite suporte!';
    // The service call is passed as a function, so that it starts inside executar. A falsy result
    // ends the method here, before the message of success.
    if (!(await this.acaoService.executar(() => this.importacaoCardapioService.importar(link), 'AVISO', falha))) return;
    this.msgService.exibirAlert(
      'SUCESSO',
      'O seu cardápio foi importado com sucesso. Por favor, revise os produtos para que possa divulgar ao seu cliente!',
    );
  }
}
