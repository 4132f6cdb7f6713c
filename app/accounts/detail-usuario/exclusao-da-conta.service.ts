/*
 * Leads through three gates before anything is deleted: a typed word, a second question, and proof
 * of identity by a recent sign-in or the password. Each gate answers true or false, and the first
 * false ends the attempt with the account untouched. Someone without a password whose sign-in is
 * old is sent to sign in again and has to start the deletion anew.
 */
import { Injectable } from '@angular/core';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AcessoService } from '../sign-in/acesso.service';
import { AuthService } from '../auth.service';
import { senhaOuContaErrada } from '../senha-ou-conta-errada';

/** Deletes the signed-in person's account, after he has said it twice and shown that it is his. */
@Injectable({ providedIn: 'root' })
export class ExclusaoDaContaService {
  constructor(
    private readonly authService: AuthService,
    private readonly acessoService: AcessoService,
    private readonly acaoService: AcaoService,
    private readonly msgService: MsgService,
    private readonly navegacao: NavegacaoService,
  ) {}

  async excluir(): Promise<void> {
    if (!(await this.querMesmo()) || !(await this.provarQuemE())) return;
    await this.acaoService.executar(async () => {
      // The account goes first; a failure here skips both the change of screen and the message of
      // success.
      await this.authService.excluir();
      await this.navegacao.definirRaiz('HomePage');
      this.msgService.exibirToast('Sua conta foi excluída.');
    }, 'Não foi possível excluir a conta');
  }

  private async querMesmo(): Promise<boolean> {
    const palavra = await this.msgService.pedirTexto({
      titulo: 'Cuidado!',
      subtitulo: 'Esta ação é irreversível',
      texto: 'Para excluir a sua conta, digite Excluir no campo de texto abaixo.',
      rotulo: 'Ação',
      exemplo: 'Excluir',
      confirmar: 'Excluir',
      // The match is exact: "excluir" or a trailing space is not accepted.
      aceitar: (resposta) => resposta === 'Excluir',
    });
    if (!palavra) return false;
    return this.msgService.perguntar(
      'Pense bem...',
      'Se prosseguir com a exclusão, sua conta será excluída definitivamente, e essa ação é irreversível. Deseja realmente prosseguir?',
    );
  }

  /** Only a recent sign-in may delete the account. Asking first means that nothing is lost when it is an old one. */
  private async provarQuemE(): Promise<boolean> {
    if (await this.authService.entrouHaPouco()) return true;
    // Asking for a password makes sense just for an account that has one; the others can prove
    // themselves by a new sign-in.
    return this.authService.temSenha ? this.pedirSenha() : this.entrarDeNovo();
  }

  private async pedirSenha(): Promise<boolean> {
    const senha = await this.msgService.pedirTexto({
      titulo: 'Confirme a sua senha',
      texto: 'Para excluir a conta, digite a senha com que você entra.',
      rotulo: 'Senha',
      senha: true,
      confirmar: 'Continuar',
    });
    // A dismissed prompt and an empty answer both end the attempt, without a message.
    if (!senha) return false;
    try {
      await this.authService.reautenticar(this.authService.email!, senha);
      return true;
    } catch (erro) {
      // Any other failure, such as a lost connection, must not be blamed on the password.
      const texto = senhaOuContaErrada(erro) ? 'Dados incorretos.' : 'Não foi possível confirmar. Tente novamente.';
      this.msgService.exibirToast(texto);
      return false;
    }
  }

  /**
   * The answer is false even after a new sign-in, so the deletion never runs on by itself under an
   * account that may be a different one.
   */
  private async entrarDeNovo(): Promise<false> {
    const pergunta = 'Por segurança, a conta só pode ser excluída logo depois de entrar nela. Fazer isso agora?';
    if (await this.msgService.perguntar('Entre novamente', pergunta)) {
      await this.authService.sair();
      await this.navegacao.definirRaiz('HomePage');
      await this.acessoService.abrirAcesso();
    }
    return false;
  }
}
