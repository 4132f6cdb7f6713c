import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import { recalcularLinha, type IngredientesAtuais } from '../../../app/catalog/escolhas/recalcular-linha';
import { pesoValido, qntValida, valorDaLinha, vendidoPorPeso } from '../../../app/catalog/escolhas/valor-da-linha';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import type { ConfigLocal } from '../../../app/core/business-document/config-local';
import { numero } from '../../../app/core/dinheiro';
import type { ProdutoPedido } from '../../../app/orders/produto-pedido';

/** The least that a line can honestly cost with that menu, in the shop or at the table. */
export function menorValor(
  linha: ProdutoPedido,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  config: ConfigLocal | undefined,
): number {
  const valores = [produto, comPrecosDeConsumo(produto)].flatMap((versao) => {
    const { medida } = versao;
    const quantidade = vendidoPorPeso(versao)
      ? { qnt: undefined, peso: pesoValido(linha.peso) }
      : { qnt: qntValida(linha.qnt), peso: undefined };
    const limpa = { ...linha, ...quantidade, produto: { ...linha.produto, medida } } as ProdutoPedido;
    const recalculada = recalcularLinha(limpa, versao, ingredientes, regraDosSabores(versao, config));
    // A new line by weight and one that was changed in the cart add up their choices in different ways.
    const nova = { ...recalculada, produto: { ...recalculada.produto, precoInicial: numero(versao.preco) } };
    return [recalculada.valor, valorDaLinha(nova)];
  });
  return Math.min(...valores);
}

/** Nobody chooses less than nothing of something. */
export function temQuantidadeNegativa({ opcoes, produto, qnt, peso, qntResgatado }: ProdutoPedido): boolean {
  const itens = (opcoes ?? []).flatMap(({ item, itens: varios }) => [...(varios ?? []), ...(item ? [item] : [])]);
  const quantidades = [...itens, ...(produto.adicionais ?? [])].map((escolhido) => escolhido.qnt);
  return [...quantidades, qnt, peso, qntResgatado].some((quantidade) => Number(quantidade) < 0);
}
