import { escolhasDaLinha } from '../../../app/catalog/choices/escolhas';
import { refazerEscolhas, refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import { extraDe, type Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import { refazerLinha } from '../../../app/checkout/refazer-linha';
import type { Local } from '../../../app/core/business-document/local';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Stored } from '../frame/plain-values';
import type { LinhaDesejada } from './desejo';
import { EMPRESA, type Catalogo } from './versoes-recentes';

export type Linha = Stored<ProdutoPedido>;

interface QuemEscolhe {
  /** The product with each of the prices at which he is offered it. */
  ofertas: (produto: Produto) => Produto[];
  /** What he may choose. */
  refazer?: typeof refazerEscolhas;
}

/**
 * The line as the menu of today gives it, and as those of the last hour did. None when it can no longer be had: what
 * has run out since cannot be had at an old price either.
 */
export function* versoesDaLinha(
  catalogo: Catalogo,
  linha: LinhaDesejada,
  { ofertas, refazer = refazerEscolhas }: QuemEscolhe,
): Generator<Linha> {
  const doProduto = `produtos/${linha.produto.id}`;
  const extras = (linha.produto.adicionais ?? []).map(({ ingrediente }) => `ingredientes/${ingrediente.id}`);
  let aVenda = false;
  let anterior: unknown[] = [];
  for (const ler of catalogo.momentos([doProduto, ...extras, EMPRESA])) {
    const produto = ler<Produto>(doProduto);
    if (!produto) return;
    const ingredientes = extras
      .flatMap((caminho) => ler<Ingrediente>(caminho) ?? [])
      .filter((extra) => extraDe(produto, extra));
    const regra = regraDosSabores(produto, ler<Local>(EMPRESA)?.config);
    const cardapio = [produto, regra, ...ingredientes];
    // Most of what changes in a business has nothing to do with this line.
    if (cardapio.every((parte, i) => parte === anterior[i])) continue;
    anterior = cardapio;
    const porId = new Map(ingredientes.map((extra) => [extra.id, extra]));
    for (const oferta of ofertas(produto)) {
      // The app's rules look at nothing of a choice but what was read of it.
      const refeita = refazerLinha(linha as unknown as ProdutoPedido, oferta, porId, regra, refazer);
      if (!refeita) continue;
      aVenda = true;
      yield refeita as Linha;
    }
    if (!aVenda) return;
  }
}

/**
 * The line with other choices by the menu by which it was sold, which it has kept: those that have run out since, and their
 * prices. What is added to it costs what it costs today. None when that menu did not allow it.
 */
export function versaoVendida(catalogo: Catalogo, linha: LinhaDesejada, vendida: Linha): Linha | undefined {
  const regra = regraDosSabores(vendida.produto, catalogo.empresa()?.config);
  const { precoBase, ingredientes, adicionais } = escolhasDaLinha(vendida as unknown as ProdutoPedido, regra);
  const receita = ingredientes.map((entrada) => ({ ...entrada, qnt: entrada.default ?? entrada.qnt }));
  const produto = { ...vendida.produto, preco: precoBase, ingredientes: receita, adicionais: [] } as unknown as Produto;
  const extras = (linha.produto.adicionais ?? []).flatMap(({ ingrediente: { id } }) => {
    const atual = catalogo.de<Ingrediente>(`ingredientes/${id}`)[0];
    const vendido = adicionais.find(({ ingrediente }) => ingrediente.id === id)?.ingrediente;
    if (vendido) return { ...atual, ...vendido, on: true, permiteAdicional: true };
    return atual && extraDe(vendida.produto, atual) ? atual : [];
  }) as Ingrediente[];
  const porId = new Map(extras.map((extra) => [extra.id!, extra]));
  return refazerLinha(linha as unknown as ProdutoPedido, produto, porId, regra, refazerNoBalcao) as Linha | undefined;
}
