/*
 * Suggests products for a typed term and emits the one that is tapped. It has no field of its own:
 * the parent calls `procurarProdutoPorTermo` with the text, and the search covers the products it
 * passed in.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import type { Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';

/** Products that may be meant, shown below the field in which somebody is typing. */
@Component({
  selector: 'page-pesquisa-produto',
  template: `
    @for (produto of encontrados(); track produto.id) {
      <button type="button" (click)="escolher(produto)">
        <b>{{ produto.nome }}</b>
        <span>{{ produto.categoria?.descricao }} {{ produto.preco }}</span>
      </button>
    }
  `,
  styleUrl: '../../core/lists/sugestoes.scss',
})
export class PesquisaProdutoPage {
  readonly produtos = input<Produto[]>([]);
  readonly selecionado = output<Produto>();

  private readonly produtoService = inject(ProdutoService);
  protected readonly encontrados = signal<Produto[]>([]);

  procurarProdutoPorTermo(termo: string | null | undefined): void {
    // A missing or blank term empties the suggestions without a search. Any other goes on
    // untrimmed.
    this.encontrados.set(termo?.trim() ? this.produtoService.pesquisarProdutos(termo, this.produtos()) : []);
  }

  protected escolher(produto: Produto): void {
    this.selecionado.emit(produto);
  }
}
