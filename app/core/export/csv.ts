import type { Celula, Tabela } from './tabela';
import { textoDaCelula } from './texto-da-celula';

/** A spreadsheet program would take such a text for a formula. */
const FORMULA = /^[=+\-@\t\r]/;

/** Writes a table as a file that spreadsheet programs in Brazil open by a double tap. Numbers come without their unit. */
export function escreverCsv({ colunas, linhas }: Tabela): Blob {
  const escreverCelula = (celula?: Celula) =>
    typeof celula?.valor === 'number' ? textoDaCelula({ ...celula, tipo: 'numero' }) : citar(textoDaCelula(celula));
  const texto = [colunas.map(({ titulo }) => citar(titulo)), ...linhas.map((linha) => linha.map(escreverCelula))]
    .map((celulas) => celulas.join(';'))
    .join('\r\n');
  // By this mark they know that accents are in UTF-8.
  return new Blob([`\uFEFF${texto}`], { type: 'text/csv' });
}

function citar(texto: string): string {
  return `"${texto.replace(FORMULA, "'$&").replaceAll('"', '""')}"`;
}
