/*
 * Edits the stored programme in a form, explains it in words while it is being changed, and saves
 * it. Saving passes three gates in order: the form's own rules, then `recusaDoPrograma`, which
 * compares values and looks at the products, and last the write itself. Only when all have passed
 * is the form marked as unchanged and the user asked whether to leave.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { firstValueFrom } from 'rxjs';
import { ProdutoService } from '../../catalog/produto.service';
import { LocalService } from '../../core/business-document/local.service';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { seguirLocal } from '../../core/forms/seguir-local';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { explicacao } from './explicacao';
import { criarFormulario, emCampos, paraPrograma } from './formulario';
import { recusaDoPrograma } from './recusa-do-programa';

/** The loyalty programme of the business: whether it runs, what earns, and what there is to win. */
@Component({
  selector: 'page-edit-fidelidade',
  imports: [IonButton, IonSelect, IonSelectOption, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-fidelidade.page.html',
  styleUrl: './edit-fidelidade.page.scss',
})
export class EditFidelidadePage {
  private readonly localService = inject(LocalService);
  private readonly produtoService = inject(ProdutoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = criarFormulario();
  private readonly salvamento = new Salvamento(this.form);
  protected readonly valores = valoresDe(this.form);
  protected readonly local = seguirLocal(this.form, ({ fidelidade }) => emCampos(fidelidade));
  /**
   * Computed from the values in the form, so it describes what is being typed and not what is
   * stored.
   */
  protected readonly msgExemplo = computed(() => explicacao(this.valores()));

  /**
   * The keys are those under which Angular's validators report an error; `Validators.required`
   * reports `required`.
   */
  protected readonly errosDoValor = { required: 'Defina um valor' };
  protected readonly errosDaPalavra = { required: 'Informe o que vai ser usado' };

  protected async prepararAtualizacao(): Promise<void> {
    if (!this.salvamento.conferir()) return;
    const falha = { aviso: 'Ocorreu um erro. Tente novamente ou solicite suporte!' };
    // Without success it ends here: the form still counts as changed and no success is announced.
    if (!(await this.acaoService.executar(() => this.atualizar(), falha))) return;
    // This comes before the question, so the form is also unchanged for someone who chooses to go
    // on editing.
    this.form.markAsPristine();
    const quando = this.form.controls.on.value
      ? 'já começa a partir de agora'
      : 'começa quando o programa estiver ativo';
    const texto = `Deu tudo certo. Esta configuração ${quando}.`;
    const sair = await this.msgService.perguntar('Sucesso', texto, { nao: 'Continuar', sim: 'Voltar' });
    if (sair) await this.salvamento.sair();
  }

  protected async abrirEscolherProdutos(): Promise<void> {
    await this.navegacao.abrirModal('EscolherProdutosFidelidadePage');
  }

  /**
   * Runs inside `executar`, so a refusal is thrown and not returned; the throw also keeps the
   * write from being reached.
   */
  private async atualizar(): Promise<void> {
    // Unlike `value`, this includes disabled controls, so the fields of the other type are handed
    // on as well.
    const valores = this.form.getRawValue();
    // Only the rules for products look at the menu, so a points programme does not wait for it.
    // `firstValueFrom` takes one answer and stops listening.
    const produtos = valores.tipo === 'produto' ? await firstValueFrom(this.produtoService.buscarAtivos()) : [];
    const recusa = recusaDoPrograma(valores, produtos);
    if (recusa) throw new Recusa(recusa);
    await this.localService.atualizarFidelidade(this.localService.id, paraPrograma(valores));
  }
}
