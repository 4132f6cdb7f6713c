import writeExcelFile, { type CellObject, type Sheet } from 'write-excel-file/browser';
import { diaEm, horaEm } from '../time/fuso';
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
  porcentagem: '0.00"%"',
  data: 'dd/mm/yyyy',
  dataHora: 'dd/mm/yyyy hh:mm:ss',
};
const TITULO = { fontWeight: 'bold', backgroundColor: '#f3eeea' } as const;
/** Whatever is longer makes a file that cannot be opened. */
const MAIOR_TEXTO = 32767;
const MAIOR_NOME = 31;
const MAIOR_LARGURA = 60;

/** Writes a workbook. Dates are shown by the clock of the business, since a spreadsheet knows no time zones. */
export function escreverPlanilha(folhas: Folhas): Promise<Blob> {
  const sheets = Object.entries(folhas).map(([nome, folha]) => ({
    sheet: nomeDaFolha(nome),
    ...('data' in folha ? folha : desenhar(folha)),
  }));
  return writeExcelFile(sheets, { fontFamily: 'Calibri', fontSize: 11 }).toBlob();
}

function nomeDaFolha(nome: string): string {
  const permitido = nome.replace(/[[\]/\\:*?]+/g, ' ').slice(0, MAIOR_NOME);
  return permitido.replace(/^['\s]+|['\s\p{Surrogate}]+$/gu, '') || 'Planilha';
}

/** Without any row it stays empty. */
function desenhar({ colunas, linhas, total = [] }: Tabela): FolhaDesenhada {
  if (!linhas.length) return { data: [] };
  return {
    data: [
      colunas.map(({ titulo, numerica }) => ({ ...TITULO, value: titulo, align: numerica ? 'right' : 'left' })),
      ...linhas.map((linha) => linha.map((celula) => celula && desenharCelula(celula))),
      total.map((celula) => ({ ...TITULO, ...(celula && desenharCelula(celula)) })),
    ],
    columns: colunas.map(({ titulo, largura }, i) => ({
      width: largura ?? linhas.reduce((maior, linha) => Math.max(maior, larguraDe(linha[i])), titulo.length + 2),
    })),
    stickyRowsCount: 1,
  };
}

function desenharCelula({ tipo, valor }: Celula): CellObject {
  const format = FORMATOS[tipo];
  if (valor instanceof Date) {
    const dia = diaEm(valor);
    const segundos = valor.toISOString().slice(16);
    return { value: new Date(tipo === 'data' ? dia : `${dia}T${horaEm(valor)}${segundos}`), format, align: 'left' };
  }
  // With its type given, a text that begins like a formula stays a text.
  return typeof valor === 'string' ? { value: valor.slice(0, MAIOR_TEXTO), type: String } : { value: valor, format };
}

function larguraDe(celula: Celula | undefined): number {
  if (typeof celula?.valor === 'string') return Math.min(celula.valor.length + 2, MAIOR_LARGURA);
  return celula?.tipo === 'dataHora' ? 19 : 12;
}
