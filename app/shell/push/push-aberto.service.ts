/*
 * Turns a tapped notice into an action within the app. A notice of another business only switches
 * to that business; for the rest, destinoDoPush decides from the push and the person, and the
 * result is carried out as a stored coupon, a chat, a modal or an ordinary screen.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { CarrinhoService } from '../../checkout/carrinho.service';
import { LocalService } from '../../core/business-document/local.service';
import { MsgService } from '../../core/messages/msg.service';
import { Overlays } from '../../core/messages/overlays';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { ChatService } from '../../history/chat.service';
import { fecharUltimo } from '../fechar-ultimo';
import { AcoesDoMenu } from '../menu-lateral/acoes-do-menu.service';
import { destinoDoPush, type DadosPush } from './destino-do-push';

/** Leads from a notice that somebody tapped to the screen that it is about. */
@Injectable({ providedIn: 'root' })
export class PushAbertoService {
  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly carrinhoService: CarrinhoService,
    private readonly chatService: ChatService,
    private readonly msgService: MsgService,
    private readonly overlays: Overlays,
    private readonly navegacao: NavegacaoService,
    private readonly acoesDoMenu: AcoesDoMenu,
  ) {}

  async executarPush(push: DadosPush): Promise<void> {
    const { localId } = push;
    // With business "a" open, a push from "b" switches and ends here. A push without localId, or
    // one that comes before a business is set, goes on below.
    if (localId && this.localService.local && localId !== this.localService.local.id) {
      await this.trocarDeLocal(localId);
      return;
    }
    const destino = destinoDoPush(push, {
      conectado: !!this.authService.uid,
      cliente: this.authService.isCliente(),
      equipe: this.authService.isEquipe(),
      temCarrinho: !!this.carrinhoService.carrinho,
    });
    if (!destino) return;
    // The order matters: the order screen has both "modal" and "parametros", so asking for
    // "parametros" first would open it as an ordinary screen.
    if ('cupom' in destino) this.guardarCupom(destino.cupom);
    else if ('chat' in destino) await this.abrirChat(destino.chat);
    else if ('modal' in destino) await this.navegacao.abrirModal(destino.tela, destino.parametros);
    else if ('parametros' in destino) await this.navegacao.abrir(destino.tela, destino.parametros);
    else await this.navegacao.abrir(destino.tela);
  }

  /**
   * The id serves the staff alone; others get the menu's message screen. When the lookup yields
   * nothing, no screen opens and no message shows, while a failure ends in the toast.
   */
  async abrirChat(id: string): Promise<void> {
    try {
      if (!this.authService.isEquipe()) await this.acoesDoMenu.abrirEnviarMensagem();
      else if (await firstValueFrom(this.chatService.buscarPorId(id))) {
        await this.navegacao.abrir('ChatPage', { chat: id });
      }
    } catch (erro) {
      relatarAoBugsnag(erro);
      this.msgService.exibirToast('Ocorreu um erro ao abrir a mensagem. Tente visualizar no Menu.');
    }
  }

  /** The notice itself is not opened. Modal screens close, since they show something of the business before. */
  private async trocarDeLocal(id: string): Promise<void> {
    // The work is in the condition: it closes one overlay after another until fecharUltimo reports
    // none.
    while (await fecharUltimo(this.overlays));
    this.localService.salvarNoStorage(id);
    this.localService.definirLocal(id);
    // Announced last, so that listeners find the new id already stored and set.
    this.localService.localAlterado.next(true);
  }

  /** The checkout takes it from there. */
  private guardarCupom(id: string): void {
    // A later coupon replaces one still waiting under this key.
    localStorage.setItem('cupomId', id);
    this.msgService.exibirToast('O cupom vai ser adicionado no pedido. Aproveite!');
  }
}
