import { decimal, numero } from '../../core/dinheiro';
import type { ItemEscolhido, OpcaoPedido, ProdutoEscolhido, ProdutoPedido } from '../../orders/record/produto-pedido';
import { copiarParaProduto, type Ingrediente, type ItemIngrediente } from '../ingrediente';
import { precoDosSabores, type RegraDosSabores } from '../preco-dos-sabores';
import { gruposDe, type OpcaoProduto, type Produto } from '../produto';
import { copiarItem } from './escolher-item';
import { gruposOferecidos, ligado } from './grupos-oferecidos';
import { precoDoAdicional, precoDoItem } from './preco-das-escolhas';
import { pesoValido, valorDaLinha, vendidoPorPeso } from './valor-da-linha';

/** The ingredients as the menu has them now, by id. One that was deleted is missing. */
export type IngredientesAtuais = ReadonlyMap<string, Ingrediente>;

/**
 * The line as the menu has it now: with its names, its pictures and its prices. A choice that is no longer sold adds
 * nothing and stays as it was.
 */
export function recalcularLinha(
  linha: ProdutoPedido,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  regraDosSabores: RegraDosSabores,
): ProdutoPedido {
  const opcoes = (linha.opcoes ?? []).map((opcao) => opcaoAtual(opcao, produto));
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
      ...produtoAtual(linha.produto, produto),
      preco,
      ...(adicionais && { adicionais: adicionais.map(({ adicional }) => adicional) }),
    },
    ...(vendidoPorPeso(linha.produto) && { peso: pesoValido(linha.peso) }),
  };
  return { ...recalculada, valor: valorDaLinha(recalculada) };
}

/** What the menu says of the product, with what was chosen of it. */
function produtoAtual({ ingredientes }: ProdutoEscolhido, { preco, ...atual }: Produto) {
  const daReceita = new Map(atual.ingredientes?.map(({ ingrediente }) => [ingrediente.id, ingrediente]));
  return {
    ...atual,
    precoInicial: numero(preco),
    ...(atual.aceitaOpcoes && { opcoes: gruposOferecidos(atual) }),
    ...(ingredientes && {
      ingredientes: ingredientes.map((entrada) => ({
        ...entrada,
        ingrediente: daReceita.get(entrada.ingrediente.id) ?? entrada.ingrediente,
      })),
    }),
  };
}

/** The answer as the menu has it now, what it costs, and whether it is a flavour. */
function opcaoAtual(opcao: OpcaoPedido, produto: Produto) {
  const opcoes = gruposDe(produto);
  const grupo: OpcaoProduto | undefined = opcoes.find(({ id }) => id === opcao.id);
  let preco = 0;
  const atualizar = (item: ItemEscolhido): ItemEscolhido => {
    const atual = grupo?.itens?.filter(ligado).find(({ id }) => id === item.id);
    if (!atual) return item;
    const atualizado = { ...item, ...copiarItem(atual) };
    preco += precoDoItem(atualizado);
    return atualizado;
  };
  const atualizada = {
    ...opcao,
    // Flavours are numbered: "Sabor 1".
    ...(grupo && !opcao.sabor && { nome: grupo.nome }),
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
