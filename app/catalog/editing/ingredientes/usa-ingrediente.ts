import type { ItemIngrediente } from '../../ingrediente';
import type { Produto } from '../../produto';

/** Whether the product is made of the ingredient, or was given it as an extra. */
export function usaIngrediente(produto: Partial<Produto>, id: string): boolean {
  const { aceitaIngredientes, aceitaAdicionais, ingredientes, adicionais } = produto;
  // Older apps have stored null where there are none.
  const tem = (itens?: ItemIngrediente[] | null) => itens?.some(({ ingrediente }) => ingrediente.id === id);
  return Boolean(aceitaIngredientes && (tem(ingredientes) || (aceitaAdicionais && tem(adicionais))));
}
