import { agrupar } from '../../core/agrupar';
import { centavos, decimal, numero } from '../../core/dinheiro';
import { dentroDaJanela, type Janela } from '../../core/time/janela';
import type { Balanco, BalancoProdutos, Vendido } from '../balanco-produtos';

export interface ProdutoVendido {
  id: string;
  nome: string;
  valorUnitario: number;
  quantidade: number;
  /** In kg, of what is sold by weight. */
  peso: number;
  total: number;
}

/** An item that was chosen with products: how often, and with which. */
export interface ItemVendido {
  id: string;
  nome: string;
  produtos: (ProdutoVendido & { nomeOpcao: string })[];
  quantidade: number;
}

/** Of which product, or of which item of which option of it. */
interface Venda {
  produtoId: string;
  balanco: Balanco;
  itemId?: string;
  opcaoId?: string;
  nomeDoProduto?: string;
  nomeOpcao?: string;
}

/** Adds up days, the newest first: names and prices are those of the newest. With a window only its sales count. */
export function produtosVendidos(dias: BalancoProdutos[], janela?: Janela): ProdutoVendido[] {
  const produtos = dias.flatMap((dia) => Object.entries(dia.produtos ?? {}));
  const vendas = produtos.map(([produtoId, balanco]): Venda => ({ produtoId, balanco }));
  return [...agrupar(vendas, ({ produtoId }) => produtoId)].flatMap(([id, doProduto]) => somar(id, doProduto, janela));
}

/** The same for what was chosen with them. */
export function itensVendidos(dias: BalancoProdutos[], janela?: Janela): ItemVendido[] {
  const vendas = dias.flatMap((dia) => Object.entries(dia.produtos ?? {})).flatMap(vendasDosItens);
  return [...agrupar(vendas, ({ itemId }) => itemId!)].flatMap(([id, doItem]) => {
    const porProduto = [...agrupar(doItem, ({ produtoId, opcaoId }) => `${produtoId}/${opcaoId}`)];
    const produtos = porProduto.flatMap(([chave, vendidos]) => {
      const { nomeDoProduto, nomeOpcao } = vendidos[0]!;
      return somar(chave, vendidos, janela).map((soma) => ({ ...soma, nome: nomeDoProduto!, nomeOpcao: nomeOpcao! }));
    });
    const quantidade = produtos.reduce((soma, produto) => soma + produto.quantidade, 0);
    return produtos.length ? [{ id, nome: doItem[0]!.balanco.nome, produtos, quantidade }] : [];
  });
}

/** The best sold first: what is sold by weight by its weight, and then the others by their units. */
export function compararVendas(a: ProdutoVendido, b: ProdutoVendido): number {
  return b.peso - a.peso || (a.peso ? 0 : b.quantidade - a.quantidade);
}

function vendasDosItens([produtoId, produto]: [string, NonNullable<BalancoProdutos['produtos']>[string]]): Venda[] {
  return Object.entries(produto.opcoes ?? {}).flatMap(([opcaoId, { nome: nomeOpcao, itens }]) =>
    Object.entries(itens ?? {}).map(([itemId, balanco]) => {
      return { produtoId, balanco, itemId, opcaoId, nomeDoProduto: produto.nome, nomeOpcao };
    }),
  );
}

/** Nothing when none of the sales lies inside the window. */
function somar(id: string, vendas: Venda[], janela: Janela | undefined): ProdutoVendido[] {
  const [{ balanco }] = vendas as [Venda];
  const vendidos: Vendido[] = vendas.flatMap((venda) => (janela ? naJanela(venda.balanco, janela) : venda.balanco));
  if (!vendidos.length) return [];
  const total = (valores: (vendido: Vendido) => number) => vendidos.reduce((soma, v) => soma + valores(v), 0);
  return [
    {
      id,
      nome: balanco.nome,
      valorUnitario: decimal(balanco.valorUnitario),
      quantidade: total(({ quantidade }) => numero(quantidade)),
      peso: decimal(total(({ peso }) => numero(peso))),
      total: total((vendido) => centavos(vendido.total)) / 100,
    },
  ];
}

function naJanela({ intervalos = [] }: Balanco, janela: Janela): Vendido[] {
  return intervalos.filter(({ dataHora }) => dentroDaJanela(dataHora.toDate(), janela));
}
