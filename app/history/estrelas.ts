/*
 * Draws a rating as five stars, either as radio buttons that write the choice back into the
 * `estrelas` model or as a fixed picture. In the fixed form `partes` splits the number into five
 * shares between 0 and 1, and a filled star is clipped from the right over an empty one. A rating
 * of 3.7 gives 1, 1, 1, about 0.7 and 0, so the fourth star loses roughly 30% of its width and the
 * fifth shows no filling.
 */
import { booleanAttribute, Component, computed, input, model } from '@angular/core';
import { chaveUnica } from '../core/chave-unica';

/**
 * The coordinates fit the 24 by 24 `viewBox` of the svg elements in the template; changing one
 * requires changing the other.
 */
const DESENHO = 'm12 2 3 6.6 7.2.8-5.4 4.9 1.5 7.1L12 17.8l-6.3 3.6 1.5-7.1-5.4-4.9L9 8.6z';

/** How good something was, from one to five stars. With `editavel` a person says so, else a part of a star may show. */
@Component({
  selector: 'cinco-estrelas',
  template: `
    @if (editavel()) {
      <div role="radiogroup" aria-label="Pontuação">
        @for (estrela of [1, 2, 3, 4, 5]; track estrela) {
          <label [class.cheia]="estrela <= estrelas()">
            <input
              type="radio"
              [name]="grupo"
              [attr.aria-label]="estrela === 1 ? '1 estrela' : estrela + ' estrelas'"
              [checked]="estrela === estrelas()"
              (change)="estrelas.set(estrela)"
            />
            <svg aria-hidden="true" viewBox="0 0 24 24"><path [attr.d]="desenho" /></svg>
          </label>
        }
      </div>
    } @else {
      <div class="fixas" role="img" [attr.aria-label]="estrelas() + ' de 5 estrelas'">
        @for (parte of partes(); track $index) {
          <svg aria-hidden="true" viewBox="0 0 24 24">
            <path [attr.d]="desenho" />
            <path class="cheia" [attr.d]="desenho" [style.clip-path]="'inset(0 ' + (1 - parte) * 100 + '% 0 0)'" />
          </svg>
        }
      </div>
    }
  `,
  styles: `
    div {
      display: flex;
    }
    .fixas {
      display: inline-flex;
      vertical-align: middle;
    }
    svg {
      display: block;
      width: 1.25em;
      height: 1.25em;
      fill: var(--linha);
    }
    .cheia {
      fill: #f4a300;
    }
    label {
      position: relative;
      cursor: pointer;
    }
    label svg {
      width: 52px;
      height: 52px;
      padding: 4px;
      overflow: visible;
      stroke: var(--texto-suave);
    }
    label.cheia svg {
      fill: #f4a300;
    }
    input {
      position: absolute;
      opacity: 0;
    }
    input:focus-visible + svg {
      outline: 3px solid var(--custom-primary-text);
      border-radius: 8px;
    }
  `,
})
export class CincoEstrelas {
  /** 0 while nobody has said anything. */
  readonly estrelas = model.required<number>();
  /**
   * Thanks to the transform, the bare attribute `editavel` in a template counts as true, without a
   * binding.
   */
  readonly editavel = input(false, { transform: booleanAttribute });

  /**
   * Templates reach members of the class but not constants of the module, hence this field.
   */
  protected readonly desenho = DESENHO;
  /**
   * Radio buttons that share a name exclude one another. A name of its own for each instance keeps
   * two ratings on one screen from clearing each other's choice.
   */
  protected readonly grupo = `estrelas-${chaveUnica()}`;
  /** How much of each star is full. */
  protected readonly partes = computed(() => [0, 1, 2, 3, 4].map((i) => Math.min(Math.max(this.estrelas() - i, 0), 1)));
}
