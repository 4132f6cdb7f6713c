/*
 * Feeds all products into EscolherVarios, which searches, ticks and hands back; the page itself
 * only supplies texts, records and starting ids.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { EscolherVarios } from '../escolher-varios';

/** Ticks products, those of `produtosAtivos` beforehand. */
@Component({
  selector: 'page-escolher-produtos-insumo',
  imports: [EscolherVarios],
  template: `
    <escolher-varios
      titulo="Escolher Produtos"
      vazia="Não há nenhum produto cadastrado"
      semResultado="Nenhum produto correspondente a pesquisa"
      [registros]="todosProdutos()"
      [ativos]="produtosAtivos()"
    />
  `,
})
export class EscolherProdutosInsumoPage {
  readonly produtosAtivos = input<string[]>([]);
  /**
   * Must stay a field initialiser, as inject() and toSignal both need the injection context. It
   * holds undefined before the first emission.
   */
  protected readonly todosProdutos = toSignal(inject(ProdutoService).buscarTodos().pipe(avisarFalha()));
}
