import { decimal } from '../../app/core/dinheiro';
import type { ProdutoCurvaAbc, RelatorioCurvaAbc } from '../../app/stock/relatorios-do-estoque';
import type { Identificacao } from './somas-do-estoque';
import type { ValorDoInsumo } from './vendas-dos-insumos';

/** Up to which share of everything the first two classes reach, in percent. */
const ATE_A = 80;
const ATE_B = 95;

/** Ranks stock items by what they are worth: few make up most of it, and many the rest. */
export function curvaAbc(insumos: (Identificacao & ValorDoInsumo)[]): RelatorioCurvaAbc {
  const valiosos = insumos.filter(({ valor }) => valor > 0).sort((a, b) => b.valor - a.valor);
  const valorTotal = valiosos.reduce((soma, { valor }) => soma + valor, 0);
  let acumulado = 0;
  const produtos = valiosos.map(({ codigo, nome, unidadeMedida, quantidade, valor }, i): ProdutoCurvaAbc => {
    acumulado += valor;
    const percentualAcumulado = decimal((acumulado / valorTotal) * 100);
    return {
      codigo,
      nome,
      quantidade: quantidade / 1000,
      unidadeMedida,
      precoUnitarioMedio: quantidade > 0 ? decimal((valor * 10) / quantidade) : 0,
      total: valor / 100,
      percentualValorTotal: decimal((valor / valorTotal) * 100),
      percentualAcumulado,
      // Nothing matters more than the first, also when it is worth nearly everything.
      curva: !i || percentualAcumulado <= ATE_A ? 'A' : percentualAcumulado <= ATE_B ? 'B' : 'C',
    };
  });
  return { valorTotal: valorTotal / 100, produtos };
}
