import { Injectable } from '@angular/core';
import { FirebaseError } from 'firebase/app';
import { AuthService } from '../auth.service';
import { senhaOuContaErrada } from '../senha-ou-conta-errada';

/** A step of the account's change was refused. The message says so in words for people. */
export class CredencialRecusada extends Error {
  constructor(
    texto: string,
    causa: unknown,
    /** Nobody expected it, so it is reported. */
    readonly inesperada: boolean,
  ) {
    super(texto, { cause: causa });
  }
}

/** Changes how the signed-in person signs in. Each step fails with a text of its own. */
@Injectable({ providedIn: 'root' })
export class CredenciaisService {
  constructor(private readonly authService: AuthService) {}

  /** The answer to the last change may have been lost: the account then has the new address or password already. */
  async confirmar(senha: string, nova?: string | null): Promise<void> {
    try {
      await this.authService.atualizarConta();
      await this.authService.reautenticar(this.authService.email!, senha);
    } catch (erro) {
      const errada = senhaOuContaErrada(erro);
      if (errada && nova) return this.confirmar(nova);
      const problema = errada ? 'Sua senha atual está errada.' : 'Erro ao confirmar sua senha atual.';
      throw new CredencialRecusada(`${problema} Tente novamente.`, erro, !errada);
    }
  }

  async trocarEmail(email: string): Promise<void> {
    // Writing the same address again would sign the person out on his other devices.
    if (email.toLowerCase() === this.authService.email?.toLowerCase()) return;
    try {
      await this.authService.atualizarEmail(email);
    } catch (erro) {
      const ocupado = erro instanceof FirebaseError && erro.code === 'auth/email-already-in-use';
      const texto = ocupado
        ? 'E-mail já está cadastrado. Altere e tente novamente.'
        : 'Erro ao atualizar seu e-mail. Tente novamente.';
      throw new CredencialRecusada(texto, erro, !ocupado);
    }
  }

  async trocarSenha(senha: string): Promise<void> {
    try {
      await this.authService.atualizarSenha(senha);
    } catch (erro) {
      throw new CredencialRecusada('Erro ao atualizar sua senha. Tente novamente.', erro, true);
    }
  }
}
