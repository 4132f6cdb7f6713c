import { afterNextRender, Component, computed, input, model, viewChild, type ElementRef } from '@angular/core';
import type { Escolhas, ProdutoAVenda } from '../../../catalog/choices/escolhas';
import { GrupoDeOpcoes } from '../../../catalog/choices/grupo-de-opcoes/grupo-de-opcoes';
import { gruposAResponder, responderGrupo } from '../../../catalog/choices/grupos-a-responder';
import { LIMITE_DE_ADICIONAIS } from '../../../catalog/choices/ingredientes';
import { IngredientesDoProduto } from '../../../catalog/choices/ingredientes-do-produto/ingredientes-do-produto';
import { precoUnitario } from '../../../catalog/choices/preco-das-escolhas';
import { SaboresDoProduto } from '../../../catalog/choices/sabores-do-produto/sabores-do-produto';
import { precoMinimo } from '../../../catalog/preco-minimo';
import { dinheiro } from '../../../core/dinheiro';
import { FotoAmpliavel } from '../../../core/look/foto-ampliavel';
import type { OpcaoPedido } from '../../record/produto-pedido';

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

  protected readonly limite = LIMITE_DE_ADICIONAIS;
  private readonly nome = viewChild.required<ElementRef<HTMLElement>>('nome');

  protected readonly preco = computed(() => {
    const [preco, qnt] = [precoUnitario(this.escolhas()), this.qnt() ?? 1];
    // A pizza costs what its flavours do, and none is chosen yet.
    if (!preco) return precoMinimo(this.produto());
    return dinheiro(preco) + (qnt > 1 ? ` x ${qnt} = ${dinheiro(preco * qnt)}` : '');
  });
  protected readonly grupos = computed(() => gruposAResponder(this.escolhas()));

  constructor() {
    // What was in focus has given its place to this. By keyboard, the choices come next.
    afterNextRender(() => setTimeout(() => this.nome().nativeElement.focus()));
  }

  protected responder(nova: OpcaoPedido): void {
    this.escolhas.update((atuais) => responderGrupo(atuais, nova));
  }
}
