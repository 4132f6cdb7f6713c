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
  const usados = new Map<string, number>();
  for (const usado of usadosEm(pontos)) usados.set(chave(usado), (usados.get(chave(usado)) ?? 0) + usado.quantos);
  let restante = saldo;
  return pontos
    .toReversed()
    .map((entrada) => {
      const { ganho, produtoId, expirado } = entrada;
      const sobram = ganho && produtoId && !expirado ? ganho - (usados.get(chave(entrada)) ?? 0) : 0;
      const guardados = Math.min(sobram, restante);
      restante -= guardados;
      return { entrada, guardados };
    })
    .toReversed();
}

/** How many products rewards have taken that would be gone by now without them. */
export function usadosVencidos(pontos: Entrada[]): number {
  const vivos = new Set(pontos.filter(({ ganho, expirado }) => ganho && !expirado).map(chave));
  return usadosEm(pontos).reduce((soma, usado) => soma + (vivos.has(chave(usado)) ? 0 : usado.quantos), 0);
}

function usadosEm(pontos: Entrada[]): ProdutosUsados[] {
  return pontos.flatMap(({ usados }) => usados ?? []);
}

function chave({ pedido, produtoId }: Pick<Entrada, 'pedido' | 'produtoId'>): string {
  return `${pedido} ${produtoId}`;
}
