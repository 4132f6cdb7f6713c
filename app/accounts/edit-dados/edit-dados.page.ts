/*
 * Edits the signed-in person's document and, where the account has a password, its e-mail and
 * password too. Saving checks the form, changes the sign-in through CredenciaisService, then
 * writes the edited fields through UsuarioService, and leaves the screen last. A refused step of
 * the sign-in ends the save before the document is touched.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { LocalService } from '../../core/business-document/local.service';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { CampoData } from '../../core/forms/dates/campo-data';
import { editados } from '../../core/forms/edicao';
import { Mascara } from '../../core/forms/mascara';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { seEditado } from '../../core/forms/se-editado';
import { MsgService } from '../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { AuthService } from '../auth.service';
import { celularDaConta } from '../celular-da-conta';
import { conferirForm } from '../dados-do-cliente/form-do-cliente';
import { ultimoNascimento } from '../dados-do-cliente/nascimento-do-cliente';
import { UsuarioService } from '../usuario.service';
import { CredenciaisService, CredencialRecusada } from './credenciais.service';

const senhaNova = [Validators.required, Validators.minLength(6)];

/** Changes the data and the sign-in of whoever is signed in. */
@Component({
  selector: 'page-edit-dados',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    Campo,
    CampoData,
    IonContent,
    IonInput,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './edit-dados.page.html',
})
export class EditDadosPage {
  private readonly authService = inject(AuthService);
  private readonly usuarioService = inject(UsuarioService);
  private readonly credenciaisService = inject(CredenciaisService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  /**
   * The form is created further down; the function reads it when it is called, not here.
   */
  private readonly sair = perguntarAoSair(() => this.form.dirty);
  private readonly local = toSignal(inject(LocalService).local$);

  protected readonly maxDataNascimento = ultimoNascimento();
  protected readonly adultos = computed(() => Boolean(this.local()?.config?.venderParaMaior));
  protected readonly celularDaConta = this.authService.phone;
  /** Accounts without a password of their own are not asked for one. */
  protected readonly temSenha = this.authService.temSenha;
  protected readonly exibeNovaSenha = signal(false);

  /**
   * Has to stand below authService and temSenha, which criarForm reads: fields are set in the
   * order in which they are written.
   */
  protected readonly form = this.criarForm();

  protected senhaForm(alterar: boolean): void {
    this.exibeNovaSenha.set(alterar);
    const { novaSenha } = this.form.controls;
    // Hiding the field lifts its rules but keeps its text, so atualizarConta looks at the switch
    // and not at the text alone.
    novaSenha.setValidators(alterar ? senhaNova : []);
    // New validators take effect at the next check. Without this one, a field just hidden could go
    // on holding the form invalid.
    novaSenha.updateValueAndValidity();
  }

  protected async atualizar(): Promise<void> {
    const alterados = editados(this.form);
    // A name that the business gives is a disabled control, which this check passes over.
    if (!conferirForm(this.form)) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente.');
      return;
    }
    await this.acaoService.executar(async () => {
      try {
        if (this.temSenha) await this.atualizarConta();
      } catch (erro) {
        // Just the refusals worded for people are shown here; anything else goes on to executar.
        if (!(erro instanceof CredencialRecusada)) throw erro;
        // The original error is reported, not the text made for the person. A wrong password or an
        // address already taken is expected and goes unreported.
        if (erro.inesperada) relatarAoBugsnag(erro.cause);
        this.msgService.exibirToast(erro.message);
        return;
      }
      // Takes both passwords out, so that they are not written to the person's document.
      const { senha, novaSenha, ...dados } = alterados;
      await this.usuarioService.salvar({ uid: this.authService.uid, ...dados });
      this.msgService.exibirToast('Dados atualizados com sucesso.');
      await this.sair();
    }, 'Não foi possível salvar');
  }

  /** The sign-in comes first: the document may only name an address with which the person can sign in. */
  private async atualizarConta(): Promise<void> {
    const { senha, email, novaSenha } = this.form.value;
    // Text left in the field after the switch was turned off must not become the password.
    const nova = this.exibeNovaSenha() ? novaSenha : null;
    // The new password goes along because an earlier attempt may have set it although its answer
    // was lost: confirmar then tries it after the current one is refused.
    await this.credenciaisService.confirmar(senha!, nova);
    await this.credenciaisService.trocarEmail(email!);
    // Comes last, so a refused address leaves the password as it was, and the next attempt can
    // still use the current one.
    if (nova) await this.credenciaisService.trocarSenha(nova);
  }

  private criarForm() {
    const { nome, celular, email, dataNascimento } = this.authService.usuario ?? {};
    // A member's name stands under what he does, so the business gives it to him.
    const daEmpresa = Boolean(nome) && this.authService.isEquipe() && !this.authService.isGerencia();
    // Accounts without a password show no demand for e-mail or password, as neither is changed for
    // them. The phone is optional for them and for the staff.
    const livre = !this.temSenha;
    const semCelular = livre || this.authService.isEquipe();
    // Up to 11 characters means bare digits: "41999998888" becomes "(41) 99999-8888". A longer
    // value, such as one already written with its mask, stays as it is.
    const semMascara = celular && celular.length <= 11 ? celularDaConta(celular) : celular;
    return new FormGroup({
      nome: new FormControl({ value: nome ?? null, disabled: daEmpresa }, [
        Validators.required,
        Validators.maxLength(100),
      ]),
      celular: new FormControl(semMascara ?? null, [
        seEditado(Validators.minLength(14)),
        ...(semCelular ? [] : [Validators.required]),
      ]),
      email: new FormControl(
        email ?? null,
        livre ? [] : [Validators.required, Validators.email, Validators.maxLength(70)],
      ),
      dataNascimento: new FormControl(dataNascimento ?? null),
      senha: new FormControl('', this.temSenha ? senhaNova : []),
      novaSenha: new FormControl(''),
    });
  }
}
