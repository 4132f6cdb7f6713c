import type { Injector } from '@angular/core';
import { catchError, distinctUntilChanged, EMPTY, map, switchMap, takeUntil, timer } from 'rxjs';
import { CaixaService } from '../../../hours/caixa.service';
import { PedidoService } from '../../pedido.service';

/** By then the dashboard follows the orders itself, unless something else was opened. */
const PRAZO_MS = 15_000;

/**
 * Asks for the orders of the shift while the app still finds out who uses it. The dashboard, which asks for the same a
 * moment later, then has its answer at once.
 */
export function adiantarPainel(injector: Injector): void {
  const pedidoService = injector.get(PedidoService);
  const turno$ = injector.get(CaixaService).buscarUltimoHorarioCaixa();
  turno$
    .pipe(
      map(([turno]) => turno?.inicio),
      distinctUntilChanged((a, b) => a === b || Boolean(a && b && a.isEqual(b))),
      switchMap((inicio) => (inicio ? pedidoService.buscarPorDia(inicio) : EMPTY)),
      takeUntil(timer(PRAZO_MS)),
      // Whoever has signed out may not read them. The dashboard tells its failures itself.
      catchError(() => EMPTY),
    )
    .subscribe();
}
