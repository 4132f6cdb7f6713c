import writeExcelFile, { type CellObject, type Sheet } from 'write-excel-file/browser';
import type { Celula, Tabela, Tipo } from './tabela';

/**
 * A sheet drawn cell by cell, for what is no plain table:
 *
 *     {
 *       data: [
 *         [{ value: 'Ficha técnica', columnSpan: 2, height: 19, fontWeight: 'bold', backgroundColor: '#80107F' }, null],
 *         ['Nome:', produto.nome],
 *       ],
 *       columns: [{ width: 15 }, { width: 30 }],
 *     }
 *
 * What a wide cell covers is null. Heights are in points, three for four pixels; widths in characters.
 */
export type FolhaDesenhada = Omit<Sheet<Blob>, 'sheet'>;

/** By sheet name. */
export type Folhas = Record<string, Tabela | FolhaDesenhada>;

const FORMATOS: Partial<Record<Tipo, string>> = {
  inteiro: '0',
  quantidade: '0.000',
  dinheiro: '"R$" #,##0.00',
  percentual: '0.00"%"',
  data: 'dd/mm/yyyy',
  dataHora: 'dd/mm/yyyy hh:mm:ss',
};
const TITULO = { fontWeight: 'bold', backgroundColor: '#f3eeea' } as const;
/** Whatever is longer makes a file that cannot be opened. */
const MAIOR_TEXTO = 32767;
const MAIOR_NOME = 31;
const MAIOR_LARGURA = 60;

/** Writes a workbook. Dates are shown by the clock of the business, since a spreadsheet knows no time zones. */
export function escreverPlanilha(folhas: Folhas, timeZone = 'America/Sao_Paulo'): Promise<Blob> {
  const sheets = Object.entries(folhas).map(([nome, folha]) => ({
    sheet: nomeDaFolha(nome),
    ...('data' in folha ? folha : desenhar(folha, timeZone)),
  }));
  return writeExcelFile(sheets, { fontFamily: 'Calibri', fontSize: 11 }).toBlob();
}

function nomeDaFolha(nome: string): string {
  const permitido = nome.replace(/[[\]/\\:*?]+/g, ' ').slice(0, MAIOR_NOME);
  return permitido.replace(/^['\s]+|['\s\p{Surrogate}]+$/gu, '') || 'Planilha';
}

/** Without any row it stays empty. */
function desenhar({ colunas, linhas, total = [] }: Tabela, timeZone: string): FolhaDesenhada {
  if (!linhas.length) return { data: [] };
  const relogio = relogioDaLoja(timeZone);
  return {
    data: [
      colunas.map(({ titulo, numerica }) => ({ ...TITULO, value: titulo, align: numerica ? 'right' : 'left' })),
      ...linhas.map((linha) => linha.map((celula) => celula && desenharCelula(celula, relogio))),
      total.map((celula) => ({ ...TITULO, ...(celula && desenharCelula(celula, relogio)) })),
    ],
    columns: colunas.map(({ titulo, largura }, i) => ({
      width: largura ?? linhas.reduce((maior, linha) => Math.max(maior, larguraDe(linha[i])), titulo.length + 2),
    })),
    stickyRowsCount: 1,
  };
}

function desenharCelula({ tipo, valor }: Celula, relogio: (momento: Date) => Date): CellObject {
  const format = FORMATOS[tipo];
  if (valor instanceof Date) {
    const value = relogio(valor);
    if (tipo === 'data') value.setUTCHours(0, 0, 0, 0);
    return { value, format, align: 'left' };
  }
  // With its type given, a text that begins like a formula stays a text.
  return typeof valor === 'string' ? { value: valor.slice(0, MAIOR_TEXTO), type: String } : { value: valor, format };
}

function larguraDe(celula: Celula | undefined): number {
  if (typeof celula?.valor === 'string') return Math.min(celula.valor.length + 2, MAIOR_LARGURA);
  return celula?.tipo === 'dataHora' ? 19 : 12;
}

/** Turns a moment into the one at which a clock in Greenwich shows what the clock of the business shows now. */
function relogioDaLoja(timeZone: string): (momento: Date) => Date {
  const relogio = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
  return (momento) => new Date(`${relogio.format(momento).replace(' ', 'T')}Z`);
}
