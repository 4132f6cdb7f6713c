/*
 * Adds up order lines into one record per product, with nested records per option and chosen item.
 * A product's total is taken from the line's own value, whereas the totals of the items are worked
 * out from their prices, the flavour rule and the units paid for. Each sale is also kept singly in
 * `intervalos`, which `semIntervalos` empties again for readers who need the sums alone.
 */
import { precoDoItem } from '../../../app/catalog/choices/preco-das-escolhas';
import { partesDosSabores, regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, decimal, numero } from '../../../app/core/dinheiro';
import type { Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto, type ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { acrescentar, paraCada, type Balanco, type BalancoDoProduto } from '../../../app/reports/balanco-do-produto';
import { itensPorUnidade } from '../../../app/stock/limites-de-estoque';
import type { Stored } from '../frame/plain-values';

/** What the orders of a day hold of each product and of what was chosen with it. */
export function balancoDosProdutos(
  pedidos: Pick<Stored<Pedido>, 'data_insercao' | 'produtos'>[],
  config: Local['config'],
): Record<string, BalancoDoProduto> {
  const produtos = porId<BalancoDoProduto>();
  for (const { data_insercao: dataHora = null, produtos: linhas } of pedidos) {
    for (const linha of linhas ?? []) {
      const { produto, qnt, peso, valor, statusProduto } = linha;
      if (!produto?.id || statusProduto === StatusProduto.cancelado) continue;
      const unitario = numero(produto.precoInicial) > 0 ? produto.precoInicial! : produto.preco;
      // The first line of a product fixes its name and unit price. Later lines only add to the
      // sums, even if the price has changed since.
      const soma = (produtos[produto.id] ??= { ...nova(produto.nome, unitario), opcoes: porId() });
      incluir(soma, { dataHora, quantidade: numero(qnt), peso: numero(peso), total: numero(valor) });
      for (const { opcao, item, ...escolhido } of escolhidos(linha, config)) {
        const { itens } = (soma.opcoes[opcao.id] ??= { nome: opcao.sabor ? 'Sabor' : opcao.nome, itens: porId() });
        incluir((itens[item.id] ??= nova(item.nome, item.preco)), { dataHora, peso: 0, ...escolhido });
      }
    }
  }
  return produtos;
}

/** Flavours share a pizza and its price. What was taken as a reward has brought nothing. */
function escolhidos(linha: Stored<ProdutoPedido>, config: Local['config']) {
  const { produto, qnt, qntResgatado } = linha;
  const unidades = qnt || 1;
  // More units redeemed than ordered give zero, not negative money.
  const pagas = Math.max(unidades - (qntResgatado ?? 0), 0);
  // In a product without `qntSabores` this stays empty, and flavours are priced like other items.
  const sabores = (linha.opcoes ?? []).filter(({ sabor }) => sabor && produto.qntSabores);
  const partes = partesDosSabores(sabores, regraDosSabores(produto, config));
  return itensPorUnidade(linha).map(({ opcao, item, qnt: porUnidade }) => {
    // `partes` runs parallel to `sabores`, and `indexOf` compares by identity, so the options must
    // be the very objects of the line. What is no flavour gives -1, finds no share and takes the
    // item's own price.
    const valor = partes[sabores.indexOf(opcao)] ?? centavos(precoDoItem(item));
    // Shares are in cents: 3300 for half a pizza, two of three paid, gives 66 in money, while the
    // quantity is 0.5 × 3 = 1.5.
    return { opcao, item, quantidade: porUnidade * unidades, total: (valor * pagas) / 100 };
  });
}

/** The same without the single sales, which are nearly all of it. */
export function semIntervalos(produtos: Record<string, BalancoDoProduto>): Record<string, BalancoDoProduto> {
  return paraCada(produtos, (produto) => ({
    ...produto,
    intervalos: [],
    opcoes: paraCada(produto.opcoes, ({ nome, itens }) => {
      return { nome, itens: paraCada(itens, (item) => ({ ...item, intervalos: [] })) };
    }),
  }));
}

/** Whoever looks after the menu may call something "constructor", or "__proto__", which every other object has already. */
function porId<Soma>(): Record<string, Soma> {
  return Object.create(null) as Record<string, Soma>;
}

function nova(nome: string, preco: string | number): Balanco {
  return { nome, valorUnitario: decimal(preco), quantidade: 0, peso: 0, total: 0, intervalos: [] };
}

function incluir(soma: Balanco, venda: Balanco['intervalos'][number]): void {
  acrescentar(soma, venda);
  soma.intervalos.push(venda);
}
