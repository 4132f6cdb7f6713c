/*
 * Describes the columns in which the table of stock items shows an Insumo. A column takes its cell
 * from the row through valor, and the situation also picks a coloured mark from SITUACOES. Where
 * ordem is given, it is spelled like the field that valor reads, because escolherInsumos looks the
 * field up by such a name.
 */
import type { Coluna, Marca } from '../../core/export/tabela';
import { SituacaoEstoque, type Insumo } from '../insumo';
import { tipoDaQuantidade } from '../quantidade-estoque';

/** Whether there is enough of a stock item. */
const SITUACOES: Record<SituacaoEstoque, { rotulo: string; marca: Marca }> = {
  [SituacaoEstoque.REGULAR]: { rotulo: 'Regular', marca: 'verde' },
  [SituacaoEstoque.ABAIXOMINIMO]: { rotulo: 'Abaixo do mínimo', marca: 'amarela' },
  [SituacaoEstoque.SEMESTOQUE]: { rotulo: 'Sem estoque', marca: 'vermelha' },
  [SituacaoEstoque.NEGATIVO]: { rotulo: 'Negativo', marca: 'vermelha' },
};

export const COLUNAS_DOS_INSUMOS: Coluna<Insumo>[] = [
  {
    titulo: 'Situação',
    // A situation outside the four gives an empty cell here instead of an error that would stop
    // the table.
    valor: ({ situacaoEstoque }) => SITUACOES[situacaoEstoque]?.rotulo,
    marca: ({ situacaoEstoque }) => SITUACOES[situacaoEstoque]?.marca,
  },
  { titulo: 'Código', valor: ({ codigo }) => codigo, ordem: 'codigo' },
  { titulo: 'Nome', valor: ({ nome }) => nome, ordem: 'nome' },
  { titulo: 'Categoria', valor: ({ categoria }) => categoria, ordem: 'categoria' },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: tipoDaQuantidade, ordem: 'quantidade' },
  {
    titulo: 'Quantidade mínima',
    valor: ({ quantidadeMinima }) => quantidadeMinima,
    tipo: tipoDaQuantidade,
    ordem: 'quantidadeMinima',
  },
  { titulo: 'Unidade medida', valor: ({ unidadeMedida }) => unidadeMedida },
];
