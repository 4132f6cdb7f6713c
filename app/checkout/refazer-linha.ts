import { refazerEscolhas } from '../catalog/choices/refazer-escolhas';
import { opcoesEscolhidas, produtoEscolhido } from '../catalog/choices/escolhas';
import type { IngredientesAtuais } from '../catalog/choices/recalcular-linha';
import type { RegraDosSabores } from '../catalog/preco-dos-sabores';
import type { Produto } from '../catalog/produto';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { montarLinha } from './montar-linha';

/**
 * The line as somebody gets it who chooses the same from that menu; undefined when he cannot. What he may choose,
 * `refazer` knows: the staff more than a customer.
 */
export function refazerLinha(
  linha: ProdutoPedido,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  regra: RegraDosSabores,
  refazer = refazerEscolhas,
): ProdutoPedido | undefined {
  const escolhas = refazer(linha, produto, ingredientes, regra);
  if (!escolhas) return undefined;
  const { id, ps, qnt, peso, observacoes, qntPessoas, qntResgatado } = linha;
  const pronto = { produto: produtoEscolhido(produto, escolhas), opcoes: opcoesEscolhidas(escolhas) };
  const pedida = { qnt, peso, observacoes, qntPessoas, resgates: qntResgatado ?? 0 };
  return montarLinha({ ...pronto, ...pedida }, { id, ps, opcoes: [] });
}
