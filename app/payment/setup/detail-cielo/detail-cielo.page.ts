/*
 * Tells a business how to have Cielo report paid PIX, by filling the shared webhook instructions
 * with Cielo's description and texts. The support number comes from one constant, both for the
 * visible text and for the link that dials it.
 */
import { Component } from '@angular/core';
import { CIELO, SUPORTE_DA_CIELO } from '../adquirentes-integradas';
import { InstrucoesDoWebhook } from '../instrucoes-do-webhook';

@Component({
  selector: 'page-detail-cielo',
  imports: [InstrucoesDoWebhook],
  template: `
    <instrucoes-do-webhook
      [adquirente]="CIELO"
      caminho="cielo"
      onde="com o suporte da Cielo"
      finalizada="Agora sua integração com o Cielo está finalizada e pronta para uso."
    >
      <div>
        <h2>Cadastrar URL</h2>
        <p>
          Antes de qualquer coisa, é importante garantir que o seu cadastro esteja finalizado e que a opção de pagamento
          por pix esteja ativada na sua conta. Essa ativação pode ser feita pelo próprio site da Cielo, na aba "Pix".
        </p>
        <p>
          Após isso, você deve contatar o suporte da Cielo, para <b>cadastrar sua url personalizada</b> e receber
          confirmações de pagamento via pix no app, <b>copie a url abaixo</b> e siga os passos do suporte.
        </p>
      </div>
      <p depois>
        Suporte: <a [href]="'tel:' + SUPORTE_DA_CIELO">{{ SUPORTE_DA_CIELO }}</a>
      </p>
    </instrucoes-do-webhook>
  `,
  styleUrl: '../setup.scss',
})
export class DetailCieloPage {
  /**
   * Repeated as a member because the template cannot see imports. The instructions take the whole
   * description, not just the name.
   */
  protected readonly CIELO = CIELO;
  protected readonly SUPORTE_DA_CIELO = SUPORTE_DA_CIELO;
}
