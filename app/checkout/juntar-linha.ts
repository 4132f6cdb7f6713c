import { pesoValido, valorDaLinha, vendidoPorPeso } from '../catalog/choices/valor-da-linha';
import { iguais } from '../core/data/mesmo-conteudo';
import type { ProdutoPedido } from '../orders/record/produto-pedido';

const MAXIMO = 9999;

/** The lines with a new one, which joins an equal line. Adding the same line again changes nothing. */
export function adicionarLinha(linhas: ProdutoPedido[], nova: ProdutoPedido): ProdutoPedido[] {
  if (encontrarAdicionada(linhas, nova)) return linhas;
  // Only the first line of the product is looked at.
  const primeira = linhas.find(({ produto }) => produto.id === nova.produto.id);
  if (!primeira || !podeJuntar(nova, primeira)) return [...linhas, nova];
  return linhas.map((linha) => (linha === primeira ? juntar(linha, nova) : linha));
}

/** The line that holds what was added: itself, or the one that it joined, which keeps the moment. */
export function encontrarAdicionada(linhas: ProdutoPedido[], { id, produto, ps }: ProdutoPedido) {
  return linhas.find(
    (linha) =>
      linha.id === id ||
      (linha.produto.id === produto.id && linha.ps.some((momento) => ps.some((outro) => mesmoMomento(momento, outro)))),
  );
}

/** Whether two lines order the same thing: notes, options, ingredients and extras, each in the same order. */
export function produtoIgual(nova: ProdutoPedido, existente: ProdutoPedido): boolean {
  const { aceitaOpcoes, aceitaIngredientes, aceitaAdicionais } = nova.produto;
  return (
    (nova.observacoes || null) === (existente.observacoes || null) &&
    (!aceitaOpcoes || iguais(nova.opcoes, existente.opcoes)) &&
    (!aceitaIngredientes || iguais(nova.produto.ingredientes, existente.produto.ingredientes)) &&
    (!aceitaAdicionais || iguais(nova.produto.adicionais, existente.produto.adicionais))
  );
}

/** A weight that is a reward stays by itself: what joins it would be free too. */
function podeJuntar(nova: ProdutoPedido, existente: ProdutoPedido): boolean {
  const mesmaCobranca = Boolean(nova.qntResgatado) === Boolean(existente.qntResgatado);
  return (!vendidoPorPeso(nova.produto) || mesmaCobranca) && produtoIgual(nova, existente);
}

function juntar(existente: ProdutoPedido, nova: ProdutoPedido): ProdutoPedido {
  const resgatados = (existente.qntResgatado ?? 0) + (nova.qntResgatado ?? 0);
  const junta = {
    ...existente,
    produto: nova.produto,
    ps: [...existente.ps, ...nova.ps],
    ...(resgatados && { qntResgatado: resgatados }),
  };
  if (vendidoPorPeso(nova.produto)) {
    const porPeso = { ...junta, peso: pesoValido((existente.peso ?? 0) + (nova.peso ?? 0)) };
    return { ...porPeso, valor: valorDaLinha(porPeso) };
  }
  const porUnidade = { ...junta, qnt: Math.min((existente.qnt ?? 0) + (nova.qnt ?? 0), MAXIMO) };
  return { ...porUnidade, valor: valorDaLinha(porUnidade) };
}

function mesmoMomento(a: ProdutoPedido['ps'][number], b: ProdutoPedido['ps'][number]): boolean {
  return a.valueOf() === b.valueOf();
}
