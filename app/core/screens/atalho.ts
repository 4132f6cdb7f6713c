/*
 * Each keydown in the document reaches every such button, and one answers only if the topmost
 * screen or overlay contains it.
 */
import { Directive, ElementRef, inject, input } from '@angular/core';

/** A key that presses this button, as long as nothing lies above its screen: `<ion-button atalho="F2">`. */
@Directive({
  selector: 'ion-button[atalho]',
  host: {
    '[attr.aria-keyshortcuts]': 'atalho()',
    '[title]': '"Tecla " + atalho()',
    '(document:keydown)': 'apertar($event)',
  },
})
export class Atalho {
  readonly atalho = input.required<string>();

  private readonly botao = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected apertar(tecla: KeyboardEvent): void {
    // The key must match exactly, capitals included, and a key held down clicks once.
    if (tecla.key !== this.atalho() || tecla.repeat || !this.aoAlcance()) return;
    tecla.preventDefault();
    this.botao.click();
  }

  private aoAlcance(): boolean {
    const telas = document.querySelectorAll('.ion-page:not(.ion-page-hidden), ion-alert, ion-action-sheet');
    // The last match in document order counts as the topmost; without a match the key does
    // nothing.
    return [...telas].at(-1)?.contains(this.botao) ?? false;
  }
}
