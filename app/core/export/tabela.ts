import { numero } from '../dinheiro';

/** What a value is. A spreadsheet keeps it as such, so that it can be added up and sorted there. */
export type Tipo = 'texto' | 'numero' | 'inteiro' | 'quantidade' | 'dinheiro' | 'porcentagem' | 'data' | 'dataHora';

type Valor = string | number | boolean | Date | { toDate(): Date } | null | undefined;

export interface Coluna<T> {
  titulo: string;
  valor: (linha: T) => Valor;
  /** By itself a text is a text and a number a number. */
  tipo?: Tipo | ((linha: T) => Tipo);
  /** In characters. A spreadsheet makes room for the longest text by itself. */
  largura?: number;
  /** Only there when some row has a value for it; behind the others, in the order in which the rows bring them. */
  opcional?: boolean;
  /** Adds up in a last row. */
  somar?: boolean;
  /** Stands at the right although it is written as a text. */
  numerica?: boolean;
  /** On the screen: a coloured dot that is seen from afar. */
  marca?: (linha: T) => Marca | undefined;
  /** On the screen: the name by which the rows can be put in order by this column. */
  ordem?: string;
}

/** Good, worth a look, or bad. */
export type Marca = 'verde' | 'amarela' | 'vermelha';

export interface Celula {
  tipo: Tipo;
  valor: string | number | Date;
  marca?: Marca;
}

/** Rows and columns as every file and screen takes them. A cell without a value is undefined. */
export interface Tabela {
  colunas: { titulo: string; largura?: number; numerica: boolean; ordem?: string }[];
  linhas: (Celula | undefined)[][];
  total?: (Celula | undefined)[];
}

const NUMEROS = new Set<Tipo | undefined>(['numero', 'inteiro', 'quantidade', 'dinheiro', 'porcentagem']);

/**
 * One description of the columns makes the table on a screen, in a spreadsheet and in a PDF:
 *
 *     const COLUNAS: Coluna<Cliente>[] = [
 *       { titulo: 'Nome', valor: ({ nome }) => nome },
 *       { titulo: 'Cliente desde', valor: ({ dataCadastro }) => dataCadastro, tipo: 'data' },
 *       { titulo: 'Compras', valor: ({ compras }) => compras, tipo: 'dinheiro', somar: true },
 *     ];
 *     tabela(clientes, COLUNAS)
 */
export function tabela<T>(linhas: T[], colunas: Coluna<T>[]): Tabela {
  const presentes = colunasPresentes(linhas, colunas);
  const celulas = linhas.map((linha) =>
    presentes.map(({ valor, tipo, marca }) => {
      const escrita = celula(valor(linha), typeof tipo === 'function' ? tipo(linha) : tipo);
      return escrita && marca ? { ...escrita, marca: marca(linha) } : escrita;
    }),
  );
  return {
    colunas: presentes.map(({ titulo, largura, ordem, numerica }, i) => ({
      titulo,
      largura,
      ...(ordem && { ordem }),
      numerica: numerica ?? celulas.some((linha) => typeof linha[i]?.valor === 'number'),
    })),
    linhas: celulas,
    total: presentes.some(({ somar }) => somar) ? somarColunas(presentes, celulas) : undefined,
  };
}

function colunasPresentes<T>(linhas: T[], colunas: Coluna<T>[]): Coluna<T>[] {
  const primeiraLinha = ({ valor }: Coluna<T>) => linhas.findIndex((linha) => (valor(linha) ?? null) !== null);
  const opcionais = colunas
    .filter(({ opcional }) => opcional)
    .map((coluna) => ({ coluna, linha: primeiraLinha(coluna) }))
    .filter(({ linha }) => linha >= 0)
    .sort((a, b) => a.linha - b.linha);
  return [...colunas.filter(({ opcional }) => !opcional), ...opcionais.map(({ coluna }) => coluna)];
}

function celula(valor: Valor, tipo?: Tipo): Celula | undefined {
  if (valor === null || valor === undefined || valor === '') return undefined;
  if (typeof valor === 'boolean') return { tipo: 'texto', valor: valor ? 'Sim' : 'Não' };
  if (typeof valor === 'object') {
    const data = valor instanceof Date ? valor : valor.toDate();
    return Number.isNaN(data.getTime()) ? undefined : { tipo: tipo ?? 'dataHora', valor: data };
  }
  if (tipo === 'texto' || (typeof valor === 'string' && !NUMEROS.has(tipo)))
    return { tipo: 'texto', valor: String(valor) };
  const lido = numero(valor);
  return Number.isFinite(lido) ? { tipo: tipo ?? 'numero', valor: lido } : undefined;
}

function somarColunas<T>(colunas: Coluna<T>[], linhas: Tabela['linhas']): Tabela['linhas'][number] {
  return colunas.map(({ somar, tipo }, i) => {
    if (!somar) return i ? undefined : { tipo: 'texto', valor: 'Total' };
    // In whole thousandths, which hold cents and grams alike.
    const milesimos = linhas.reduce((soma, linha) => soma + Math.round(Number(linha[i]?.valor ?? 0) * 1000), 0);
    return { tipo: typeof tipo === 'string' ? tipo : 'numero', valor: milesimos / 1000 };
  });
}
