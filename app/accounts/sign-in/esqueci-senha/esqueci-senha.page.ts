/*
 * Takes an e-mail address and asks AuthService to send a link for a new password. The address
 * typed on the previous screen fills the form first; recuperar then validates it and hands
 * enviarLink to AcaoService, together with the texts for an unexpected error. enviarLink sorts
 * failures by their code: some become a message of their own, the rest go on to AcaoService. The
 * screen closes itself only after the sending has succeeded.
 */
import { Component, inject, input, type OnInit } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { Campo } from '../../../core/forms/campo';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { Recusa } from '../../../core/recusa';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { AuthService } from '../../auth.service';
import { LogoDaEmpresa } from '../logo-da-empresa';
import { senhaOuContaErrada } from '../../senha-ou-conta-errada';

/** The server has no way to send mail. */
const SEM_EMAIL = 'auth/mail-not-available';
const NAO_ENVIA = 'Este aplicativo não envia e-mails. Peça à empresa um link para escolher uma nova senha.';

/** Has a link sent with which a forgotten password is replaced. */
@Component({
  selector: 'page-esqueci-senha',
  imports: [CabecalhoTela, Campo, IonButton, IonContent, IonInput, LogoDaEmpresa, ReactiveFormsModule],
  templateUrl: './esqueci-senha.page.html',
})
export class EsqueciSenhaPage implements OnInit {
  private readonly authService = inject(AuthService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /** Typed on the screen before. */
  readonly email = input<string>();

  protected readonly form = new FormGroup({
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.email, Validators.minLength(3), Validators.maxLength(120)],
    }),
  });

  ngOnInit(): void {
    // Angular sets inputs after construction, so the address can't be read in the form's
    // initializer. Without one, the control gets an empty string, which Validators.required
    // rejects.
    this.form.setValue({ email: this.email() ?? '' });
  }

  protected async recuperar(): Promise<void> {
    // Fields nobody has touched count as touched from here, so that their errors can show when the
    // button is pressed at once.
    this.form.markAllAsTouched();
    if (this.form.invalid) return;
    const { email } = this.form.getRawValue();
    await this.acaoService.executar(
      () => this.enviarLink(email),
      'Erro',
      'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!',
    );
  }

  private async enviarLink(email: string): Promise<void> {
    try {
      await this.authService.recuperarSenha(email);
    } catch (erro) {
      // A server that can't send mail is an expected answer: the Recusa carries its own text and
      // title instead of the generic error given to executar.
      if ((erro as { code?: string }).code === SEM_EMAIL) throw new Recusa(NAO_ENVIA, 'Aviso');
      if (!senhaOuContaErrada(erro)) throw erro;
      // Nobody learns here whether somebody else has an account.
      const texto = `Enviamos as instruções de mudança de senha para ${email}. Verique sua caixa de entrada e de spam.`;
      this.msgService.exibirAlert('Aviso', texto);
      return;
    }
    // Leaving comes before the alert, so the message appears over the screen the person returns
    // to. A failed sending never gets here, and the typed address stays.
    await this.sair();
    this.msgService.exibirAlert(
      'Sucesso',
      `Enviamos um link de redefinição de senha para ${email}. Verique sua caixa de entrada e de spam.`,
    );
  }
}
