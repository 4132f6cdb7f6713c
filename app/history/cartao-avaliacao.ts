/*
 * Renders one rating as stars and its formatted date, with the user's name and the number of stars
 * on request. All of it derives from the single required `avaliacao` input, and the card keeps no
 * state. What a parent puts inside lands between the date and the comment; an empty comment leaves
 * no paragraph.
 */
import { booleanAttribute, Component, input } from '@angular/core';
import { dataHora } from '../core/time/data-hora';
import type { Avaliacao } from './avaliacao';
import { CincoEstrelas } from './estrelas';

/** A rating in a list; what else the list tells about it stands inside. */
@Component({
  selector: 'cartao-avaliacao',
  imports: [CincoEstrelas],
  template: `
    @if (comNome()) {
      <h2>{{ avaliacao().usuario.nome }}</h2>
    }
    @if (comNota()) {
      <b>{{ avaliacao().estrelas }}</b>
    }
    <cinco-estrelas [estrelas]="avaliacao().estrelas" />
    <small>{{ dataHora(avaliacao().data) }}</small>
    <ng-content />
    @if (avaliacao().comentario; as comentario) {
      <p class="comentario">{{ comentario }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 4px 0;
      white-space: normal;
    }
    h2 {
      margin: 0 0 4px;
      font-size: 1rem;
    }
    b {
      margin-right: 6px;
    }
    small {
      margin-left: 8px;
      color: var(--texto-suave);
    }
    .comentario {
      margin: 6px 0 0;
      line-height: 1.45;
      white-space: pre-wrap;
      color: var(--texto);
    }
  `,
})
export class CartaoAvaliacao {
  readonly avaliacao = input.required<Avaliacao>();
  /**
   * Has no transform, so it takes a real boolean: `[comNome]="false"` hides the name.
   */
  readonly comNome = input(true);
  /** The number of stars stands before them. */
  readonly comNota = input(false, { transform: booleanAttribute });

  /**
   * Templates reach only members of their class, hence this field for an imported function.
   */
  protected readonly dataHora = dataHora;
}
