import { pesoValido, valorDaLinha } from '../catalog/choices/valor-da-linha';
import type { ProdutoPedido } from '../orders/record/produto-pedido';

/** The line with one unit more or less. A reward is never more than there are units. */
export function comUnidade(linha: ProdutoPedido, diferenca: 1 | -1, agora: ProdutoPedido['ps'][number]): ProdutoPedido {
  const qnt = (linha.qnt ?? 1) + diferenca;
  const mudada = {
    ...linha,
    qnt,
    ps: diferenca === 1 ? [...linha.ps, agora] : linha.ps.slice(0, -1),
    ...(linha.qntResgatado && { qntResgatado: Math.min(linha.qntResgatado, qnt) }),
  };
  return { ...mudada, valor: valorDaLinha(mudada) };
}

/** The line with another weight. It is then charged also if it was a reward, and stays charged. */
export function comPeso({ qntResgatado, ...linha }: ProdutoPedido, peso: number): ProdutoPedido {
  const mudada = { ...linha, peso: pesoValido(peso) };
  return { ...mudada, valor: valorDaLinha(mudada) };
}
