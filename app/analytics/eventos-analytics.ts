/*
 * Translates orders and cart lines into the plain objects that analytics events carry. Amounts
 * pass through decimal and quantities through numero, since records may hold them as text or not
 * at all. The functions only read their arguments and return new objects.
 */
import { decimal, numero } from '../core/dinheiro';
import type { Pedido } from '../orders/record/pedido';
import type { ItemEscolhido, OpcaoPedido, ProdutoPedido } from '../orders/record/produto-pedido';

export const EventoAnalytics = {
  abriuApp: 'Abriu-App',
  fezPedido: 'Finalizou-Pedido',
  addCarrinho: 'Adicionou-Carrinho',
  cancelouPedido: 'Cancelou-Pedido',
  cadastro: 'Cadastro-Cliente',
  listarClientes: 'Gestor-Listar-Clientes',
  listarProdutos: 'Gestor-Listar-Produtos',
  listarReceitas: 'Gestor-Listar-Receitas',
  listarClientesPedido: 'Gestor-Listar-Clientes-Pedido',
  listarPedidosFaturamento: 'Gestor-Listar-Pedidos-Faturamento',
} as const;

/** What the business wants to know of a line added to the cart. */
export function linhaAdicionada({ produto, qnt, valor, opcoes }: ProdutoPedido) {
  // Only these fields leave the record; peso, for one, is not passed on.
  return {
    nome: produto.nome,
    preco: decimal(produto.preco),
    qnt: numero(qnt),
    total: decimal(valor),
    opcoes: opcoes.map(opcaoEscolhida),
  };
}

function opcaoEscolhida({ nome, obrigatorio, sabor, item, itens }: OpcaoPedido) {
  // item and itens are both optional, and a key is added only for the one present. A missing flag
  // reads as 'Não'.
  return {
    nome,
    obrigatorio: obrigatorio ? 'Sim' : 'Não',
    sabor: sabor ? 'Sim' : 'Não',
    ...(item && { item: itemEscolhido(item) }),
    ...(itens && { itens: itens.map(itemEscolhido) }),
  };
}

function itemEscolhido({ nome, preco, qnt, detalhes }: ItemEscolhido) {
  // Missing detalhes become an empty string, so the key always has a value.
  return { nome, preco: decimal(preco), qnt: numero(qnt), detalhes: detalhes || '' };
}

/** The same line in the words of the standard shop events. */
export function itemDeCompra({ produto, qnt }: ProdutoPedido) {
  // price is the product's own price; the choices are not added to it.
  return { item_name: produto.nome, price: decimal(produto.preco), quantity: numero(qnt) };
}

export function pedidoFeito({ valor_total, data_insercao, cliente }: Pedido, agora: Date) {
  // An order that has no data_insercao yet takes agora, which the caller supplies, so the result
  // doesn't depend on a clock in here.
  return {
    valor: decimal(valor_total),
    dataPedido: data_insercao?.toDate() ?? agora,
    cliente: cliente ? cliente.nome : 'Não identificado',
  };
}
