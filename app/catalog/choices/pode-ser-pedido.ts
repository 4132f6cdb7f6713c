import { numero } from '../../core/dinheiro';
import type { Produto } from '../produto';
import { gruposOferecidos, ligado } from './grupos-oferecidos';

/**
 * Whether everything that has to be chosen of a product can be chosen now. Without its flavours nobody can make a pizza,
 * and where the choices make the price, it would cost nothing.
 */
export function podeSerPedido({
  aceitaOpcoes,
  opcoes = [],
  preco,
  qntSabores,
}: Pick<Produto, 'aceitaOpcoes' | 'opcoes' | 'preco' | 'qntSabores'>): boolean {
  if (!aceitaOpcoes) return true;
  const oferecidos = gruposOferecidos({ opcoes });
  const temPreco = numero(preco) > 0;
  const faltam = opcoes.some(({ id, on, obrigatorio }) => {
    return obrigatorio && (!temPreco || ligado({ on })) && !oferecidos.some((grupo) => grupo.id === id);
  });
  const semSabores = Boolean(qntSabores) && !oferecidos.some(({ sabor }) => sabor);
  return !faltam && !semSabores && (temPreco || oferecidos.length > 0);
}
