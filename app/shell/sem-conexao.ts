import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, merge } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { NavegacaoService } from '../core/screens/navegacao.service';

/** A slow connection is not a missing one. */
const TOLERANCIA_MS = 6000;

/**
 * Says so while the shop cannot be reached, and while a slow connection keeps a screen back. What waits for the database
 * then appears by itself.
 */
@Component({
  selector: 'sem-conexao',
  template: `
    @if (perdeuConexao()) {
      <p role="status">Sem conexão. Verifique sua internet.</p>
    } @else if (navegacao.abrindo()) {
      <p role="status" class="espera">Aguarde...</p>
    } @else if (navegacao.faltou()) {
      <p role="alert">A tela não abriu. <button type="button" (click)="recarregar()">Recarregar</button></p>
    }
  `,
  styles: `
    /* A screen that says so in its own words is enough. */
    :host-context(:has(p.sem-conexao)) {
      display: none;
    }

    /* What covers the screen says the same. */
    :host-context(:has(ion-loading)) .espera {
      display: none;
    }

    p {
      position: fixed;
      /* Above modal screens. */
      z-index: 100000;
      inset: auto 0 calc(env(safe-area-inset-bottom) + 88px);
      width: fit-content;
      padding: 10px 18px;
      margin: 0 auto;
      font-weight: 600;
      color: #fff;
      background: var(--aviso);
      border-radius: 999px;
      box-shadow: var(--sombra);
      /* Most screens are there before anybody wonders. */
      animation: surgir 0s 0.8s backwards;
    }

    @keyframes surgir {
      from {
        visibility: hidden;
      }
    }

    button {
      padding: 0 0 0 8px;
      font: inherit;
      color: inherit;
      text-decoration: underline;
      background: none;
    }
  `,
})
export class SemConexao {
  protected readonly navegacao = inject(NavegacaoService);
  private readonly locais = toSignal(inject(LocalService).locais$);
  private readonly demorou = signal(false);
  private readonly online = toSignal(
    merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(map(() => navigator.onLine)),
    { initialValue: navigator.onLine },
  );

  /** Some devices believe in a connection that leads nowhere. Then the database never answers. */
  protected readonly perdeuConexao = computed(() => !this.online() || (this.demorou() && !this.locais()));

  constructor() {
    setTimeout(() => this.demorou.set(true), TOLERANCIA_MS);
  }

  protected recarregar(): void {
    location.reload();
  }
}
