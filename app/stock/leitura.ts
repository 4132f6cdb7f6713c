import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer, Subject, switchMap } from 'rxjs';
import { avisarFalha } from '../core/data/avisar-falha';

/** What the stock answered last. It is not live, so its screen asks again when that may have changed. Made with the screen. */
export class Leitura<T> {
  /** Undefined until the first answer. */
  readonly valor: Signal<T | undefined>;
  private readonly pedidos = new Subject<void>();

  constructor(ler: () => Promise<T>) {
    const avisar = avisarFalha<T>();
    // An answer that comes after a later question is dropped.
    this.valor = toSignal(this.pedidos.pipe(switchMap(() => defer(ler).pipe(avisar))));
  }

  reler(): void {
    this.pedidos.next();
  }
}
