/*
 * Signs a member of staff in with e-mail and password and takes him to where he works. fazerLogin
 * runs entrar inside AcaoService: the server is asked about the address, then the login follows,
 * then the user's record has to prove that he belongs to the staff. The way out depends on how the
 * screen was opened: one that can be closed is closed, otherwise the first staff page becomes the
 * root. An account outside the staff is signed out again by recomecar before the refusal is
 * thrown.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { Campo } from '../../../core/forms/campo';
import { AcaoService } from '../../../core/messages/acao.service';
import { Recusa } from '../../../core/recusa';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { MenuService } from '../../../core/screens/menu.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { ehEquipe } from '../../acesso';
import { AuthService } from '../../auth.service';
import { MostrarSenha } from '../../mostrar-senha';
import { primeiraPaginaDaEquipe } from '../../primeira-pagina';
import type { Usuario } from '../../usuario';
import { DADOS_INCORRETOS, explicarFalha } from './falha-de-login';

/** The staff's way in. */
@Component({
  selector: 'page-login-empresa',
  imports: [CabecalhoTela, Campo, IonButton, IonContent, IonInput, MostrarSenha, ReactiveFormsModule],
  templateUrl: './login-empresa.page.html',
  styleUrl: './login-empresa.page.scss',
})
export class LoginEmpresaPage {
  private readonly authService = inject(AuthService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly sair = this.navegacao.saidaDaTela();
  private readonly menu = inject(MenuService);

  private readonly usuario = toSignal(this.authService.usuario$);
  /**
   * Follows usuario$, so it changes with the login; until the first emission ehEquipe is given
   * undefined.
   */
  protected readonly equipe = computed(() => ehEquipe(this.usuario()));
  /** One member takes over from another, who may have left something open. */
  private readonly trocando = this.navegacao.saida === 'fechar';

  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    senha: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected async fazerLogin(): Promise<void> {
    const entrou = await this.acaoService.executar(
      async () => {
        // explicarFalha has return type never, so usuario is always a Usuario below. An ErroHttp
        // with status 400, for example, arrives at executar as a Recusa with DADOS_INCORRETOS.
        const usuario = await this.entrar().catch(explicarFalha);
        // Reached only after the staff check in entrar; a refused account never sets this mark.
        this.authService.salvarAcessoEmpresa();
        if (this.trocando) await this.sair();
        else await this.navegacao.definirRaiz(primeiraPaginaDaEquipe(usuario));
      },
      { aviso: 'Falha ao fazer login. Tente novamente!' },
    );
    // A manager who gives up on a waiter's phone would leave it there for him to read.
    if (!entrou) this.form.controls.senha.reset();
  }

  /**
   * Hands over what has been typed so far, valid or not; the other screen validates it itself.
   */
  protected async esqueciSenha(): Promise<void> {
    await this.navegacao.abrirModal('EsqueciSenhaPage', { email: this.form.value.email });
  }

  /**
   * Gives up the staff's entrance: besides going home it removes the staff mark and enables the
   * menu again, which recomecar disables.
   */
  protected async abrirHome(): Promise<void> {
    await this.navegacao.definirRaiz('HomePage');
    this.authService.removerAcessoEmpresa();
    this.menu.habilitado.set(true);
  }

  private async entrar(): Promise<Usuario> {
    const { email, senha } = this.form.getRawValue();
    // The address is checked before the password is used. With no answer at all, or one without a
    // message, the fallback text is shown.
    const resposta = await this.authService.isVerificarEmailEmpresa(email);
    if (!resposta?.sucesso) throw new Recusa(resposta?.msg || 'Sem permissão de acesso, tente novamente !');
    await this.authService.login(email, senha);
    // login alone doesn't tell the role; the decision waits for the user's record. A missing
    // record is treated like an account outside the staff.
    const usuario = await this.authService.usuarioPronto();
    if (usuario && ehEquipe(usuario)) return usuario;
    await this.recomecar();
    throw new Recusa(DADOS_INCORRETOS);
  }

  /** The account is in order, but not one of the staff here: nobody stays signed in. */
  private async recomecar(): Promise<void> {
    // The session ends first, so the fresh login screen starts with nobody signed in. When
    // trocando, the open screen is left before the root is replaced.
    await this.authService.sair();
    if (this.trocando) await this.sair();
    await this.navegacao.definirRaiz('LoginEmpresaPage');
    this.menu.habilitado.set(false);
  }
}
