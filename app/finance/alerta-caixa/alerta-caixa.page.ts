/*
 * Shows the warning text it is given and, on Ok, replaces itself with the cash register screen.
 * The drawer is looked up again and the administrator password step is passed before that screen
 * opens.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { firstValueFrom } from 'rxjs';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CaixaFinanceiroService } from '../caixa-financeiro.service';

/** Says that the cash register has been open for too long, and leads to it. */
@Component({
  selector: 'page-alerta-caixa',
  imports: [IonButton],
  template: `
    <h2>Aviso sobre o caixa</h2>
    <p>
      <strong>{{ mensagem() }}</strong>
    </p>
    <p>Verifique agora se é necessário fechar seu caixa e abrir novamente.</p>
    <ion-button expand="block" (click)="abrirPaginaCaixa()">Ok</ion-button>
  `,
  styles: `
    :host {
      padding: 24px;
    }
    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 700;
    }
    p {
      line-height: 1.5;
    }
  `,
})
export class AlertaCaixaPage {
  readonly mensagem = input('');

  private readonly navegacao = inject(NavegacaoService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly caixaFinanceiroService = inject(CaixaFinanceiroService);
  private readonly sair = this.navegacao.saidaDaTela();

  /**
   * Leaves first, so the register does not open on top of the warning. The drawer may have been
   * closed while the warning stood there; then nothing more opens. The modal gets no `id`, so it
   * shows the current register.
   */
  protected async abrirPaginaCaixa(): Promise<void> {
    await this.sair();
    if (!(await firstValueFrom(this.caixaFinanceiroService.buscarAberto()))) return;
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.abrirFecharCaixa, () =>
      this.navegacao.abrirModal('AbrirFecharCaixaPage'),
    );
  }
}
