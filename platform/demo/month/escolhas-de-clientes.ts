/*
 * Makes up plausible orders from the menu of a shop. The constructor reads the products on sale,
 * leaves out those out of stock, and prepares several answered variants of each, in one menu for
 * taking away and one for the table. escolher then only draws from these menus, so later changes
 * to products or stock don't show in an instance that exists already. All chance comes from the
 * shared Sorteio.
 */
import { comPrecosDeConsumo, vendidosNoCanal } from '../../../app/catalog/canal-de-venda';
import { novasEscolhas, opcoesEscolhidas, produtoEscolhido } from '../../../app/catalog/choices/escolhas';
import { alternarItem, contaItens, mudarQntDoItem } from '../../../app/catalog/choices/escolher-item';
import { comTantosSabores } from '../../../app/catalog/choices/sabores';
import { vendidoPorPeso } from '../../../app/catalog/choices/valor-da-linha';
import { regraDosSabores, type RegraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { ItemOpcao, Produto } from '../../../app/catalog/produto';
import type { ProdutoPronto } from '../../../app/checkout/montar-linha';
import type { Local } from '../../../app/core/business-document/local';
import type { OpcaoPedido } from '../../../app/orders/record/produto-pedido';
import type { Business } from '../../business/business';
import type { Sorteio } from './sorteio';

/**
 * A name that stands twice weighs double: Pizzas and Lanches take two of the six places each,
 * Massas one.
 */
const PRATOS = ['Pizzas', 'Pizzas', 'Massas', 'Lanches', 'Lanches', 'Saladas e sopas'];
/** How often something else comes with them. */
const COM_O_PRATO: [categoria: string, chance: number][] = [
  ['Pizzas', 0.2],
  ['Porções', 0.2],
  ['Bebidas', 0.8],
  ['Sobremesas', 0.25],
];
/** As many ways to have each product are thought of beforehand. */
const VARIANTES = 3;

/**
 * The key is the description of the category, the same text that PRATOS and COM_O_PRATO use.
 */
type Cardapio = Map<string, ProdutoPronto[]>;

/** What people choose from the menu, with an answer to everything that a product asks. */
export class EscolhasDeClientes {
  private readonly paraLevar: Cardapio;
  private readonly naMesa: Cardapio;

  constructor(
    { documents, vinculos }: Business,
    local: string,
    private readonly sorteio: Sorteio,
  ) {
    const { config } = documents.get<Local>(`locais/${local}`)!;
    const emFalta = vinculos.listar(local, 'produtos').filter(({ emEstoque }) => !emEstoque);
    const produtos = documents
      .find<Produto>(`locais/${local}/produtos`, { where: { vendaInterna: false } })
      .filter((produto) => !emFalta.some(({ id }) => id === produto.id));
    const pensar = (vendidos: Produto[]) => {
      // Sorted before grouping, because groupBy keeps the order and escolher favours the front of
      // each list. The variants of a product stand side by side, so the first six entries are two
      // products.
      const emOrdem = vendidos.toSorted((a, b) => a.ordem! - b.ordem!);
      const variantes = emOrdem.flatMap((produto) => this.variantes(produto, regraDosSabores(produto, config)));
      return Map.groupBy(variantes, ({ produto }) => produto.categoria!.descricao);
    };
    this.paraLevar = pensar(vendidosNoCanal(produtos, false));
    // Prices for the table are applied before the variants are made, so that the answered products
    // already carry them.
    this.naMesa = pensar(vendidosNoCanal(produtos, true).map(comPrecosDeConsumo));
  }

  /** The first products of the menu are the favourites. */
  escolher(naMesa: boolean): ProdutoPronto[] {
    // Each category named in the two lists above needs at least one product in both menus, or the
    // lookup below finds no list.
    const cardapio = naMesa ? this.naMesa : this.paraLevar;
    const outras = COM_O_PRATO.filter(([, chance]) => this.sorteio.acontece(chance)).map(([categoria]) => categoria);
    // The dish comes first and the extras follow. Pizzas can appear twice, as dish and as extra.
    // The spread makes a new object, so the quantity is not written into the prepared variant.
    return [this.sorteio.um(PRATOS), ...outras].map((categoria) => ({
      ...this.sorteio.umDosPrimeiros(cardapio.get(categoria)!),
      qnt: this.sorteio.acontece(0.3) ? 2 : 1,
    }));
  }

  private variantes(produto: Produto, regra: RegraDosSabores): ProdutoPronto[] {
    // Each round draws afresh, so two of the three variants may turn out alike.
    return Array.from({ length: VARIANTES }, () => {
      const novas = novasEscolhas(produto, regra);
      const comSabores = produto.qntSabores
        ? comTantosSabores(novas, this.sorteio.inteiro(1, produto.qntSabores))
        : novas;
      // The items to choose from are found in the groups of novas by the option's id; a flavour or
      // option without a group gets an empty list.
      const responder = (opcao: OpcaoPedido) => {
        return this.responder(opcao, novas.grupos.find(({ id }) => id === opcao.id)?.itens ?? []);
      };
      const escolhas = {
        ...comSabores,
        sabores: comSabores.sabores.map(responder),
        opcoes: comSabores.opcoes.map(responder),
      };
      // Only products sold by weight get a peso, drawn in tenths: 6 gives 0.6 and 14 would give
      // 1.4.
      return {
        produto: produtoEscolhido(produto, escolhas),
        opcoes: opcoesEscolhidas(escolhas),
        ...(vendidoPorPeso(produto) && { peso: this.sorteio.inteiro(6, 14) / 10 }),
      };
    });
  }

  private responder(opcao: OpcaoPedido, itens: ItemOpcao[]): OpcaoPedido {
    // A required option gets its minimum, or 1 where that is 0 or not set; an optional one gets no
    // answer or a single one. With no answer, reduce hands back the option as it came.
    const quantos = opcao.obrigatorio ? opcao.qntMin || 1 : this.sorteio.inteiro(0, 1);
    return Array.from({ length: quantos }).reduce<OpcaoPedido>((respondida) => {
      const item = this.sorteio.um(itens);
      return contaItens(respondida) ? mudarQntDoItem(respondida, item, 1) : alternarItem(respondida, item);
    }, opcao);
  }
}
