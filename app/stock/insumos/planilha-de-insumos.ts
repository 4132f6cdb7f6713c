import type { Folhas } from '../../core/export/planilha';
import { tabela, type Coluna } from '../../core/export/tabela';
import { UnidadeMedida, type Insumo } from '../insumo';

const naUnidade = ({ unidadeMedida }: Insumo) => (unidadeMedida === UnidadeMedida.UN ? 'numero' : 'quantidade');

const COLUNAS: Coluna<Insumo>[] = [
  { titulo: 'Código', valor: ({ codigo }) => codigo },
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Categoria', valor: ({ categoria }) => categoria },
  { titulo: 'Unidade de Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: naUnidade },
  { titulo: 'Quantidade Mínima', valor: ({ quantidadeMinima }) => quantidadeMinima, tipo: naUnidade },
];

export function planilhaDeInsumos(insumos: Insumo[]): Folhas {
  return { Insumos: tabela(insumos, COLUNAS) };
}
