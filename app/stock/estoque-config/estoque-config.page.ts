/*
 * Reads the stock settings into a form of switches and writes them back as one object. Both
 * reading and saving go through atualizar, which merges the stored settings into guardada and
 * passes them to the form. Leitura follows the reading alone, while Salvamento wraps the saving
 * and carries its messages.
 */
import { Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { criarChave } from '../../core/forms/chave';
import { atualizarNaoEditados } from '../../core/forms/edicao';
import { Salvamento } from '../../core/forms/salvamento';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import type { ConfiguracaoEstoque } from '../configuracao-estoque';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';

/** Whether the business keeps a stock, and what happens when something runs out. */
@Component({
  selector: 'page-estoque-config',
  imports: [BotaoSalvar, CabecalhoTela, IonButton, IonContent, IonToggle, ReactiveFormsModule],
  templateUrl: './estoque-config.page.html',
})
export class EstoqueConfigPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** What the stored settings hold besides the switches goes back as it came. */
  private guardada: Partial<ConfiguracaoEstoque> & { desativarOpcoes: boolean } = { desativarOpcoes: true };
  /**
   * The control names have to match the fields of ConfiguracaoEstoque, because the raw value is
   * spread straight into what is saved.
   */
  protected readonly form = new FormGroup({
    ativado: criarChave(),
    desativarProdutos: criarChave(true),
    desativarItens: criarChave(true),
    permitirVendaAcimaQuantidadeEstoque: criarChave(true),
    permitirVendaAcimaQuantidadeFabricacao: criarChave(true),
    aceitarEstoqueNegativo: criarChave(),
    exibirQuantidadeFabricacao: criarChave(),
  });
  /** Until they have been read nobody can save: that would switch the stock off. */
  protected readonly leitura = signal<'lendo' | 'falhou' | 'lida'>('lendo');
  private readonly salvamento = new Salvamento(this.form, {
    feito: 'Configuração salva com sucesso!',
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Erro inesperado',
    falha: 'Houve um problema ao salvar as configuração do controle de estoque. Por favor solicite suporte!',
  });

  constructor() {
    void this.ler();
  }

  protected async ler(): Promise<void> {
    // Set again on every call, so a repeated reading leaves the failed state at once.
    this.leitura.set('lendo');
    try {
      await this.atualizar();
      // Only after the form has been filled; set earlier, the starting values would pass for
      // stored ones.
      this.leitura.set('lida');
    } catch (erro) {
      // Recorded and not thrown on, so the call in the constructor, which nobody awaits, leaves no
      // unhandled rejection.
      this.errorHandlerService.registrarErro(erro);
      this.leitura.set('falhou');
    }
  }

  protected async salvar(): Promise<void> {
    await this.salvamento.salvar(async () => {
      // Reads once more right before sending. If this fails, the callback rejects and nothing is
      // sent.
      await this.atualizar();
      // The form comes last and wins over guardada: with ativado false as stored and true on
      // screen, true is sent. Fields without a switch, such as desativarOpcoes, come from
      // guardada.
      await this.estoqueService.salvarConfiguracao({ ...this.guardada, ...this.form.getRawValue() });
    });
  }

  /** What a colleague has switched meanwhile stays. */
  private async atualizar(): Promise<void> {
    const guardada = await this.estoqueService.buscarConfiguracao();
    // The answer is undefined when nothing is stored. Spreading that adds nothing, so
    // desativarOpcoes keeps its starting value of true.
    this.guardada = { ...this.guardada, ...guardada };
    atualizarNaoEditados(this.form, guardada ?? {});
  }
}
