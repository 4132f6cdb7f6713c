import { Injectable } from '@angular/core';
import { AuthService } from '../accounts/auth.service';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';

/** Where the sign-in service keeps the account, for all tabs of the browser. */
const CHAVE_DA_CONTA = 'firebase:authUser:';

/** Whoever signs out in one tab has left the others, too: their screens show what is his. */
@Injectable({ providedIn: 'root' })
export class SaidaEmOutraAbaService {
  constructor(
    private readonly authService: AuthService,
    private readonly navegacao: NavegacaoService,
    private readonly msgService: MsgService,
  ) {}

  iniciar(): void {
    // Only the other tabs hear of a change.
    addEventListener('storage', ({ key, newValue }) => {
      if (key?.startsWith(CHAVE_DA_CONTA) && !newValue) void this.sair();
    });
  }

  private async sair(): Promise<void> {
    await this.navegacao.fecharModais();
    await this.navegacao.definirRaiz(this.authService.isAcessoEmpresa() ? 'LoginEmpresaPage' : 'HomePage');
    // What the screens could no longer read is of no interest now.
    this.msgService.fecharAlert();
  }
}
