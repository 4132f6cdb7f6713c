import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { regraDosSabores } from '../preco-dos-sabores';
import type { FidelidadeProduto, Produto } from '../produto';
import { ligado } from './grupos-oferecidos';
import type { IngredientesAtuais } from './recalcular-linha';
import { podeSerPedido } from './pode-ser-pedido';
import { refazerEscolhas, repetirEscolhas } from './refazer-escolhas';
import { vendidoPorPeso } from './valor-da-linha';

/** Whether the line can be ordered at all. */
export function linhaDisponivel(produto: Produto | undefined, linha: ProdutoPedido): boolean {
  return produto?.on === true && linha.produto.on === true && podeSerPedido(produto);
}

/**
 * Whether something that was chosen can no longer be had, or it is measured otherwise or counts otherwise for loyalty.
 * Prices do not matter.
 */
export function linhaMudou(produto: Produto, linha: ProdutoPedido, ingredientes: IngredientesAtuais): boolean {
  const grupos = new Set((produto.opcoes ?? []).filter(ligado).map(({ id }) => id));
  return (
    (linha.opcoes ?? []).some(({ id }) => !grupos.has(id)) ||
    !mesmaFidelidade(produto.fidelidade, linha.produto.fidelidade) ||
    vendidoPorPeso(produto) !== Boolean(linha.peso) ||
    !repetirEscolhas(linha, produto, ingredientes, regraDosSabores(produto, undefined))
  );
}

/** Whether the menu asks for something more, or less, than was chosen. The customer has to answer that himself. */
export function linhaIncompleta(produto: Produto, linha: ProdutoPedido, ingredientes: IngredientesAtuais): boolean {
  return !refazerEscolhas(linha, produto, ingredientes, regraDosSabores(produto, undefined));
}

/** One that was never set is the same as one that is off. */
function mesmaFidelidade(a?: FidelidadeProduto | null, b?: FidelidadeProduto | null): boolean {
  return Boolean(a?.acumular) === Boolean(b?.acumular) && Boolean(a?.trocar) === Boolean(b?.trocar);
}
