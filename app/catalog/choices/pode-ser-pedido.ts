import { numero } from '../../core/dinheiro';
import { gruposDe, type OpcaoProduto, type Produto } from '../produto';
import { gruposOferecidos, ligado } from './grupos-oferecidos';

/**
 * Whether everything that has to be chosen of a product can be chosen now. Without its flavours nobody can make a pizza,
 * and where the choices make the price, it would cost nothing.
 */
export function podeSerPedido(produto: Pick<Produto, 'aceitaOpcoes' | 'opcoes' | 'preco' | 'qntSabores'>): boolean {
  if (!produto.aceitaOpcoes) return true;
  const oferecidos = gruposOferecidos(produto);
  const temPreco = numero(produto.preco) > 0;
  const faltam = gruposDe(produto).some((grupo) => {
    const precisa = grupo.obrigatorio && (ligado(grupo) || (!temPreco && fazPreco(grupo)));
    return precisa && !oferecidos.some(({ id }) => id === grupo.id);
  });
  const semSabores = Boolean(produto.qntSabores) && !oferecidos.some(({ sabor }) => sabor);
  return !faltam && !semSabores && (temPreco || oferecidos.length > 0);
}

/** Whether nothing of it is free, such as the sizes of a pizza, and not the question whether somebody needs cutlery. */
function fazPreco({ itens }: OpcaoProduto): boolean {
  return (itens ?? []).every(({ preco }) => numero(preco));
}
