/*
 * Lays out the technical sheet as rows of styled cells, ready to be saved as a spreadsheet. The
 * main function lists the rows from top to bottom; small helpers style each cell, and one row
 * builder adds the height and the gaps that wide cells need. Amounts are formatted as text before
 * they reach a cell, so the sheet holds no formulas or numeric values.
 */
import type { CellObject } from 'write-excel-file/browser';
import { decimal, dinheiroDigitado } from '../../../core/dinheiro';
import type { FolhaDesenhada } from '../../../core/export/planilha';
import { escreverNumero } from '../../../core/forms/numero-digitado';
import type { FichaTecnica } from '../../../stock/ficha-tecnica';

const ROXO = '#80107F';
const ROXO_ESCURO = '#470D58';
/**
 * Row heights are given in pixels and stored in points: 25 becomes 18.75.
 */
const PONTOS_POR_PIXEL = 0.75;

export interface CabecalhoDaFicha {
  titulo: string;
  /** "Nome:" and what stands beside it. */
  dados: Record<string, string | null | undefined>;
  detalhes: string | null | undefined;
  /**
   * Text with a decimal comma or a number; it serves both the sale price row and the share in the
   * CMV cell.
   */
  preco: string | number;
}

/** What a product or an option item is made of, what that costs, and which share of its price that is. */
export function planilhaDaFichaTecnica(
  { titulo, dados, detalhes, preco }: CabecalhoDaFicha,
  ficha: FichaTecnica,
): FolhaDesenhada {
  // Full rows must fill six table columns after the narrow first one. An ingredient row does so
  // with 2 + 1 + 1 + 1 + 1, and the totals row needs its null to keep the CMV in place.
  return {
    data: [
      linha(10),
      linha(25, [faixa(titulo, ROXO, 13, 6)]),
      ...Object.entries(dados).map(([rotulo, valor]) =>
        linha(18, [texto(rotulo, { columnSpan: 2, fontWeight: 'bold' }), texto(valor, { columnSpan: 4 })]),
      ),
      linha(20, [
        texto('Detalhes:', { columnSpan: 2, rowSpan: 2, fontWeight: 'bold', alignVertical: 'top' }),
        texto(detalhes, { columnSpan: 4, rowSpan: 2, alignVertical: 'top', wrap: true }),
      ]),
      linha(20),
      linha(10),
      linha(25, [
        faixa('Insumo', ROXO_ESCURO, 13, 2),
        ...['Unidade Medida', 'Qtd. Usada', 'Custo', 'Custo Final'].map((titulo) => faixa(titulo, ROXO_ESCURO, 13)),
      ]),
      ...ficha.insumos.map(({ nomeInsumo, unidadeMedida, quantidade, precoCusto, valorFinal }) =>
        linha(18, [
          texto(nomeInsumo, { columnSpan: 2 }),
          texto(unidadeMedida),
          texto(escreverNumero(quantidade, unidadeMedida === 'Unidade' ? 0 : 3)),
          texto(dinheiroDigitado(precoCusto)),
          texto(dinheiroDigitado(valorFinal)),
        ]),
      ),
      linha(10),
      linha(18, [
        faixa('Valor Total Insumos', ROXO, 12, 2),
        quadro(dinheiroDigitado(ficha.valorTotalInsumos), ROXO),
        null,
        faixa('CMV', ROXO, 12),
        quadro(`${dinheiroDigitado(parteDoPreco(ficha.valorTotalInsumos, preco) * 100)}%`, ROXO),
      ]),
      linha(18, [faixa('Valor Venda', ROXO_ESCURO, 12, 2), quadro(dinheiroDigitado(preco), ROXO_ESCURO)]),
      linha(18),
    ],
    columns: [1, 15, 12, 18, 15, 15, 15].map((width) => ({ width })),
  };
}

/** The share of the price that the stock items cost. Where they cost more than it, the sheet says nothing. */
function parteDoPreco(custo: number, preco: string | number): number {
  const parte = decimal(custo / decimal(preco));
  // Equal cost and price still give 1, shown as 100,00%. A zero price cannot pass the comparison
  // either, so it ends as 0.
  return parte <= 1 ? parte : 0;
}

/** The table begins in the second column. What a wide cell covers is left free. */
function linha(pixels: number, celulas: (CellObject | null)[] = []): (CellObject | null)[] {
  // A cell with columnSpan 6 is followed by five nulls, and a null cell stays a single gap. Only
  // columns are handled here: for a rowSpan, the caller must add the covered row itself, as it
  // does below the details.
  const largas = celulas.flatMap((celula) => [celula, ...Array<null>((celula?.columnSpan ?? 1) - 1).fill(null)]);
  return [{ height: pixels * PONTOS_POR_PIXEL }, ...largas];
}

function texto(valor: string | null | undefined, estilo: CellObject = {}): CellObject {
  // The given style is spread last, so it overrides these defaults; a missing value becomes empty
  // text.
  return { value: valor ?? '', type: String, fontSize: 12, align: 'left', alignVertical: 'center', ...estilo };
}

function faixa(valor: string, backgroundColor: string, fontSize: number, columnSpan = 1): CellObject {
  const centro = { align: 'center', alignVertical: 'center' } as const;
  return texto(valor, { ...centro, fontSize, columnSpan, backgroundColor, fontWeight: 'bold', textColor: '#FFFFFF' });
}

function quadro(valor: string, borderColor: string): CellObject {
  return texto(valor, { align: 'center', borderColor, borderStyle: 'thin' });
}
