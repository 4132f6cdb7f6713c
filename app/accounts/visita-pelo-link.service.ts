import { Injectable } from '@angular/core';
import { concatMap } from 'rxjs';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { WppService } from './wpp.service';
import { AuthService } from './auth.service';

/** Signs in customers who open the app by a link from the business's WhatsApp, and gives the link to whoever signs in. */
@Injectable({ providedIn: 'root' })
export class VisitaPeloLinkService {
  private primeira?: Promise<void>;
  private entrou = false;

  constructor(
    private readonly authService: AuthService,
    private readonly wppService: WppService,
  ) {}

  /**
   * Follows the person who is signed in. Whoever comes by a link does not wait for the rest of the background. Ends once he
   * is signed in, or cannot be.
   */
  iniciar(): Promise<void> {
    return (this.primeira ??= new Promise((resolver) =>
      this.authService.usuario$.pipe(concatMap(() => this.seguir())).subscribe(resolver),
    ));
  }

  /** A failure is tried again when the person changes; the sign-in itself happens once per visit. */
  private async seguir(): Promise<void> {
    try {
      await this.wppService.atualizarToken();
      if (this.entrou) return;
      await this.wppService.salvarWppStorage();
      await this.authService.loginAutomatico();
      this.entrou = true;
    } catch (erro) {
      relatarAoBugsnag(erro);
    }
  }
}
