/*
 * Edits three switches that turn on the finances, the cash drawer and the financial report. The
 * form is filled from the business's configuration, and saving writes the switches back through
 * the same service that supplies it.
 */
import { Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { LocalService } from '../../core/business-document/local.service';
import { criarChave } from '../../core/forms/chave';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { seguirLocal } from '../../core/forms/seguir-local';

/** Which parts of the finances the business uses. */
@Component({
  selector: 'page-financeiro-config',
  imports: [IonToggle, PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela titulo="Configurar Financeiro">
      <botao-salvar (click)="atualizarFinanceiroConfig()" />
    </cabecalho-tela>
    <ion-content>
      <form class="ajustes" [formGroup]="form">
        <ion-toggle formControlName="ativado">Ativar?</ion-toggle>
        <ion-toggle formControlName="ativadoCaixa">Ativar caixa financeiro?</ion-toggle>
        <ion-toggle formControlName="ativadoRelatorio">Ativar relatório do financeiro?</ion-toggle>
      </form>
    </ion-content>
  `,
})
export class FinanceiroConfigPage {
  private readonly localService = inject(LocalService);

  protected readonly form = new FormGroup({
    ativado: criarChave(),
    ativadoCaixa: criarChave(),
    ativadoRelatorio: criarChave(),
  });
  private readonly salvamento = new Salvamento(this.form, {
    feito: 'Atualizado com sucesso!',
    tituloDaFalha: 'Erro inesperado',
    falha: 'Houve um problema ao salvar as configuração do financeiro. Por favor solicite suporte!',
  });

  constructor() {
    // A business that has no financial settings yet yields an empty object, so the form is handed
    // no values instead of undefined.
    seguirLocal(this.form, ({ config }) => config?.financeiroConfig ?? {});
  }

  protected async atualizarFinanceiroConfig(): Promise<void> {
    const { id, config } = this.localService;
    // The stored settings are spread first and the form second: the three switches win, while any
    // other setting kept in the same object survives. Sending the form alone would leave those
    // others out of what is passed on.
    await this.salvamento.salvar(() =>
      this.localService.atualizarFinanceiroConfig(id, { ...config?.financeiroConfig, ...this.form.getRawValue() }),
    );
  }
}
