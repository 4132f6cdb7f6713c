import { Injectable, Injector } from '@angular/core';
import { defer, distinctUntilChanged, EMPTY, map, switchMap, type Observable } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { VisitaPeloLinkService } from '../accounts/visita-pelo-link.service';
import { ambiente } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Aparelho } from '../core/device/aparelho';
import { MensagensACaminho } from '../history/mensagens-a-caminho';
import { AlertaChatService } from './push/alerta-chat.service';
import type { DadosPush } from './push/destino-do-push';
import { PushService } from './push/push.service';
import { FimDoAcessoService } from './fim-do-acesso.service';
import { ligarServiceWorker } from './versao';

/** What goes on beside the screens: pushes, unread messages and new versions. Starts when the first screen is there. */
@Injectable({ providedIn: 'root' })
export class SegundoPlanoService {
  constructor(
    private readonly aparelho: Aparelho,
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly pushService: PushService,
    private readonly alertaChatService: AlertaChatService,
    private readonly visitaPeloLinkService: VisitaPeloLinkService,
    private readonly fimDoAcesso: FimDoAcessoService,
    private readonly injector: Injector,
  ) {}

  iniciar(): void {
    void this.registrar();
    void this.visitaPeloLinkService.iniciar();
    this.fimDoAcesso.iniciar();
    this.authService.usuario$
      .pipe(
        map(() => `${this.localService.local?.id} ${this.authService.uid} ${this.authService.isEquipe()}`),
        distinctUntilChanged(),
      )
      .subscribe(() => {
        this.alertaChatService.isChatLido();
        void this.retomarMensagens();
        void this.pushService.salvarToken();
      });
    this.authService.usuario$
      .pipe(
        map(() => this.authService.isEquipe()),
        distinctUntilChanged(),
        switchMap((equipe) => (equipe ? this.seguirImpressoras() : EMPTY)),
      )
      .subscribe();
  }

  /** Only the staff prints. */
  private seguirImpressoras(): Observable<void> {
    return defer(() => import('../printing/print.service')).pipe(
      switchMap(({ PrintService }) => this.injector.get(PrintService).atualizarEscolhidas()),
    );
  }

  /** The app may have been closed before they could be sent. */
  private async retomarMensagens(): Promise<void> {
    if (!this.localService.local) return;
    const aCaminho = new MensagensACaminho(this.localService.id, this.authService.uid).listar();
    if (!aCaminho.length) return;
    const { MensagemChatService } = await import('../history/mensagem-chat.service');
    this.injector.get(MensagemChatService).retomar();
  }

  private async registrar(): Promise<void> {
    const { instalado } = this.aparelho;
    const worker = instalado ? undefined : await ligarServiceWorker(this.authService.isAcessoEmpresa());
    // A notice can only be led to its screen, and a device to its owner, when business and person are known.
    await this.authService.usuarioPronto();
    const abrir = (push: DadosPush) => void this.abrirPush(push);
    // In the demonstration, the page with the sent messages stands for the phone's notices.
    if (!ambiente.production) new BroadcastChannel('avisos').onmessage = ({ data }) => abrir(data as DadosPush);
    await (instalado ? this.pushService.registrar(abrir) : this.pushService.registrarWeb(worker));
  }

  private async abrirPush(push: DadosPush): Promise<void> {
    const { PushAbertoService } = await import('./push/push-aberto.service');
    await this.injector.get(PushAbertoService).executarPush(push);
  }
}
