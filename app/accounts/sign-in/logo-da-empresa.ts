/*
 * Shows the image of the current business in a fixed square of 88 pixels, following local$ as it
 * changes.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocalService } from '../../core/business-document/local.service';
import { Logo } from '../../core/look/logo';

/** The business's picture at the head of a form. */
@Component({
  selector: 'logo-da-empresa',
  imports: [Logo],
  template: `<img alt="" width="88" height="88" [logo]="local()?.imagem" />`,
  styles: `
    :host {
      display: contents;
    }

    img {
      justify-self: center;
      border-radius: var(--raio-cartao);
      object-fit: cover;
    }
  `,
})
export class LogoDaEmpresa {
  /**
   * Undefined until local$ first emits, hence the optional access in the template; the Logo
   * directive then receives undefined.
   */
  protected readonly local = toSignal(inject(LocalService).local$);
}
