/*
 * Frames the webhook instructions of an acquirer, whose page passes in the texts and the steps.
 * The address to copy is built from the API base, the acquirer's path segment and the id of the
 * business, and stands between the two projected blocks. Finishing shows the closing message and
 * leaves the screen.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { urlApi } from '../../core/ambiente';
import { LocalService } from '../../core/business-document/local.service';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CodigoCopiavel } from '../codigo-copiavel';
import type { AdquirenteIntegrada } from './adquirentes-integradas';

/**
 * Leads the business through telling its acquirer where to report a paid PIX. What has to be done first stands inside,
 * what follows with the attribute "depois".
 */
@Component({
  selector: 'instrucoes-do-webhook',
  imports: [BotaoSalvar, CabecalhoTela, CodigoCopiavel, IonContent],
  template: `
    <cabecalho-tela [titulo]="adquirente().titulo">
      <botao-salvar texto="Finalizar" (click)="salvar()" />
    </cabecalho-tela>
    <ion-content>
      <div class="formulario">
        <div class="apresentacao">
          <h2>Confirmação de Pagamento Pix</h2>
          <div class="logos">
            @for (logo of adquirente().logos; track logo) {
              <img [src]="'assets/imgs/adquirentes/' + logo + '.png'" alt="" height="40" />
            }
          </div>
          <p>
            Você está quase lá! Para finalizar a sua integração, é necessário configurar o webhook {{ onde() }}. Essa
            etapa é importante para que a sua integração funcione corretamente!
          </p>
        </div>
        <ng-content />
        <codigo-copiavel rotulo="Copiar endereço" [codigo]="url()" />
        <ng-content select="[depois]" />
      </div>
    </ion-content>
  `,
  styleUrl: './setup.scss',
  styles: ':host { display: contents; }',
})
export class InstrucoesDoWebhook {
  readonly adquirente = input.required<AdquirenteIntegrada>();
  /** "no site do Pagar.me" */
  readonly onde = input.required<string>();
  /** How the address of the notices names the acquirer. */
  readonly caminho = input.required<string>();
  readonly finalizada = input.required<string>();

  /**
   * Read once at creation, so the address keeps this id for as long as the component lives.
   */
  private readonly localId = inject(LocalService).id;
  private readonly msgService = inject(MsgService);
  /**
   * Obtained while the component is created, where inject is allowed, and called later by salvar.
   */
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * With caminho "pagarme" and the id "abc" the path after urlApi is
   * /pagamento-online/webhook/pagarme/abc.
   */
  protected readonly url = computed(() => `${urlApi}/pagamento-online/webhook/${this.caminho()}/${this.localId}`);

  /**
   * Stores nothing and does not check that the webhook exists, since that step is done on the
   * acquirer's site.
   */
  protected async salvar(): Promise<void> {
    // The alert is not awaited, so leaving the screen starts right after this call.
    this.msgService.exibirAlert('Finalizado', this.finalizada());
    await this.sair();
  }
}
