import { DestroyRef, inject } from '@angular/core';
import { MsgService } from '../messages/msg.service';
import { NavegacaoService } from '../screens/navegacao.service';

/** Asks once before the screen that is being created is left with something that was typed and not saved. */
export function perguntarAoSair(mudou: () => boolean): void {
  const msgService = inject(MsgService);
  inject(NavegacaoService).antesDeSair(async () => !mudou() || (await msgService.perguntar('Sair sem salvar?')));
  // A reload, or the end of the window, has a question of the browser's own.
  const aoFechar = (evento: BeforeUnloadEvent) => {
    if (mudou()) evento.preventDefault();
  };
  addEventListener('beforeunload', aoFechar);
  inject(DestroyRef).onDestroy(() => removeEventListener('beforeunload', aoFechar));
}
