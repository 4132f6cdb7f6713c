import { Component, inject, input } from '@angular/core';
import type { Categoria } from '../../catalog/categoria';
import type { Local } from '../../core/business-document/local';
import { Logo } from '../../core/look/logo';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';

/** The menu as one card for each category: large pictures (1), in two columns (4), or compact (2). */
@Component({
  selector: 'cartoes-de-categorias',
  imports: [Logo],
  templateUrl: './cartoes-de-categorias.html',
  styleUrl: './cartoes-de-categorias.scss',
  host: { '[attr.data-layout]': 'layout()' },
})
export class CartoesDeCategorias {
  readonly categorias = input.required<Categoria[]>();
  readonly layout = input.required<number>();
  readonly local = input.required<Local>();

  private readonly navegacao = inject(NavegacaoService);

  constructor() {
    // Every way from here leads through it.
    quandoHouverTempo(() => this.navegacao.adiantar('ProdutosCategoriaPage'));
  }

  protected verProdutos(categoria: Categoria): void {
    void this.navegacao.abrir('ProdutosCategoriaPage', { categoria });
  }
}
