/*
 * Follows the order behind a rating by its id and leaves the screen when that order does not
 * exist. A new id switches the query over and drops the earlier one.
 */
import { effect, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, switchMap } from 'rxjs';
import { avisarFalha } from '../core/data/avisar-falha';
import { MsgService } from '../core/messages/msg.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import type { Pedido } from '../orders/record/pedido';
import { PedidoService } from '../orders/pedido.service';

/** The rated order, live; null when it is gone, and then the screen closes. Made together with the screen. */
export function pedidoDaAvaliacao(id: Signal<string>): Signal<Pedido | null | undefined> {
  // These `inject` calls, and `toSignal` and `effect` below, need an injection context, so call
  // this from a field initialiser or constructor.
  const pedidoService = inject(PedidoService);
  const msgService = inject(MsgService);
  const sair = inject(NavegacaoService).saidaDaTela();
  const pedido = toSignal(
    toObservable(id).pipe(
      switchMap((id) => pedidoService.buscarPorId(id)),
      map((pedido) => pedido ?? null),
      avisarFalha(),
    ),
  );
  effect(() => {
    // Undefined means that no result has come yet; letting it through would close the screen while
    // loading.
    if (pedido() !== null) return;
    msgService.exibirToast('Não vai ser possível avaliar o pedido. Tente depois!');
    void sair();
  });
  return pedido;
}
