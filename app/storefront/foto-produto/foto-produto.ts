import { Component, input } from '@angular/core';

/** The picture of a product on its quiet tile, with the mark of a promotion. */
@Component({
  selector: 'foto-produto',
  template: `
    <img
      [src]="imagem() || 'assets/imgs/produto.png'"
      alt=""
      loading="lazy"
      decoding="async"
      (error)="trocar($event)"
    />
    @if (promocao()) {
      <span>PROMOÇÃO</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      /* As high as the tile, whatever the shape of the picture. */
      grid-template-rows: minmax(0, 1fr);
      flex: none;
      border-radius: var(--raio);
      background: var(--superficie-2);
    }
    img,
    span {
      grid-area: 1 / 1;
    }
    img {
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: cover;
    }
    span {
      align-self: end;
      padding: 3px 0;
      border-radius: inherit;
      border-start-start-radius: 0;
      border-start-end-radius: 0;
      font-size: 0.6875rem;
      font-weight: 700;
      text-align: center;
      color: var(--custom-primary-contrast);
      background: var(--custom-primary-surface);
    }
  `,
})
export class FotoProduto {
  readonly imagem = input<string | null>();
  readonly promocao = input<boolean | null>();

  protected trocar({ target }: Event): void {
    const imagem = target as HTMLImageElement;
    const reserva = 'assets/imgs/falha-imagem.png';
    if (!imagem.src.endsWith(reserva)) imagem.src = reserva;
  }
}
