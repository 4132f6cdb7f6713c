/*
 * Turns a report into one HTML string with inline styles. Each part becomes a paragraph, a heading
 * with a two-column table, or a full table, and the pieces are joined in their order. Cell text is
 * escaped in the row builder, headings and paragraphs where they are placed.
 */
import type { Relatorio } from './pdf';
import type { Tabela } from './tabela';
import { textoDaCelula } from './texto-da-celula';

/** The same report as a PDF has, for a page or a mail. What people have typed stays text. */
export function relatorioEmHtml({ titulo, partes }: Relatorio): string {
  const corpo = partes.map((parte) => {
    if (typeof parte === 'string') return `<p>${texto(parte)}</p>`;
    if ('linhas' in parte) return emTabela(parte);
    const linhas = Object.entries(parte.dados ?? {}).map((linha) => emLinha('td', linha));
    return `<p><b>${texto(parte.titulo)}</b></p><table>${linhas.join('')}</table>`;
  });
  return `<div style="font: 16px Arial, sans-serif"><h1 align="center">${texto(titulo)}</h1>${corpo.join('')}</div>`;
}

function emTabela({ colunas, linhas, total }: Tabela): string {
  const titulos = colunas.map((coluna) => coluna.titulo);
  // The total, when there is one, becomes the last ordinary row.
  const corpo = [...linhas, ...(total ? [total] : [])].map((linha) => emLinha('td', linha.map(textoDaCelula)));
  return `<table border="1" cellpadding="6" width="100%" style="border-collapse: collapse">${emLinha('th', titulos)}${corpo.join('')}</table>`;
}

/**
 * Takes raw text: escaped beforehand, "&" would be shown as "&amp;".
 */
function emLinha(celula: 'td' | 'th', textos: string[]): string {
  return `<tr>${textos.map((um) => `<${celula} align="left">${texto(um)}</${celula}>`).join('')}</tr>`;
}

const SINAIS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/**
 * One pass over the text, so the "&" of a new "&lt;" is not escaped again.
 */
function texto(valor: string): string {
  return valor.replace(/[&<>"]/g, (sinal) => SINAIS[sinal]!);
}
