/*
 * Turns the products of the menu into a workbook of up to three sheets. Products are flattened
 * into pairs of product and group, and these into triples with an item, so every row carries what
 * its columns read from the levels above. The column lists say how each cell is read. Fiscal
 * columns and the two lower sheets appear only when there is something to put in them.
 */
import { numero } from '../../../core/dinheiro';
import type { Folhas } from '../../../core/export/planilha';
import { tabela, type Coluna } from '../../../core/export/tabela';
import type { ItemOpcao, OpcaoProduto, Produto } from '../../produto';
import { semMarcas } from '../../sem-marcas';

/**
 * A group is listed once for each product that has it, so its id alone does not identify a row;
 * the product has to come along.
 */
interface OpcaoDaLista {
  produto: Produto;
  opcao: OpcaoProduto;
}

interface ItemDaLista extends OpcaoDaLista {
  item: ItemOpcao;
}

/**
 * Prices pass through `numero` and are marked `dinheiro`, so the cell gets a number rather than
 * the text typed. A weight limit of 0 leaves its cell empty.
 */
const PRODUTOS: Coluna<Produto>[] = [
  { titulo: 'ID', valor: ({ id }) => id },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Detalhes', valor: ({ detalhes }) => semMarcas(detalhes) },
  { titulo: 'Preço', valor: ({ preco }) => numero(preco), tipo: 'dinheiro' },
  { titulo: 'Preço de Custo', valor: ({ precoCusto }) => numero(precoCusto), tipo: 'dinheiro' },
  { titulo: 'Código Interno', valor: ({ codigoInterno }) => codigoInterno },
  { titulo: 'Categoria', valor: ({ categoria }) => categoria?.descricao },
  { titulo: 'Subcategoria', valor: ({ subcategoria }) => subcategoria?.nome },
  { titulo: 'Imagem', valor: ({ imagem }) => imagem },
  { titulo: 'Desativado', valor: ({ desativado }) => desativado },
  { titulo: 'Medida', valor: ({ medida }) => medida },
  { titulo: 'Peso Mínimo', valor: ({ minPeso }) => minPeso || null },
  { titulo: 'Peso Maximo', valor: ({ maxPeso }) => maxPeso || null },
  { titulo: 'Venda Interna', valor: ({ vendaInterna }) => Boolean(vendaInterna) },
  { titulo: 'Quantidade de Sabores', valor: ({ qntSabores }) => qntSabores },
  { titulo: 'Quantidade Mínima de Sabores', valor: ({ qntMinSabores }) => qntMinSabores },
  { titulo: 'Somar Preço dos Sabores', valor: ({ somarPrecoSabores }) => Boolean(somarPrecoSabores) },
];

/**
 * Kept apart from the other product columns because they are added as a block. A product without
 * `notaFiscal` gets undefined in each of them.
 */
const CODIGOS_FISCAIS: Coluna<Produto>[] = [
  { titulo: 'Código NCM', valor: ({ notaFiscal }) => notaFiscal?.codigoNcm },
  { titulo: 'CFOP', valor: ({ notaFiscal }) => notaFiscal?.cfop },
  { titulo: 'ICMS Origem', valor: ({ notaFiscal }) => notaFiscal?.icmsOrigem },
  { titulo: 'ICMS Situação Tributária', valor: ({ notaFiscal }) => notaFiscal?.icmsSituacaoTributaria },
  { titulo: 'ICMS Base Cálculo', valor: ({ notaFiscal }) => notaFiscal?.icmsBaseCalculo },
  { titulo: 'Alíquota', valor: ({ notaFiscal }) => notaFiscal?.aliquota },
  { titulo: 'Modalidade Base Calculo', valor: ({ notaFiscal }) => notaFiscal?.modalidadeBaseCalculo },
  { titulo: 'Código CEST', valor: ({ notaFiscal }) => notaFiscal?.codigoCest },
];

const OPCOES: Coluna<OpcaoDaLista>[] = [
  { titulo: 'ID', valor: ({ opcao }) => opcao.id },
  { titulo: 'Produto ID', valor: ({ produto }) => produto.id },
  { titulo: 'Nome', valor: ({ opcao }) => opcao.nome },
  { titulo: 'Obrigátorio', valor: ({ opcao }) => Boolean(opcao.obrigatorio) },
  { titulo: 'Quantidade Mínima', valor: ({ opcao }) => opcao.qntMin || null },
  { titulo: 'Quantidade Máxima', valor: ({ opcao }) => opcao.qnt || null },
  { titulo: 'Ordem', valor: ({ opcao }) => opcao.ordem || null },
  { titulo: 'Sabor do Produto', valor: ({ opcao }) => Boolean(opcao.sabor) },
  { titulo: 'Permite Repetir Item', valor: ({ opcao }) => Boolean(opcao.permiteRepetirItem) },
  {
    titulo: 'Permite Escolher Mesmo Item Mais de Uma Vez',
    valor: ({ opcao }) => Boolean(opcao.permiteRepetirItem),
  },
  { titulo: 'Nome do Produto', valor: ({ produto }) => produto.nome },
];

/**
 * An item row names its group and its product as well, by id and by name, so it can be read
 * without the other sheets.
 */
const ITENS: Coluna<ItemDaLista>[] = [
  { titulo: 'ID', valor: ({ item }) => item.id },
  { titulo: 'Opção ID', valor: ({ opcao }) => opcao.id },
  { titulo: 'Produto ID', valor: ({ produto }) => produto.id },
  { titulo: 'Nome', valor: ({ item }) => item.nome },
  { titulo: 'Detalhes', valor: ({ item }) => semMarcas(item.detalhes) },
  { titulo: 'Preço', valor: ({ item }) => numero(item.preco), tipo: 'dinheiro' },
  { titulo: 'Ordem', valor: ({ item }) => item.ordem || null },
  { titulo: 'Imagem', valor: ({ item }) => item.imagem },
  { titulo: 'Nome da Opção', valor: ({ opcao }) => opcao.nome },
  { titulo: 'Nome do Produto', valor: ({ produto }) => produto.nome },
];

/** The menu as a workbook: the products, their option groups, and the items of these. */
export function planilhaDoCardapio(produtos: Produto[]): Folhas {
  // Two products with the same group give two rows. A product without `opcoes` gives none but
  // still has its row in the first sheet.
  const opcoes = produtos.flatMap((produto) => (produto.opcoes ?? []).map((opcao) => ({ produto, opcao })));
  // Spreads the pair and adds the item, which keeps product and group on the row. If a group with
  // 3 items is in 2 products, 6 rows come out.
  const itens = opcoes.flatMap((daOpcao) => (daOpcao.opcao.itens ?? []).map((item) => ({ ...daOpcao, item })));
  // One product with `notaFiscal` is enough to give the whole sheet the fiscal columns, since all
  // rows share the same ones.
  const temCodigosFiscais = produtos.some(({ notaFiscal }) => notaFiscal);
  // With no groups, `opcoes.length &&` yields 0, and spreading 0 into an object adds no key, so
  // the sheet is left out. The product sheet is there even for an empty menu.
  return {
    Produtos: tabela(produtos, [...PRODUTOS, ...(temCodigosFiscais ? CODIGOS_FISCAIS : [])]),
    ...(opcoes.length && { 'Opções dos Produtos': tabela(opcoes, OPCOES) }),
    ...(itens.length && { 'Itens das Opções dos Produtos': tabela(itens, ITENS) }),
  };
}
