/*
 * Turns one ordered line into the texts and lists that its template shows. The rules sit in the
 * helpers of detalhes-da-linha, which get the line passed in, and amounts become text through
 * dinheiro(). A new line from the parent recomputes whatever is read.
 */
import { Component, computed, input } from '@angular/core';
import { dinheiro } from '../../../../core/dinheiro';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import {
  adicionaisDaLinha,
  escolhasDoGrupo,
  ingredientesReduzidos,
  pessoas,
  getPreco,
  quantidade,
  resgatados,
} from '../../../detalhes-da-linha';

/** One line of the order, as the kitchen reads it. */
@Component({
  selector: 'linha-do-pedido',
  templateUrl: './linha-do-pedido.html',
  styleUrl: './linha-do-pedido.scss',
})
export class LinhaDoPedido {
  readonly linha = input.required<ProdutoPedido>();

  protected readonly preco = computed(() => dinheiro(getPreco(this.linha())));
  protected readonly quantidade = computed(() => quantidade(this.linha()));
  protected readonly valor = computed(() => dinheiro(this.linha().valor));
  protected readonly resgatados = computed(() => resgatados(this.linha()));
  protected readonly ingredientes = computed(() => ingredientesReduzidos(this.linha()));
  protected readonly adicionais = computed(() => adicionaisDaLinha(this.linha()));
  /**
   * A line without opcoes gives an empty list. escolhasDoGrupo needs the line as well as the
   * group.
   */
  protected readonly grupos = computed(() =>
    (this.linha().opcoes ?? []).map((opcao) => ({ nome: opcao.nome, escolhas: escolhasDoGrupo(opcao, this.linha()) })),
  );
  protected readonly pessoas = computed(() => pessoas(this.linha().qntPessoas));
}
