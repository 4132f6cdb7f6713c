import { Injectable, signal } from '@angular/core';

/**
 * Whether the side menu can be used, and who asked for it. The menu itself loads after the first screen, or at once
 * when somebody wants to see it.
 */
@Injectable({ providedIn: 'root' })
export class MenuService {
  /** The menu, and the swipe that opens it, are offered. */
  readonly habilitado = signal(true);
  /** The menu has been built, or is to be built now. */
  readonly carregado = signal(false);
  /** Somebody wants to see it. */
  readonly aberto = signal(false);
  /** Something in it waits to be read. */
  readonly novidade = signal(false);

  abrir(): void {
    this.carregado.set(true);
    this.aberto.set(true);
  }

  /** False when it was not open. */
  fechar(): boolean {
    const aberto = this.aberto();
    this.aberto.set(false);
    return aberto;
  }
}
