import { centavos } from '../../../core/dinheiro';
import type { Produto } from '../../produto';

type Precificado = Pick<Partial<Produto>, 'isPromocao' | 'preco'>;

/** Whether a product now has a promotional price that customers have not heard of. */
export function promocaoComecou(antes: Precificado, depois: Precificado): boolean {
  const mesma = antes.isPromocao && centavos(antes.preco) === centavos(depois.preco);
  return Boolean(depois.isPromocao && !mesma);
}
