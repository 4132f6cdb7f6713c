/*
 * Lists the chats with customers and holds the switch that lets customers write or stops them. The
 * list comes from a live query wrapped by `listaDe`, while the switch follows the business
 * document through `local$`. Opening a chat passes its id and the customer's id to the chat
 * screen. Flipping the switch stores the setting in the business document, from where the new
 * value comes back into the page.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { imageOutline, personCircleOutline } from 'ionicons/icons';
import { LocalService } from '../../core/business-document/local.service';
import { listaDe } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataHora } from '../../core/time/data-hora';
import type { Chat } from '../chat';
import { ChatService } from '../chat.service';
import { ehFotoDoChat } from '../foto-do-chat';

addIcons({ imageOutline, personCircleOutline });

/** The conversations with the customers, and whether they may write at all. */
@Component({
  selector: 'page-chats',
  imports: [IonBadge, IonIcon, IonToggle, PARTES_DA_LISTA],
  templateUrl: './chats.page.html',
  styleUrl: './chats.page.scss',
})
export class ChatsPage {
  private readonly localService = inject(LocalService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  protected readonly dataHora = dataHora;
  protected readonly chats = listaDe(inject(ChatService).buscarTodos());
  private readonly local = toSignal(this.localService.local$);
  /**
   * Reads as false until the business document has arrived, and also when its config or this flag
   * is missing.
   */
  protected readonly aceitaMsgChat = computed(() => Boolean(this.local()?.config?.aceitaMsgChat));

  protected abrirChat({ id, clienteId }: Chat): Promise<void> {
    return this.navegacao.abrir('ChatPage', { chat: id, uid: clienteId });
  }

  protected alterarAceitaMsgChat(evento: Event): Promise<void> {
    return this.acaoService.alternar(evento as ToggleCustomEvent, async (aceitaMsgChat) => {
      // The write is awaited before the alert, so a failed write rejects here and leaves the
      // callback before either message can claim a change.
      await this.localService.atualizarConfig(this.localService.id, { aceitaMsgChat });
      if (aceitaMsgChat) {
        this.msgService.exibirAlert('Chat ativado!', 'A partir de agora os clientes podem enviar mensagens no chat.');
      } else {
        this.msgService.exibirAlert(
          'Chat desativado!',
          'A partir de agora os clientes não podem enviar mensagens no chat.',
        );
      }
    });
  }

  protected isFoto({ ultimaMsg }: Chat): boolean {
    // A chat without a last message gives a text that cannot begin with the storage path, so it
    // counts as no photo.
    return ehFotoDoChat(ultimaMsg ?? '', this.localService.id);
  }
}
