/*
 * Walks the business through registering its webhook at Pagar.me. The shared instructions
 * component supplies the frame, the copyable address and the finish button, while this page
 * supplies only the wording and the link to the site. The first block is projected above the
 * address and the one marked "depois" below it, so the steps read in the order in which they are
 * done.
 */
import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { abrirLinkExterno } from '../../../core/device/link-externo';
import { PAGAR_ME, WEBHOOKS_DO_PAGAR_ME } from '../adquirentes-integradas';
import { InstrucoesDoWebhook } from '../instrucoes-do-webhook';

/**
 * The value of caminho becomes a segment of the address that the business registers, so changing
 * it changes that address.
 */
@Component({
  selector: 'page-detail-pagar-me',
  imports: [InstrucoesDoWebhook, IonButton],
  template: `
    <instrucoes-do-webhook
      [adquirente]="PAGAR_ME"
      caminho="pagarme"
      onde="no site do Pagar.me"
      finalizada="Agora sua integração com o Pagar.me está finalizada e pronta para uso."
    >
      <div>
        <h2>1º Etapa - Cadastrar URL</h2>
        <p>
          Copie a url abaixo e acesse o site, na aba esquerda clique na opção <b>CONFIGURAÇÕES</b>, e selecione a opção
          <b>Webhooks</b>. Na nova aba selecione a opção <b>"+ Criar webhook"</b> e
          <b>no campo "URL" cole a url copiada</b>.
        </p>
      </div>
      <div depois>
        <ion-button class="site" type="button" fill="clear" (click)="abrirSite()">Acessar o site</ion-button>
        <h2>2º Etapa - Selecionar o evento</h2>
        <p>
          Após adicionar a url, desça um pouco a página até a o tópico "Eventos", nele selecione a opção
          <b>"COBRANÇA"</b> e marque a opção <b>"charge.paid"</b>.
        </p>
        <p>
          Para finalizar desça até o final da página, coloque a sua senha e <b>salve o webhook</b> que você acabou de
          criar.
        </p>
      </div>
    </instrucoes-do-webhook>
  `,
  styleUrl: '../setup.scss',
})
export class DetailPagarMePage {
  /**
   * Templates reach only members of the class, so the imported constant is exposed here.
   */
  protected readonly PAGAR_ME = PAGAR_ME;

  protected abrirSite(): void {
    abrirLinkExterno(WEBHOOKS_DO_PAGAR_ME);
  }
}
