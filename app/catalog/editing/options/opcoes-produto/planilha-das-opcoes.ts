/*
 * Turns option groups into a workbook of two sheets, one row per group and one row per item. Each
 * sheet has a list of columns that says how a cell is read from its row. The items are first
 * paired with their group, because an item row also shows the id and name of the group.
 */
import type { Folhas } from '../../../../core/export/planilha';
import { tabela, type Coluna } from '../../../../core/export/tabela';
import type { ItemOpcao, OpcaoProduto } from '../../../produto';

/**
 * A minimum of 0 leaves the cell empty, and flags that are absent come out as `false`.
 */
const OPCOES: Coluna<OpcaoProduto>[] = [
  { titulo: 'ID', valor: ({ id }) => id },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Quantidade Máxima', valor: ({ qnt }) => qnt },
  { titulo: 'Quantidade Mínima', valor: ({ qntMin }) => qntMin || null },
  { titulo: 'Obrigatório', valor: ({ obrigatorio }) => Boolean(obrigatorio) },
  { titulo: 'Ativado', valor: ({ on }) => Boolean(on) },
  { titulo: 'Sabor', valor: ({ sabor }) => sabor, opcional: true },
  { titulo: 'Permite Repetir Item', valor: ({ permiteRepetirItem }) => permiteRepetirItem, opcional: true },
  { titulo: 'Ordem', valor: ({ ordem }) => ordem, opcional: true },
];

const ITENS: Coluna<{ opcao: OpcaoProduto; item: ItemOpcao }>[] = [
  { titulo: 'ID', valor: ({ item }) => item.id },
  { titulo: 'ID Opção', valor: ({ opcao }) => opcao.id },
  { titulo: 'Nome', valor: ({ item }) => item.nome },
  { titulo: 'Nome Opção', valor: ({ opcao }) => opcao.nome },
  { titulo: 'Ativado', valor: ({ item }) => Boolean(item.on) },
  { titulo: 'Global', valor: ({ item }) => Boolean(item.cadastrar) },
  { titulo: 'Preço', valor: ({ item }) => item.preco },
  { titulo: 'Preço para consumir', valor: ({ item }) => item.precoConsumo, opcional: true },
  { titulo: 'Detalhes', valor: ({ item }) => item.detalhes || null, opcional: true },
];

/** The option groups, and the items of each. */
export function planilhaDasOpcoes(opcoes: OpcaoProduto[]): Folhas {
  // A group without items adds no row here: groups with 3 and 0 items give 3 rows, though both
  // stand in the first sheet.
  const itens = opcoes.flatMap((opcao) => (opcao.itens ?? []).map((item) => ({ opcao, item })));
  return { 'Opções no Produto': tabela(opcoes, OPCOES), 'Itens das Opções': tabela(itens, ITENS) };
}
