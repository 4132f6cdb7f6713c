import { Injectable } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { PermissaoMenu } from '../../accounts/usuario';
import { GenericService } from '../../core/generic.service';
import { ChatService } from '../../history/chat.service';

const DURACAO_MS = 2000;

/** Watches for chat messages that the signed-in person has not read, and calls the staff with a sound. */
@Injectable({ providedIn: 'root' })
export class AlertaChatService {
  private readonly som = new Audio('assets/sounds/alerta-chat.mp3');

  constructor(
    private readonly authService: AuthService,
    private readonly chatService: ChatService,
    private readonly genericService: GenericService,
  ) {
    authService.troca$.subscribe(() => chatService.pararDeVerificar());
    chatService.exibeNaoLido.subscribe((naoLido) => naoLido && this.tocarAlertaChat());
  }

  /** To be called for each new person. */
  isChatLido(): void {
    const { uid } = this.authService;
    if (this.authService.isEquipe()) this.chatService.verificarNaoLidoEmpresa();
    else if (uid) this.chatService.verificarNaoLidoCliente(uid);
  }

  private tocarAlertaChat(): void {
    const { authService, genericService, som } = this;
    if (!authService.acessoMenu(PermissaoMenu.mensagens) || !authService.usuario?.recebeNotificacao) return;
    if (genericService.tocandoAudio) return;
    som.currentTime = 0;
    // Browsers stay silent until the first tap; the menu shows the unread message all the same.
    som.play().then(
      () => setTimeout(() => som.pause(), DURACAO_MS),
      () => undefined,
    );
  }
}
