/*
 * Creates, changes and removes the administrator password and the list of actions it guards. Each
 * request goes through SenhaAdmService, and informar turns its answer into either a message or a
 * thrown refusal, which stops the steps after it. Whether a password exists decides both which
 * fields are required and which request salvar sends. The list of actions lives in the form
 * control, and a signal mirrors it for display.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { MostrarSenha } from '../../accounts/mostrar-senha';
import { SenhaAdmService, type RespostaSenhaAdm } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { mensagemDaRecusa } from '../../core/data/http';
import { Campo } from '../../core/forms/campo';
import { exigidoSe } from '../../core/forms/exigido-se';
import { Salvamento } from '../../core/forms/salvamento';
import { seguirLocal } from '../../core/forms/seguir-local';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { ACOES, GUARDADAS_DE_INICIO } from './acoes-guardadas';

const FALHA = 'Ocorreu um erro inesperado. Tente novamente!';

/** The administrator password, and what asks for it. Only the back end knows and changes either. */
@Component({
  selector: 'secao-seguranca',
  imports: [Campo, IonButton, IonCheckbox, IonInput, MostrarSenha, ReactiveFormsModule],
  templateUrl: './secao-seguranca.html',
})
export class SecaoSeguranca {
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  /**
   * A function, so that each validation and each save asks anew; the answer can change while the
   * section is open. It must stay above the form, whose validators use it.
   */
  private readonly existe = () => this.senhaAdmService.isUsarSenha();
  /**
   * With a password in place, only the current one is required. Without one, the first password
   * and the selection of actions are.
   */
  protected readonly form = new FormGroup({
    senhaAdmAtual: new FormControl('', { nonNullable: true, validators: exigidoSe(this.existe) }),
    /** The first password, or a new one. Left empty, the old one stays. */
    senhaAdm: new FormControl('', { nonNullable: true, validators: exigidoSe(() => !this.existe()) }),
    opcoesExibeSenha: new FormControl(GUARDADAS_DE_INICIO, {
      nonNullable: true,
      validators: exigidoSe(() => !this.existe()),
    }),
  });
  private readonly salvamento = new Salvamento(this.form, { feito: '', falha: FALHA });

  /**
   * Only the selection is taken from the stored business; the two password fields are not filled
   * from it.
   */
  private readonly local = seguirLocal(this.form, ({ opcoesExibeSenha }) => ({
    opcoesExibeSenha: opcoesExibeSenha ?? undefined,
  }));
  protected readonly possuiSenha = computed(() => Boolean(this.local()?.senhaAdm));
  /**
   * valueChanges reports later changes only, so the present value is handed over as the start. The
   * signal lets the section react to the selection.
   */
  private readonly opcoes = toSignal(this.form.controls.opcoesExibeSenha.valueChanges, {
    initialValue: this.form.controls.opcoesExibeSenha.value,
  });
  /**
   * Deleting an order for consumption is listed only if the business has consumir switched on.
   * This affects the list alone: an action already selected stays selected while hidden.
   */
  protected readonly acoes = computed(() =>
    ACOES.filter(([acao]) => acao !== AcaoSenhaAdm.excluirPedidoConsumo || this.local()?.config?.consumir),
  );

  salvar(): Promise<boolean> {
    // Read before the save starts, so the request carries the values as they stood when it was
    // asked for.
    const { senhaAdmAtual, senhaAdm, opcoesExibeSenha } = this.form.getRawValue();
    return this.salvamento.salvar(() =>
      this.informar(
        this.existe()
          ? this.senhaAdmService.alterar(senhaAdm, senhaAdmAtual, opcoesExibeSenha)
          : this.senhaAdmService.criar(senhaAdm, opcoesExibeSenha),
      ),
    );
  }

  protected async confirmarRemoverSeguranca(): Promise<void> {
    const texto = 'Deseja realmente remover a segurança na sua plataforma?';
    // Nothing is sent unless the question is answered with yes.
    if (!(await this.msgService.perguntar('Muito cuidado', texto))) return;
    await this.acaoService.executar(
      async () => {
        // The current password from the form goes along with the request. If informar throws, the
        // line below is skipped and the section stays open.
        await this.informar(this.senhaAdmService.remover(this.form.getRawValue().senhaAdmAtual));
        await this.salvamento.sair();
      },
      'Falha ao salvar',
      FALHA,
    );
  }

  protected isSenhaSelecionado(acao: AcaoSenhaAdm): boolean {
    return this.opcoes().includes(acao);
  }

  /**
   * Switches one action on or off: with [a, b] selected, b leaves [a] and c gives [a, b, c].
   */
  protected definirExibeSenha(acao: AcaoSenhaAdm): void {
    const { opcoesExibeSenha } = this.form.controls;
    const outras = this.opcoes().filter((opcao) => opcao !== acao);
    opcoesExibeSenha.markAsDirty();
    // Always a new array. The control starts with the shared GUARDADAS_DE_INICIO, and changing
    // that in place would alter the constant for everyone who uses it.
    opcoesExibeSenha.setValue(this.isSenhaSelecionado(acao) ? outras : [...outras, acao]);
  }

  /** Tells what the back end answers. What it refuses leaves the section as it is. */
  private async informar(pedido: Promise<RespostaSenhaAdm>): Promise<void> {
    // A rejected request with a readable reason becomes a Recusa carrying that reason; an error
    // without one is thrown on unchanged.
    const { sucesso, msg } = await pedido.catch((erro: unknown) => {
      const recusa = mensagemDaRecusa(erro);
      throw recusa ? new Recusa(recusa, 'Erro') : erro;
    });
    // A request can succeed and still bring a refusal. Throwing here keeps callers from going on
    // as though the password had been changed.
    if (!sucesso) throw new Recusa(msg, 'Informação');
    this.msgService.exibirAlert('Informação', msg);
  }
}
