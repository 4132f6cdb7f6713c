import { Component, input } from '@angular/core';

/** The menu while it is loading, in the shape that it will have. The page itself begins with the same. */
@Component({
  selector: 'esqueleto-do-cardapio',
  template: `
    <div class="abertura" role="status" aria-label="Carregando o cardápio">
      @if (capa()) {
        <i class="esqueleto capa"></i>
      }
      <i class="esqueleto busca"></i>
      <i class="esqueleto faixa"></i>
      @for (_ of [1, 2, 3, 4, 5, 6]; track $index) {
        <i class="esqueleto"></i>
      }
    </div>
  `,
})
export class EsqueletoDoCardapio {
  /** Until the business is known, it may have a cover. */
  readonly capa = input(true);
}
