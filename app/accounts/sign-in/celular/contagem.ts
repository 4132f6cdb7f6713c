import { signal } from '@angular/core';

const ESPERA = 10;

/** Counts down the seconds until another code may be asked for. */
export class Contagem {
  readonly segundos = signal(ESPERA);

  private relogio?: ReturnType<typeof setInterval>;

  iniciar(): void {
    this.parar();
    this.segundos.set(ESPERA);
    this.relogio = setInterval(() => {
      this.segundos.update((segundos) => segundos - 1);
      if (!this.segundos()) this.parar();
    }, 1000);
  }

  parar(): void {
    clearInterval(this.relogio);
  }
}
