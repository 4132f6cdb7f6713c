import { Injectable } from '@angular/core';
import { filter, map, pairwise } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { LocalService } from '../core/business-document/local.service';
import { MsgService } from '../core/messages/msg.service';
import { Overlays } from '../core/messages/overlays';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { fecharUltimo } from './fechar-ultimo';

/** Where the sign-in service keeps the account, for all tabs of the browser. */
const CHAVE_DA_CONTA = 'firebase:authUser:';

/** Whoever has lost his access elsewhere leaves his screens here, too: they show what is no longer his. */
@Injectable({ providedIn: 'root' })
export class FimDoAcessoService {
  constructor(
    private readonly authService: AuthService,
    private readonly localService: LocalService,
    private readonly navegacao: NavegacaoService,
    private readonly overlays: Overlays,
    private readonly msgService: MsgService,
  ) {}

  iniciar(): void {
    // He has signed out in another tab. Only the other tabs hear of a change.
    addEventListener('storage', ({ key, newValue }) => {
      if (key?.startsWith(CHAVE_DA_CONTA) && !newValue) void this.deixarTelas();
    });
    this.authService.usuario$
      .pipe(
        map(() => ({ local: this.localService.id, equipe: this.authService.isEquipe() })),
        pairwise(),
        filter(([antes, agora]) => antes.local === agora.local && antes.equipe && !agora.equipe),
      )
      .subscribe(() => void (this.authService.uid ? this.dispensar() : this.deixarTelas()));
  }

  /** The account is in order, but no longer one of the staff here. */
  private async dispensar(): Promise<void> {
    await this.authService.sair();
    await this.deixarTelas();
    this.msgService.exibirAlert('Acesso encerrado', 'Você não faz mais parte da equipe desta unidade.');
  }

  private async deixarTelas(): Promise<void> {
    // What the screens can no longer read is of no interest now.
    while (await fecharUltimo(this.overlays));
    await this.navegacao.definirRaiz(this.authService.isAcessoEmpresa() ? 'LoginEmpresaPage' : 'HomePage');
  }
}
