import { jsPDF } from 'jspdf';
import { autoTable, type UserOptions } from 'jspdf-autotable';
import type { Tabela } from './tabela';
import { textoDaCelula } from './texto-da-celula';

/** What is told about somebody or something: a bold heading, and below it a line for each name and its value. */
interface Ficha {
  titulo: string;
  dados?: Record<string, string>;
}

/** A heading, and below it paragraphs, data and tables in any order. A paragraph may have several lines. */
export interface Relatorio {
  titulo: string;
  partes: (string | Ficha | Tabela)[];
}

const MARGEM_MM = 10;
const PRETO = '#000000';
const TEXTO: UserOptions = {
  margin: MARGEM_MM,
  theme: 'plain',
  styles: { fontSize: 11, textColor: PRETO, cellPadding: { vertical: 1, right: 3 } },
};
const FAIXA = { fillColor: '#505557', textColor: '#ffffff' };
const TABELA: UserOptions = {
  margin: MARGEM_MM,
  theme: 'grid',
  styles: { fontSize: 9, textColor: PRETO, lineColor: PRETO, lineWidth: 0.1 },
  headStyles: FAIXA,
  footStyles: FAIXA,
  showFoot: 'lastPage',
};

/** Writes a report on A4 paper. */
export function escreverPdf({ titulo, partes }: Relatorio): Blob {
  const pdf = new jsPDF({ compress: true });
  // Each table begins below the one before, so everything is a table.
  const centro = { halign: 'center', fontStyle: 'bold', fontSize: 16 } as const;
  autoTable(pdf, { ...TEXTO, startY: MARGEM_MM, body: [[{ content: conhecida(titulo), styles: centro }]] });
  for (const parte of partes) {
    if (typeof parte === 'string') autoTable(pdf, { ...TEXTO, body: [[conhecida(parte)]] });
    else if ('linhas' in parte) autoTable(pdf, { ...TABELA, ...desenharTabela(parte) });
    else autoTable(pdf, { ...TEXTO, ...desenharFicha(parte) });
  }
  return pdf.output('blob');
}

function desenharTabela({ colunas, linhas, total }: Tabela): UserOptions {
  const alinhar = (textos: string[]) =>
    textos.map((texto, i) => ({
      content: conhecida(texto),
      styles: { halign: colunas[i]!.numerica ? ('right' as const) : ('left' as const) },
    }));
  return {
    head: colunas.some(({ titulo }) => titulo) ? [alinhar(colunas.map(({ titulo }) => titulo))] : [],
    body: linhas.map((linha) => alinhar(linha.map(textoDaCelula))),
    foot: total && [alinhar(total.map(textoDaCelula))],
  };
}

function desenharFicha({ titulo, dados = {} }: Ficha): UserOptions {
  return {
    head: [[{ content: conhecida(titulo), colSpan: 2 }]],
    body: Object.entries(dados).map((linha) => linha.map(conhecida)),
    columnStyles: { 0: { cellWidth: 'wrap' }, 1: { fontStyle: 'bold' } },
  };
}

const DESCONHECIDAS = /[^\n -~\u00a0-\u00ff€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]+/g;

/** The fonts that every PDF reader has only know the letters of Western Europe. Others would come out as nonsense. */
function conhecida(texto: string): string {
  return texto.normalize('NFC').replace(DESCONHECIDAS, (letras) => letras.normalize('NFKD').replace(DESCONHECIDAS, ''));
}
