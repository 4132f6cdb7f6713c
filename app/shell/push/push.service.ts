import { Injectable } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { ambiente } from '../../core/ambiente';
import { Nuvem } from '../../core/data/nuvem';
import { TokenService } from '../../core/device/token.service';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import type { PushRecebido } from './avisos-do-telefone';
import type { DadosPush } from './destino-do-push';

/** Registers the device for pushes, and ties it to whoever is signed in. Failures never disturb the app. */
@Injectable({ providedIn: 'root' })
export class PushService {
  private token?: string;

  constructor(
    private readonly tokenService: TokenService,
    private readonly nuvem: Nuvem,
    private readonly authService: AuthService,
    private readonly errorHandlerService: ErrorHandlerService,
  ) {}

  /** In a browser. Without a key for web push nobody outside is asked for anything. */
  async registrarWeb(registro: ServiceWorkerRegistration | undefined): Promise<void> {
    if (!ambiente.vapidKey || !registro || !('Notification' in window)) return;
    try {
      if ((await pedirPermissao()) !== 'granted') return;
      const { getMessaging, getToken } = await import('firebase/messaging');
      const opcoes = { vapidKey: ambiente.vapidKey, serviceWorkerRegistration: registro };
      await this.receberToken(await getToken(getMessaging(this.nuvem.auth.app), opcoes));
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** In the installed app. `abrir` gets each notice that is tapped, also the one that started the app. */
  async registrar(abrir: (push: DadosPush) => void): Promise<void> {
    try {
      const { ouvirTelefone } = await import('./avisos-do-telefone');
      await ouvirTelefone((token) => void this.receberToken(token), abrir);
    } catch (erro) {
      relatarAoBugsnag(erro);
    }
  }

  /** Shows a push as a notice of the phone itself. */
  async exibirLocal(push: PushRecebido): Promise<void> {
    const { exibirLocal } = await import('./avisos-do-telefone');
    await exibirLocal(push);
  }

  /** To be called for each new person: from now on the device's notices are his. */
  async salvarToken(): Promise<void> {
    if (!this.token) return;
    try {
      await this.tokenService.salvar(this.token, this.authService.uid, this.authService.isAnonimo());
    } catch (erro) {
      relatarAoBugsnag(erro);
    }
  }

  private async receberToken(token: string): Promise<void> {
    this.token = token;
    await this.salvarToken();
  }
}

/** Browsers show the question only in answer to a tap, and hold a question that comes unasked against the site. */
async function pedirPermissao(): Promise<NotificationPermission> {
  if (Notification.permission !== 'default') return Notification.permission;
  await new Promise((resolver) => addEventListener('click', resolver, { once: true }));
  return Notification.requestPermission();
}
