/*
 * Shows a quantity with a button on either side and reports each press as a step of -1 or 1. It
 * keeps no count of its own: the parent adds the step, decides whether another is allowed, and
 * passes the new quantity and limits back in.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline, trashOutline } from 'ionicons/icons';

// The template refers to the icons by name, so they must be registered before it is drawn;
// `trashOutline` answers to "trash-outline".
addIcons({ addOutline, removeOutline, trashOutline });

/** A quantity between a minus and a plus. What stands inside takes the place of the number. */
@Component({
  selector: 'contador-qnt',
  imports: [IonIcon],
  template: `
    <button
      type="button"
      [attr.aria-label]="(exclui() ? 'Excluir ' : 'Menos ') + nome()"
      [disabled]="!podeTirar()"
      (click)="mudar.emit(-1)"
    >
      <ion-icon aria-hidden="true" [name]="exclui() ? 'trash-outline' : 'remove-outline'" />
    </button>
    @if (!soTira()) {
      <ng-content>
        <output [attr.aria-label]="'Quantidade de ' + nome()">{{ qnt() }}</output>
      </ng-content>
      <button type="button" [attr.aria-label]="'Mais ' + nome()" [disabled]="!podeSomar()" (click)="mudar.emit(1)">
        <ion-icon aria-hidden="true" name="add-outline" />
      </button>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      align-items: center;
      border-radius: var(--raio);
      background: var(--superficie-2);
      font-variant-numeric: tabular-nums;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: var(--raio);
      font-size: 1.25rem;
      color: var(--custom-primary-text);
      background: none;
    }
    button:disabled {
      color: var(--texto-suave);
      opacity: 0.45;
    }
    /* Only the buttons that do something show. */
    :host(.discreto) button:disabled {
      visibility: hidden;
    }
    output {
      min-width: 24px;
      font-weight: 650;
      text-align: center;
    }
  `,
})
export class ContadorQnt {
  /**
   * Only displayed, never calculated with, which is why a text already formatted will do.
   */
  readonly qnt = input<number | string>(0);
  /** Of what, for screen readers. */
  readonly nome = input.required<string>();
  /**
   * False disables the minus button, or the trash that stands in its place. The limit itself is
   * the parent's to work out.
   */
  readonly podeTirar = input(true);
  readonly podeSomar = input(true);
  /** There is nothing to count, only to take away. */
  readonly soTira = input(false);
  /** One less leaves nothing. */
  readonly exclui = input(false);
  /**
   * The step, not the new quantity: with `qnt` at 3, a press on plus emits 1, and 3 stays until
   * the parent passes 4.
   */
  readonly mudar = output<1 | -1>();
}
