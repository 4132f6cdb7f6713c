import { Component, DestroyRef, effect, inject, input, signal, untracked } from '@angular/core';
import { copiarTexto } from '../core/device/copiar-texto';

const AVISO_MS = 3000;

/** A code to paste elsewhere: it is on the clipboard as soon as it shows, and again after a tap. */
@Component({
  selector: 'codigo-copiavel',
  template: `
    <button type="button" title="Copiar chave PIX" (click)="copiarCodigo()">{{ codigo() }}</button>
    @if (exibirMsgCodigo()) {
      <p role="status">Código de pagamento copiado</p>
    }
  `,
  styles: `
    button {
      width: 100%;
      padding: 14px;
      border: 1px dashed var(--texto-suave);
      border-radius: var(--raio);
      font: inherit;
      font-size: 0.9375rem;
      text-align: start;
      overflow-wrap: anywhere;
      color: inherit;
      background: var(--superficie-2);
      user-select: text;
    }

    p {
      margin: 8px 0 0;
      font-weight: 700;
      color: var(--certo);
    }
  `,
})
export class CodigoCopiavel {
  readonly codigo = input.required<string>();

  protected readonly exibirMsgCodigo = signal(false);
  private aviso?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.aviso));
    effect(() => {
      if (this.codigo()) untracked(() => void this.copiarCodigo());
    });
  }

  protected async copiarCodigo(): Promise<void> {
    if (!(await copiarTexto(this.codigo())) || this.exibirMsgCodigo()) return;
    this.exibirMsgCodigo.set(true);
    this.aviso = setTimeout(() => this.exibirMsgCodigo.set(false), AVISO_MS);
  }
}
