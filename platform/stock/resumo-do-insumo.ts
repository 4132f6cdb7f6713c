/** What came and went of a stock item in a month, or in the part of it that lies in the period that is asked about. */
export interface Mes {
  mes: string;
  noPeriodo: 0 | 1;
  saldo: number;
  comprado: number;
  vendido: number;
  /** What counts have found: less than there should have been when it is negative. */
  corrigido: number;
  /** Of what was bought at a known price, how much it was and what it cost, in thousandths of a cent. */
  comPreco: number;
  gasto: number;
}

/** Quantities are whole thousandths, amounts are in cents. */
export interface Resumo {
  estoqueInicial: number;
  estoqueFinal: number;
  /** Less what went back to the supplier. */
  comprado: number;
  /** Less what came back from orders. */
  vendido: number;
  /** What was sold, and what was lost or missing when it was counted. */
  consumido: number;
  /** Of what was consumed, month by month, so that a year costs as much as its months. */
  custos: Record<string, number>;
  /** Of one unit, in the last month in which it was bought; missing while no price is known. */
  preco?: number;
}

/** Adds up the months of a stock item, from the first one on, for a period. */
export function resumir(meses: Mes[]): Resumo {
  const resumo: Resumo = { estoqueInicial: 0, estoqueFinal: 0, comprado: 0, vendido: 0, consumido: 0, custos: {} };
  for (const [mes, partes] of Map.groupBy(meses, ({ mes }) => mes)) {
    resumo.preco = precoMedio(partes) ?? resumo.preco;
    for (const { noPeriodo, saldo, comprado, vendido, corrigido } of partes) {
      resumo.estoqueFinal += saldo;
      // What a new stock item begins with was there before the period, as far as anybody knows.
      resumo.estoqueInicial += noPeriodo ? saldo - comprado + vendido - corrigido : saldo;
      if (!noPeriodo) continue;
      // A count that finds more brings nothing back: most often the stock had not been entered before.
      const consumido = vendido + Math.max(0, -corrigido);
      resumo.comprado += comprado;
      resumo.vendido += vendido;
      resumo.consumido += consumido;
      resumo.custos[mes] = Math.round((consumido * (resumo.preco ?? 0)) / 1000);
    }
  }
  return resumo;
}

/** What was consumed in the period has cost. */
export function custoTotal({ custos }: Pick<Resumo, 'custos'>): number {
  return Object.values(custos).reduce((total, custo) => total + custo, 0);
}

function precoMedio(partes: Mes[]): number | undefined {
  const somar = (soma: 'comPreco' | 'gasto') => partes.reduce((total, parte) => total + parte[soma], 0);
  return somar('comPreco') ? somar('gasto') / somar('comPreco') : undefined;
}
