import type { PontoFidelidade, ProdutosUsados } from '../accounts/usuario';

type Entrada = Pick<PontoFidelidade, 'pedido' | 'ganho' | 'produtoId' | 'expirado' | 'usados'>;

/**
 * How many of the products that each entry brought are still there. What was used was used of the oldest, so the balance
 * consists of the newest that no reward has taken.
 */
export function produtosGuardados<Guardada extends Entrada>(
  pontos: Guardada[],
  saldo: number,
): { entrada: Guardada; guardados: number }[] {
  const usados = pontos.flatMap((entrada) => entrada.usados ?? []);
  let restante = saldo;
  return pontos
    .toReversed()
    .map((entrada) => {
      const { ganho, produtoId, expirado } = entrada;
      const usou = somar(usados.filter((usado) => veioDe(usado, entrada)));
      const guardados = ganho && produtoId && !expirado ? Math.min(ganho - usou, restante) : 0;
      restante -= guardados;
      return { entrada, guardados };
    })
    .toReversed();
}

/** Products that rewards have taken, and that would be gone by now without them. */
export function usadosVencidos(pontos: Entrada[]): number {
  const usados = pontos.flatMap((entrada) => entrada.usados ?? []);
  return somar(usados.filter((usado) => !pontos.some((entrada) => !entrada.expirado && veioDe(usado, entrada))));
}

function veioDe(usado: ProdutosUsados, { ganho, pedido, produtoId }: Entrada): boolean {
  return Boolean(ganho) && usado.pedido === pedido && usado.produtoId === produtoId;
}

function somar(usados: ProdutosUsados[]): number {
  return usados.reduce((soma, { quantos }) => soma + quantos, 0);
}
