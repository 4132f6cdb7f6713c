/*
 * Shows the highlighted products of the business and offers a modal with the full list. The query
 * result passes through prepararParaExibir before it reaches the row, while the colours of the
 * title band come separately from the business configuration.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ProdutoService } from '../../catalog/produto.service';
import type { Local } from '../../core/business-document/local';
import { avisarFalha } from '../../core/data/avisar-falha';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AbrirProdutoService } from '../../catalog/abrir-produto.service';
import { corDaFaixa } from '../cor-da-faixa';
import { FotoProduto } from '../foto-produto/foto-produto';
import { PrecoProduto } from '../preco-produto/preco-produto';

/** With this many highlights the row shows all of them. */
const CABEM = 2;
/**
 * Handed to corDaFaixa beside the colours that the business chose.
 */
const CORES_DA_FAIXA = { fundo: 'var(--custom-primary-surface)', texto: 'var(--custom-primary-contrast)' };

/** What the business recommends, in a row to swipe through. */
@Component({
  selector: 'page-produtos-destaque',
  imports: [FotoProduto, PrecoProduto],
  templateUrl: './produtos-destaque.page.html',
  styleUrl: './produtos-destaque.page.scss',
})
export class ProdutosDestaquePage {
  readonly nomeDestaques = input<string>();
  readonly local = input.required<Local>();

  private readonly produtoService = inject(ProdutoService);
  private readonly navegacao = inject(NavegacaoService);
  protected readonly abrirProduto = inject(AbrirProdutoService);
  /**
   * Starts as an empty list, so that produtos and temMais can be computed before the query
   * answers.
   */
  private readonly destaques = toSignal(this.produtoService.buscarAtivosEmDestaque().pipe(avisarFalha()), {
    initialValue: [],
  });
  protected readonly produtos = computed(() => this.produtoService.prepararParaExibir(this.destaques()));
  /**
   * Two highlights give false, three give true.
   */
  protected readonly temMais = computed(() => this.produtos().length > CABEM);
  protected readonly faixa = computed(() => {
    const { barraDestaqueProdutos, destaqueCorCategoria, corCategoriaHome, corTextoCategoriaHome } =
      this.local().config ?? {};
    // The colours were chosen for a band. Without one the text might not be seen.
    if (!barraDestaqueProdutos) return undefined;
    // The category colours count only when the business extends them to the highlights. Otherwise
    // the empty object leaves corDaFaixa with the theme colours alone.
    const escolhidas = destaqueCorCategoria ? { fundo: corCategoriaHome, texto: corTextoCategoriaHome } : {};
    return corDaFaixa(escolhidas, CORES_DA_FAIXA);
  });

  protected verTodos(): void {
    void this.navegacao.abrirModal('ListaProdutosDestaquePage');
  }
}
