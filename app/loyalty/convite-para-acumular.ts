import type { Fidelidade } from '../core/business-document/fidelidade';
import { dinheiro } from '../core/dinheiro';

/** Tells a customer how many more of a product earn him a reward. */
export function conviteParaAcumular(
  { valMin, qntProdutosParaGanhar, textoGanharSingular, textoGanharPlural }: Fidelidade,
  faltam: number,
  nome: string,
): string {
  const premio = qntProdutosParaGanhar > 1 ? textoGanharPlural || 'produtos' : textoGanharSingular || 'produto';
  return (
    `Comprando ${faltam} ${nome} com no minímo ${dinheiro(valMin)} no seu pedido, ` +
    `você vai poder resgatar ${qntProdutosParaGanhar} ${premio} do Programa de Fidelidade`
  );
}
