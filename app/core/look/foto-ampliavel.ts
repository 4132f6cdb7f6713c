/*
 * Shows a picture inside a button and, once tapped, the same picture in a modal dialog. The dialog
 * is in the page only while `ampliada` is true: a tap sets the signal, and the dialog's close
 * event clears it, whether a tap or Escape closed it. The round button needs no handler, since its
 * click rises to the dialog. Both pictures take their address from `endereco`, so they switch to
 * the substitute together.
 */
import { Component, ElementRef, input, signal, viewChild } from '@angular/core';

const RESERVA = 'assets/imgs/falha-imagem.png';

/** A picture that fills the screen after a tap, and goes back after another one. Escape closes it, not the screen below. */
@Component({
  selector: 'foto-ampliavel',
  template: `
    <button type="button" [attr.aria-label]="'Ampliar foto: ' + nome()" (click)="ampliar()">
      <img [src]="endereco()" alt="" decoding="async" (error)="falhou.set(true)" />
    </button>
    @if (ampliada()) {
      <dialog
        #quadro
        [attr.aria-label]="nome()"
        (close)="ampliada.set(false)"
        (click)="quadro.close()"
        (keydown.escape)="$event.stopPropagation()"
      >
        <img [src]="endereco()" [alt]="nome()" />
        <button type="button" aria-label="Fechar foto">×</button>
      </dialog>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      background: var(--superficie-2);
    }
    button {
      display: block;
      width: 100%;
      height: 100%;
      padding: 0;
      background: none;
    }
    button img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
    dialog {
      width: 100vw;
      max-width: none;
      height: 100dvh;
      max-height: none;
      padding: 0;
      border: 0;
      background: rgb(0 0 0 / 92%);
    }
    dialog img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
    dialog button {
      position: absolute;
      top: calc(12px + env(safe-area-inset-top));
      left: 12px;
      width: 48px;
      height: 48px;
      /* The sign stands low on its line. */
      padding-bottom: 10px;
      border-radius: 50%;
      font-size: 2rem;
      line-height: 1;
      color: #fff;
      background: rgb(255 255 255 / 16%);
    }
  `,
})
export class FotoAmpliavel {
  readonly imagem = input.required<string>();
  /** Whom or what it shows. */
  readonly nome = input.required<string>();

  /**
   * Set when the small picture fails to load; the large one has no error handler and relies on
   * this.
   */
  protected readonly falhou = signal(false);
  protected readonly ampliada = signal(false);
  /**
   * Undefined while the picture is small, because the dialog is then not rendered.
   */
  private readonly quadro = viewChild<string, ElementRef<HTMLDialogElement>>('quadro', { read: ElementRef });

  protected endereco(): string {
    return this.falhou() ? RESERVA : this.imagem();
  }

  protected ampliar(): void {
    this.ampliada.set(true);
    // The dialog does not exist until Angular has rendered the new signal value, so opening it
    // waits for a later task. Only showModal makes it modal and lets Escape close it; the open
    // attribute would not.
    setTimeout(() => this.quadro()?.nativeElement.showModal());
  }
}
