import { DestroyRef, inject } from '@angular/core';
import { MsgService } from '../messages/msg.service';
import { NavegacaoService } from '../screens/navegacao.service';

/**
 * Asks once before the screen that is being created is left with something that was typed and not saved. Answers what
 * leaves it without asking, as `saidaDaTela()` does, once it is saved.
 */
export function perguntarAoSair(mudou: () => boolean): (resultado?: unknown) => Promise<void> {
  const msgService = inject(MsgService);
  const navegacao = inject(NavegacaoService);
  const saida = navegacao.saidaDaTela();
  let terminou = false;
  const perderia = () => !terminou && mudou();
  navegacao.antesDeSair(async () => !perderia() || (await msgService.perguntar('Sair sem salvar?')));
  // A reload, or the end of the window, has a question of the browser's own.
  const aoFechar = (evento: BeforeUnloadEvent) => {
    if (perderia()) evento.preventDefault();
  };
  addEventListener('beforeunload', aoFechar);
  inject(DestroyRef).onDestroy(() => removeEventListener('beforeunload', aoFechar));
  return async (resultado) => {
    terminou = true;
    await saida(resultado);
  };
}
