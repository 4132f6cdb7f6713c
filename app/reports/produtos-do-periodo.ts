/*
 * Keeps running sums of products, and of items by the product and option they were chosen with.
 * Days are added one after another by somar, which leaves the adding to incluir; resposta then
 * sorts the sums into the answer. Nothing resets the two maps, so a new report needs a new object.
 */
import type { ItemVendido, ProdutosVendidos, ProdutoVendido } from './produtos-vendidos';
import { acrescentar, type Balanco, type BalancoDoProduto } from './balanco-do-produto';

type Nomes = Pick<ProdutoVendido, 'nome' | 'valorUnitario'>;
type DoItem = ProdutoVendido & { nomeOpcao: string };

/** Adds up days, the oldest first: names and prices are those of the newest. */
export class ProdutosDoPeriodo {
  private readonly produtos = new Map<string, ProdutoVendido>();
  private readonly itens = new Map<string, { nome: string; produtos: Map<string, DoItem> }>();

  /** Says of a moment whether what was sold then counts; without it, everything does. */
  constructor(private readonly conta?: (momento: Date) => boolean) {}

  somar(dia: Record<string, BalancoDoProduto>): this {
    for (const [produtoId, produto] of Object.entries(dia)) {
      const { nome, valorUnitario, opcoes } = produto;
      this.incluir(this.produtos, produtoId, { nome, valorUnitario }, produto);
      for (const [opcaoId, { nome: nomeOpcao, itens }] of Object.entries(opcoes)) {
        for (const [itemId, item] of Object.entries(itens)) {
          const produtos = this.itens.get(itemId)?.produtos ?? new Map<string, DoItem>();
          const nomes = { nome, valorUnitario: item.valorUnitario, nomeOpcao };
          this.incluir(produtos, `${produtoId}/${opcaoId}`, nomes, item);
          // The map is stored only once something in it counted, so an item with no counting sales
          // stays out of the answer.
          if (produtos.size) this.itens.set(itemId, { nome: item.nome, produtos });
        }
      }
    }
    return this;
  }

  resposta(): ProdutosVendidos {
    const itens = Array.from(this.itens, ([id, { nome, produtos }]): ItemVendido => {
      const quantidade = [...produtos.values()].reduce((soma, produto) => soma + produto.quantidade, 0);
      return { id, nome, produtos: [...produtos.values()], quantidade };
    });
    return {
      produtos: [...this.produtos.values()].sort(compararVendas),
      itens: itens.sort((a, b) => b.quantidade - a.quantidade),
    };
  }

  private incluir<T extends Nomes>(
    somas: Map<string, T & ProdutoVendido>,
    id: string,
    nomes: T,
    balanco: Balanco,
  ): void {
    const { conta } = this;
    // With a condition, single sales are added, and those without a time are left out. Without
    // one, the whole balance is added as if it were one sale.
    const vendas = conta ? balanco.intervalos.filter(({ dataHora }) => dataHora && conta(dataHora)) : [balanco];
    if (!vendas.length) return;
    // The order matters: zeros for a first sale, then the sums so far, then the newest names over
    // the older ones.
    const soma = { quantidade: 0, peso: 0, total: 0, ...somas.get(id), ...nomes, id };
    for (const venda of vendas) acrescentar(soma, venda);
    somas.set(id, soma);
  }
}

function compararVendas(a: ProdutoVendido, b: ProdutoVendido): number {
  // 1.75 kg goes before 10 units, as 0 - 1.75 is negative. Units decide only when neither has a
  // weight.
  return b.peso - a.peso || (a.peso ? 0 : b.quantidade - a.quantidade);
}
