import { computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Timestamp } from 'firebase/firestore';
import { filter, map, of, switchMap, type Observable } from 'rxjs';
import { insistir } from '../core/data/insistir';
import { CaixaService } from '../hours/caixa.service';
import type { Pedido } from './record/pedido';

/**
 * The latest shift and its orders, live. Both are undefined until they are known, and there are no orders while no shift
 * takes or has any. `buscar` finds those of the shift that began at a moment.
 */
export function seguirTurno<Lista extends readonly Readonly<Pedido>[]>(
  buscar: (inicio: Timestamp) => Observable<Lista>,
) {
  const turno = toSignal(
    inject(CaixaService)
      .buscarUltimoHorarioCaixa()
      .pipe(
        map(([ultimo]) => ultimo ?? null),
        insistir(),
      ),
  );
  const inicio = computed(() => turno() && ((turno()!.status && turno()!.inicio) || null), {
    equal: (a, b) => a === b || Boolean(a && b && a.isEqual(b)),
  });
  const pedidos = toSignal(
    toObservable(inicio).pipe(
      filter((inicio) => inicio !== undefined),
      switchMap((inicio) => (inicio ? buscar(inicio) : of([] as unknown as Lista))),
      insistir(),
    ),
  );
  return { turno, pedidos };
}
