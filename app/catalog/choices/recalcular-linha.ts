import { decimal, numero } from '../../core/dinheiro';
import type { ItemEscolhido, OpcaoPedido, ProdutoPedido } from '../../orders/record/produto-pedido';
import { copiarParaProduto, type Ingrediente, type ItemIngrediente } from '../ingrediente';
import { precoDosSabores, type RegraDosSabores } from '../preco-dos-sabores';
import type { OpcaoProduto, Produto } from '../produto';
import { ligado } from './grupos-oferecidos';
import { precoDoAdicional, precoDoItem } from './preco-das-escolhas';
import { pesoValido, valorRecalculado, vendidoPorPeso } from './valor-da-linha';

/** The ingredients as the menu has them now, by id. One that was deleted is missing. */
export type IngredientesAtuais = ReadonlyMap<string, Ingrediente>;

/** The line at the prices of the menu. A choice that is no longer sold adds nothing and keeps its old price. */
export function recalcularLinha(
  linha: ProdutoPedido,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  regraDosSabores: RegraDosSabores,
): ProdutoPedido {
  const opcoes = (linha.opcoes ?? []).map((opcao) => comPrecosAtuais(opcao, produto));
  const adicionais = linha.produto.adicionais?.map((adicional) => comPrecoAtual(adicional, ingredientes));
  const sabores = opcoes.filter(({ sabor }) => sabor && produto.qntSabores).map(({ opcao }) => opcao);
  const acrescimos = [
    precoDosSabores(sabores, regraDosSabores),
    ...opcoes.filter(({ opcao }) => !sabores.includes(opcao)).map(({ preco }) => preco),
    ...(adicionais ?? []).map(({ preco }) => preco),
  ];
  const preco = decimal(acrescimos.reduce((soma, acrescimo) => soma + acrescimo, numero(produto.preco)));
  const recalculada = {
    ...linha,
    opcoes: opcoes.map(({ opcao }) => opcao),
    produto: {
      ...linha.produto,
      preco,
      ...(adicionais && { adicionais: adicionais.map(({ adicional }) => adicional) }),
    },
    ...(vendidoPorPeso(linha.produto) && { peso: pesoValido(linha.peso) }),
  };
  return { ...recalculada, valor: valorRecalculado(recalculada) };
}

/** The answer with the prices of today, what it costs, and whether it is a flavour. */
function comPrecosAtuais(opcao: OpcaoPedido, { opcoes = [] }: Produto) {
  const grupo: OpcaoProduto | undefined = opcoes.find(({ id }) => id === opcao.id);
  let preco = 0;
  const atualizar = (item: ItemEscolhido): ItemEscolhido => {
    const atual = grupo?.itens?.filter(ligado).find(({ id }) => id === item.id);
    if (!atual) return item;
    const atualizado = { ...item, preco: atual.preco };
    preco += precoDoItem(atualizado);
    return atualizado;
  };
  const atualizada = {
    ...opcao,
    ...(opcao.item && { item: atualizar(opcao.item) }),
    ...(opcao.itens && { itens: opcao.itens.map(atualizar) }),
  };
  return { opcao: atualizada, preco, sabor: Boolean(opcao.sabor && grupo?.sabor) };
}

function comPrecoAtual(adicional: ItemIngrediente, ingredientes: IngredientesAtuais) {
  const atual = ingredientes.get(adicional.ingrediente.id);
  if (!atual || !ligado(atual)) return { adicional, preco: 0 };
  const atualizado = { ...adicional, ingrediente: copiarParaProduto(atual) };
  return { adicional: atualizado, preco: precoDoAdicional(atualizado) };
}
