/*
 * Lets the staff configure one product around a single `escolhas` model shared with the parent.
 * Every change replaces that object with a new one, from which the price and the visible option
 * groups are derived again. Flavours come first: the option groups stay empty until they are
 * chosen, and choosing them happens in a modal whose result is written back into the model.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import type { Escolhas, ProdutoAVenda } from '../../catalog/escolhas/escolhas';
import { GrupoDeOpcoes } from '../../catalog/escolhas/grupo-de-opcoes/grupo-de-opcoes';
import { IngredientesDoProduto } from '../../catalog/escolhas/ingredientes-do-produto/ingredientes-do-produto';
import { precoUnitario } from '../../catalog/escolhas/preco-das-escolhas';
import { comTantosSabores, escolheuSabores, itensDeSabor } from '../../catalog/escolhas/sabores';
import { SaboresDoProduto } from '../../catalog/escolhas/sabores-do-produto/sabores-do-produto';
import { OpcoesProdutoService } from '../../catalog/opcoes-produto.service';
import { dinheiro } from '../../core/dinheiro';
import { FotoAmpliavel } from '../../core/foto-ampliavel';
import type { OpcaoPedido } from '../../core/produto-pedido';
import { NavegacaoService } from '../../shell/navegacao.service';

/** The flavours, options, ingredients and extras of one product, as the staff takes them down. */
@Component({
  selector: 'configurar-produto',
  imports: [FotoAmpliavel, GrupoDeOpcoes, IngredientesDoProduto, SaboresDoProduto],
  templateUrl: './configurar-produto.html',
  styleUrl: './configurar-produto.scss',
})
export class ConfigurarProduto {
  readonly produto = input.required<ProdutoAVenda>();
  readonly escolhas = model.required<Escolhas>();
  /** Units of the line that is being changed. */
  readonly qnt = input<number>();
  /** Somebody has tried to go on, so what is missing stands out. */
  readonly tentativa = input(false);

  private readonly navegacao = inject(NavegacaoService);
  /**
   * Read once at creation, so a later change of the rule would not show here.
   */
  protected readonly regraDosSabores = inject(OpcoesProdutoService).getMsgSabor();

  protected readonly preco = computed(() => {
    // A missing quantity counts as one. At 12,00 each, three units read "R$ 12,00 x 3 = R$ 36,00",
    // while a single unit shows its price alone.
    const [preco, qnt] = [precoUnitario(this.escolhas()), this.qnt() ?? 1];
    return dinheiro(preco) + (qnt > 1 ? ` x ${qnt} = ${dinheiro(preco * qnt)}` : '');
  });
  /** Flavours are chosen first. */
  protected readonly grupos = computed(() => {
    const escolhas = this.escolhas();
    if (!escolheuSabores(escolhas)) return [];
    // Answers and the items on offer are kept in separate lists, joined here by id; an option
    // without a matching group gets no items.
    return escolhas.opcoes.map((opcao) => ({
      opcao,
      itens: escolhas.grupos.find(({ id }) => id === opcao.id)?.itens ?? [],
    }));
  });

  /**
   * Swaps in the answer with the same id and keeps the order of the groups; an unknown id changes
   * nothing.
   */
  protected responder(nova: OpcaoPedido): void {
    this.escolhas.update((atuais) => ({
      ...atuais,
      opcoes: atuais.opcoes.map((opcao) => (opcao.id === nova.id ? nova : opcao)),
    }));
  }

  /** With a number, so many flavours; else as many as before. */
  protected async abrirSabores(quantos?: number): Promise<void> {
    // Has to come before the read below, so that the modal opens with the new number of flavours.
    if (quantos) this.escolhas.update((atuais) => comTantosSabores(atuais, quantos));
    const escolhas = this.escolhas();
    const sabores = await this.navegacao.abrirModal<'EscolherSaborProdutoPage', OpcaoPedido[]>(
      'EscolherSaborProdutoPage',
      { sabores: escolhas.sabores, itens: itensDeSabor(escolhas) },
    );
    // Closing without a result keeps the flavours as they are, though a number set above remains.
    // Updating from the current value, not the copy read before the wait, preserves other choices
    // made meanwhile.
    if (sabores) this.escolhas.update((atuais) => ({ ...atuais, sabores }));
  }
}
