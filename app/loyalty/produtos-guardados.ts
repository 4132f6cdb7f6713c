import type { PontoFidelidade } from '../accounts/usuario';

/**
 * How many of the products that each entry brought are still there. What was used was used of the oldest, so the balance
 * consists of the newest.
 */
export function produtosGuardados<Entrada extends Pick<PontoFidelidade, 'ganho' | 'produtoId' | 'expirado'>>(
  pontos: Entrada[],
  saldo: number,
): { entrada: Entrada; guardados: number }[] {
  let restante = saldo;
  return pontos
    .toReversed()
    .map((entrada) => {
      const { ganho, produtoId, expirado } = entrada;
      const guardados = ganho && produtoId && !expirado ? Math.min(ganho, restante) : 0;
      restante -= guardados;
      return { entrada, guardados };
    })
    .toReversed();
}
