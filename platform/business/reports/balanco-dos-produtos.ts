import { centavos, decimal, numero } from '../../../app/core/dinheiro';
import type { Pedido } from '../../../app/orders/pedido';
import { StatusProduto, type ItemEscolhido, type OpcaoPedido } from '../../../app/orders/produto-pedido';
import type { Stored } from '../frame/plain-values';

interface Soma {
  nome: string;
  valorUnitario: number;
  quantidade: number;
  peso: number;
  total: number;
  intervalos: { dataHora: Date | null; quantidade: number; peso: number; total: number }[];
}
type SomaDoProduto = Soma & { opcoes: Record<string, { nome: string; itens: Record<string, Soma> }> };

/** What the orders of a day hold of each product and of what was chosen with it. */
export function balancoDosProdutos(
  pedidos: Pick<Stored<Pedido>, 'data_insercao' | 'produtos'>[],
): Record<string, SomaDoProduto> {
  const produtos: Record<string, SomaDoProduto> = {};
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

function nova(nome: string, preco: string | number): Soma {
  return { nome, valorUnitario: decimal(preco), quantidade: 0, peso: 0, total: 0, intervalos: [] };
}

function incluir(soma: Soma, venda: Soma['intervalos'][number]): void {
  soma.quantidade += venda.quantidade;
  soma.peso = decimal(soma.peso + venda.peso, 3);
  soma.total = (centavos(soma.total) + centavos(venda.total)) / 100;
  soma.intervalos.push(venda);
}

function escolhidos({ item, itens }: OpcaoPedido): ItemEscolhido[] {
  return itens?.length ? itens : item ? [item] : [];
}
