/*
 * Takes a password, has SenhaAdmService confirm it for the given actions, and closes with a result
 * only on success. A wrong password leaves the screen open with a message. A failed call closes it
 * without a result, unless the error carries a refusal that can be shown. Whoever opened the
 * screen must therefore read a missing result as not confirmed, as pedirSenha does.
 */
import { Component, inject, input, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import type { AcaoSenhaAdm } from '../../core/business-document/local';
import { Campo } from '../../core/forms/campo';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { textoDaRecusa } from '../../core/messages/texto-da-recusa';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { SenhaAdmService } from '../senha-adm.service';

/** Asks for the administrator password. Hands back `{ sucesso: true }` once it was right. */
@Component({
  selector: 'page-senha-adm',
  imports: [Campo, IonButton, IonInput, ReactiveFormsModule],
  templateUrl: './senha-adm.page.html',
  styleUrl: './senha-adm.page.scss',
})
export class SenhaAdmPage {
  /** What it is asked for. */
  readonly acoes = input<AcaoSenhaAdm[]>([]);

  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  protected readonly sair = inject(NavegacaoService).saidaDaTela();

  protected readonly form = new FormGroup({
    senha: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  private readonly campo = viewChild.required(IonInput);
  /**
   * Blocks a second submission while the first still waits for its answer.
   */
  private verificando = false;

  /**
   * Ionic calls this once the screen's entry transition has ended.
   */
  ionViewDidEnter(): void {
    void this.campo().setFocus();
  }

  protected async continuar(): Promise<void> {
    // Marks the field as touched even if the person never entered it, so that its error state can
    // show.
    this.form.markAllAsTouched();
    if (this.form.invalid || this.verificando) return;
    this.verificando = true;
    try {
      const { sucesso, msg } = await this.senhaAdmService.confirmar(this.form.getRawValue().senha, this.acoes());
      if (sucesso) await this.sair({ sucesso });
      else this.msgService.exibirToast(msg);
    } catch (erro) {
      await this.avisarFalha(erro);
    } finally {
      // Runs after success, refusal and failure alike, so another try is possible. As the control
      // is non-nullable, the reset brings back '' and not null.
      this.verificando = false;
      // It may be right, and refused because a waiter has tried too often. He would only have to wait.
      this.form.reset();
    }
  }

  private async avisarFalha(erro: unknown): Promise<void> {
    const recusa = textoDaRecusa(erro);
    // Without a refusal text the screen closes first, with no result, and the failure is reported
    // afterwards; with one it stays open for another try.
    if (!recusa) await this.sair();
    const falha = recusa ? { aviso: recusa } : 'Falha ao verificar senha';
    this.acaoService.contarFalha(erro, falha, 'Ocorreu um erro inesperado. Tente novamente!');
  }
}
