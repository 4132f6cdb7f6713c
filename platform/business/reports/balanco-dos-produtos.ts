import { centavos, decimal, numero } from '../../../app/core/dinheiro';
import type { Pedido } from '../../../app/orders/record/pedido';
import { StatusProduto, type ItemEscolhido, type OpcaoPedido } from '../../../app/orders/record/produto-pedido';
import type { Stored } from '../frame/plain-values';

/** Units, or kilograms of what is sold by weight, and reais. */
export interface Vendido {
  quantidade: number;
  peso: number;
  total: number;
}

export interface Balanco extends Vendido {
  nome: string;
  valorUnitario: number;
  /** The single sales, for reports on a part of the day. */
  intervalos: (Vendido & { dataHora: Date | null })[];
}

/** With what was chosen for it, by option id, and in them by item id. */
export interface BalancoDoProduto extends Balanco {
  opcoes: Record<string, { nome: string; itens: Record<string, Balanco> }>;
}

/** What the orders of a day hold of each product and of what was chosen with it. */
export function balancoDosProdutos(
  pedidos: Pick<Stored<Pedido>, 'data_insercao' | 'produtos'>[],
): Record<string, BalancoDoProduto> {
  const produtos: Record<string, BalancoDoProduto> = {};
  for (const { data_insercao: dataHora = null, produtos: linhas } of pedidos) {
    for (const { produto, qnt, peso, valor, opcoes, statusProduto } of linhas ?? []) {
      if (!produto?.id || statusProduto === StatusProduto.cancelado) continue;
      const soma = (produtos[produto.id] ??= { ...nova(produto.nome, produto.preco), opcoes: {} });
      incluir(soma, { dataHora, quantidade: numero(qnt), peso: numero(peso), total: numero(valor) });
      for (const opcao of opcoes ?? []) {
        const { itens } = (soma.opcoes[opcao.id] ??= { nome: opcao.nome, itens: {} });
        for (const item of escolhidos(opcao)) {
          const quantidade = (item.qnt || 1) * (qnt || 1);
          const total = (centavos(item.preco) * quantidade) / 100;
          incluir((itens[item.id] ??= nova(item.nome, item.preco)), { dataHora, quantidade, peso: 0, total });
        }
      }
    }
  }
  return produtos;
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

function paraCada<T, U>(mapa: Record<string, T>, mudar: (valor: T) => U): Record<string, U> {
  return Object.fromEntries(Object.entries(mapa).map(([id, valor]) => [id, mudar(valor)]));
}

function nova(nome: string, preco: string | number): Balanco {
  return { nome, valorUnitario: decimal(preco), quantidade: 0, peso: 0, total: 0, intervalos: [] };
}

function incluir(soma: Balanco, venda: Balanco['intervalos'][number]): void {
  acrescentar(soma, venda);
  soma.intervalos.push(venda);
}

export function acrescentar(soma: Vendido, { quantidade, peso, total }: Vendido): void {
  soma.quantidade += quantidade;
  soma.peso = decimal(soma.peso + peso, 3);
  soma.total = (centavos(soma.total) + centavos(total)) / 100;
}

function escolhidos({ item, itens }: OpcaoPedido): ItemEscolhido[] {
  return itens?.length ? itens : item ? [item] : [];
}
