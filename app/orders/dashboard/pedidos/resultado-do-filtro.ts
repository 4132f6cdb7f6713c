import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import { insistir } from '../../../core/data/insistir';
import type { Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';

/** What the filter has found, however far back. It stays the same list, but shows what becomes of its orders. */
@Injectable()
export class ResultadoDoFiltro {
  private readonly pedidoService = inject(PedidoService);
  private readonly insistir = insistir<Pedido | undefined>();
  private acompanhados = new Subscription();
  private readonly encontrados = signal<Pedido[] | undefined>(undefined);

  /** Undefined while no filter is on. */
  readonly pedidos = this.encontrados.asReadonly();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.acompanhados.unsubscribe());
  }

  mostrar(pedidos: Pedido[] | undefined): void {
    this.acompanhados.unsubscribe();
    this.acompanhados = new Subscription();
    this.encontrados.set(pedidos);
  }

  /** Somebody is about to work on this order. To follow all of them would read the whole period once more. */
  acompanhar(id: string): void {
    if (!this.encontrados()) return;
    const atual$ = this.pedidoService.buscarPorId(id).pipe(this.insistir);
    this.acompanhados.add(
      atual$.subscribe((atual) =>
        this.encontrados.update((lista) => lista?.flatMap((pedido) => (pedido.id === id ? (atual ?? []) : pedido))),
      ),
    );
  }
}
