import { Component } from '@angular/core';

/** Holds the place of the first screen while it is still unknown. */
@Component({
  selector: 'loading',
  template: '<i role="status" aria-label="Carregando"></i>',
  styles: `
    :host {
      display: grid;
      place-content: center;
      background: var(--fundo);
    }

    i {
      width: 36px;
      height: 36px;
      border: 3px solid var(--linha);
      border-top-color: var(--custom-primary-text);
      border-radius: 50%;
      animation: giro 0.8s linear infinite;
    }

    @keyframes giro {
      to {
        transform: rotate(1turn);
      }
    }
  `,
})
export class LoadingComponent {}
