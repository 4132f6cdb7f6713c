import { numero } from '../../core/dinheiro';
import { gruposDe, type Produto } from '../produto';
import { gruposOferecidos, ligado } from './grupos-oferecidos';

/**
 * Whether everything that has to be chosen of a product can be chosen now. Without its flavours nobody can make a pizza,
 * and where the choices make the price, it would cost nothing.
 */
export function podeSerPedido(produto: Pick<Produto, 'aceitaOpcoes' | 'opcoes' | 'preco' | 'qntSabores'>): boolean {
  if (!produto.aceitaOpcoes) return true;
  const oferecidos = gruposOferecidos(produto);
  const temPreco = numero(produto.preco) > 0;
  const faltam = gruposDe(produto).some(({ id, on, obrigatorio }) => {
    return obrigatorio && (!temPreco || ligado({ on })) && !oferecidos.some((grupo) => grupo.id === id);
  });
  const semSabores = Boolean(produto.qntSabores) && !oferecidos.some(({ sabor }) => sabor);
  return !faltam && !semSabores && (temPreco || oferecidos.length > 0);
}
