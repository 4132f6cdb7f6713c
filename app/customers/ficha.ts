import { Component, input } from '@angular/core';

/** A card that shows a record: each label with its value. A line without a value is left out. */
@Component({
  selector: 'ficha-do-registro',
  template: `
    <section class="ajustes">
      <h2>{{ titulo() }}</h2>
      @for (linha of linhas(); track linha[0]) {
        @if (linha[1]) {
          <p>
            <b>{{ linha[0] }}</b> {{ linha[1] }}
          </p>
        }
      }
    </section>
  `,
  styles: 'p { margin: 0 }',
})
export class Ficha {
  readonly titulo = input<string | null>();
  readonly linhas = input.required<LinhaDaFicha[]>();
}

export type LinhaDaFicha = [rotulo: string, valor: string | null | undefined];
