import type { Fidelidade } from '../core/business-document/fidelidade';
import { dinheiro } from '../core/dinheiro';
import { palavras } from './palavras';

/** Tells a customer how many more of a product earn him a reward. */
export function conviteParaAcumular(programa: Fidelidade, faltam: number, nome: string): string {
  const { valMin, qntProdutosParaGanhar } = programa;
  const premio = palavras(programa).ganhar(qntProdutosParaGanhar);
  return (
    `Comprando ${faltam} ${nome} com no minímo ${dinheiro(valMin)} no seu pedido, ` +
    `você vai poder resgatar ${qntProdutosParaGanhar} ${premio} do Programa de Fidelidade`
  );
}
