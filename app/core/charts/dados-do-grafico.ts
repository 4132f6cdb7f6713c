import { tabela, type Tabela, type Tipo } from '../export/tabela';

/** Columns stand, bars lie. A ring tells its sum, a pie the value of each slice. */
export type Forma = 'colunas' | 'barras' | 'linhas' | 'rosca' | 'pizza';

export interface DadosDoGrafico {
  /** What the values belong to: days, products, slices. */
  rotulos: string[];
  /** Long names lean, so that more of them have room. */
  nomesInclinados?: boolean;
  /** Each has one value for each label. A ring or a pie shows the first. */
  series: Serie[];
  /** What the values are; money when nothing is said. */
  tipo?: Tipo;
}

interface Serie {
  nome: string;
  /** Without a value there is no column, and a line goes on to the next one. */
  valores: (number | null)[];
  cor?: string;
  /** A line over the columns of the others; or columns below their lines, when it is false. */
  linha?: boolean;
}

export function tabelaDoGrafico({ rotulos, series, tipo = 'dinheiro' }: DadosDoGrafico): Tabela {
  return tabela(
    rotulos.map((rotulo, i) => ({ rotulo, i })),
    [
      { titulo: '', valor: ({ rotulo }) => rotulo },
      ...series.map(({ nome, valores }) => ({ titulo: nome, valor: ({ i }: { i: number }) => valores[i], tipo })),
    ],
  );
}
