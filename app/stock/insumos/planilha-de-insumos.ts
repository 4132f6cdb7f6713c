/*
 * Turns stock items into the content of a spreadsheet, which the page of stock items then saves.
 * It has its own columns, so changes to those of the table on screen do not reach the export, and
 * it leaves the situation out.
 */
import type { Folhas } from '../../core/export/planilha';
import { tabela, type Coluna } from '../../core/export/tabela';
import type { Insumo } from '../insumo';
import { tipoDaQuantidade } from '../quantidade-estoque';

const COLUNAS: Coluna<Insumo>[] = [
  { titulo: 'Código', valor: ({ codigo }) => codigo },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Categoria', valor: ({ categoria }) => categoria },
  { titulo: 'Unidade de Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: tipoDaQuantidade },
  { titulo: 'Quantidade Mínima', valor: ({ quantidadeMinima }) => quantidadeMinima, tipo: tipoDaQuantidade },
];

export function planilhaDeInsumos(insumos: Insumo[]): Folhas {
  return { Insumos: tabela(insumos, COLUNAS) };
}
