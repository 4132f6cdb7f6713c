import { computed, effect, ElementRef, inject, signal, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, of, switchMap } from 'rxjs';
import { insistir } from '../core/data/insistir';
import type { Pedido } from './record/pedido';
import { PedidoService } from './pedido.service';

/** The order that a modal screen was opened for, live. The screen closes when there is none, or no longer. */
export function seguirPedido(id: Signal<string | undefined>): Signal<Pedido | undefined> {
  const pedidoService = inject(PedidoService);
  const tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const guardado$ = toObservable(id).pipe(
    switchMap((id) => (id ? pedidoService.buscarPorId(id) : of(undefined))),
    map((pedido) => pedido ?? null),
    insistir<Pedido | null>(),
  );
  const guardado = toSignal(guardado$);
  // A screen can close only once it stands.
  const entrou = signal(false);
  tela.addEventListener('ionViewDidEnter', () => entrou.set(true));
  effect(() => {
    if (entrou() && guardado() === null) void tela.closest('ion-modal')?.dismiss();
  });
  return computed(() => guardado() ?? undefined);
}
