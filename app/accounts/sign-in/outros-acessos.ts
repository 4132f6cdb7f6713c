/*
 * Offers Google sign-in and going on without an account, each only where the business has it in
 * its login configuration. Two computed signals decide which buttons exist, and the template draws
 * the "OU" line when either is there or the screen announces another option through temOutro. The
 * buttons pass fecharPedido on to the services, which carry out the sign-in and what comes after
 * it. Only a failed Google login is answered here, with an alert.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowForwardOutline } from 'ionicons/icons';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { Aparelho } from '../../core/device/aparelho';
import { MsgService } from '../../core/messages/msg.service';
import { AcessoService } from './acesso.service';
import { AuthService } from '../auth.service';

// Registers the icon when the module loads; ion-icon finds it in the template as
// arrow-forward-outline.
addIcons({ arrowForwardOutline });

/** Below a sign-in form: the business's other ways in. What the screen adds itself stands inside. */
@Component({
  selector: 'outros-acessos',
  imports: [IonButton, IonIcon],
  template: `
    @if (temOutro() || google() || anonimo()) {
      <p>OU</p>
    }
    <ng-content />
    @if (google()) {
      <ion-button expand="block" fill="outline" (click)="entrarComGoogle()">
        <img slot="start" src="assets/imgs/google-logo.png" alt="" width="20" height="20" />
        {{ textoDoGoogle() }}
      </ion-button>
    }
    @if (anonimo()) {
      <ion-button expand="block" fill="clear" (click)="continuarSemCadastro()">
        Continuar sem cadastro
        <ion-icon aria-hidden="true" slot="end" name="arrow-forward-outline" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }

    p {
      margin: 0;
      text-align: center;
      color: var(--texto-suave);
    }

    img {
      margin-inline-end: 10px;
    }
  `,
})
export class OutrosAcessos {
  private readonly acessoService = inject(AcessoService);
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  /**
   * The Google button is for the browser only: in an installed app this is false and google()
   * stays false whatever the business has configured.
   */
  private readonly naWeb = !inject(Aparelho).instalado;

  readonly textoDoGoogle = input('Acessar com Google');
  /**
   * Set by a screen that projects a button of its own, so that the "OU" line appears even when
   * neither Google nor anonymous access is offered.
   */
  readonly temOutro = input(false);
  readonly fecharPedido = input<boolean>();
  /** Typed on the screen; a Google account may know no phone number. */
  readonly celular = input<string | null>();

  private readonly local = toSignal(this.localService.local$);
  /**
   * uid and isAnonimo are plain members, not signals, so they are read again at each emission of
   * usuario$. Somebody already anonymous still counts as having no account.
   */
  private readonly semConta = toSignal(
    this.authService.usuario$.pipe(map(() => !this.authService.uid || this.authService.isAnonimo())),
  );
  protected readonly google = computed(() => this.naWeb && this.oferece('google'));
  /**
   * Hidden from a visitor with a real account, and also before usuario$ has emitted, because
   * semConta() is undefined then.
   */
  protected readonly anonimo = computed(() => this.semConta() && this.oferece('anônimo'));

  protected async entrarComGoogle(): Promise<void> {
    // A truthy result ends the matter here. fecharPedido may be undefined and becomes false; a
    // missing celular becomes null.
    if (await this.authService.loginGoogle(Boolean(this.fecharPedido()), this.celular() ?? null)) return;
    this.msgService.exibirAlert(
      'Ocorreu um erro inesperado',
      'Tente novamente com outra opção ou entre em contato conosco!',
    );
  }

  protected async continuarSemCadastro(): Promise<void> {
    await this.acessoService.continuarSemConta(this.fecharPedido());
  }

  /**
   * While the business, its config or its login setting is missing, the answer is false, so no
   * button shows before the data is there. The accent in 'anônimo' is part of the stored value and
   * has to match.
   */
  private oferece(metodo: 'google' | 'anônimo'): boolean {
    return Boolean(this.local()?.config?.login?.includes(metodo));
  }
}
