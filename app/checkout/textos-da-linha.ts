/*
 * Puts an order line into words: its choices, its reduced ingredients, its extras and its price.
 * The functions share no state, and each takes the part of the line that it reads. Empty lists of
 * ingredients or extras give undefined instead of a bare heading, whereas a group without a choice
 * still says so.
 */
import { itensEscolhidos } from '../catalog/choices/escolher-item';
import { vendidoPorPeso } from '../catalog/choices/valor-da-linha';
import { dinheiro, numero } from '../core/dinheiro';
import type { OpcaoPedido, ProdutoPedido } from '../orders/record/produto-pedido';

/** "Molhos: (2) Barbecue + R$ 3,00, Tártaro" */
export function exibeOpcao(opcao: OpcaoPedido, { qnt: unidades = 1 }: Pick<ProdutoPedido, 'qnt'>): string {
  const itens = itensEscolhidos(opcao).map(({ nome, preco, qnt = 1 }) => {
    // Without `itens` the group holds a single choice, whose price is given for one unit of the
    // line. A flavour shows no price.
    if (!opcao.itens) return opcao.sabor ? nome : nome + acrescimo(numero(preco));
    const vezes = opcao.permiteRepetirItem ? `(${qnt * unidades}) ` : '';
    // Times the units but not times `qnt`: 2 Barbecue at 3,00 in a line of 2 units read "(4)
    // Barbecue + R$ 6,00".
    return vezes + nome + acrescimo(numero(preco) * unidades);
  });
  return `${opcao.nome}: ${itens.join(', ') || 'não escolheu'}`;
}

/** "Ingredientes: Sem Cebola, 1 Queijo", or nothing when the product is as usual. */
export function exibeIngredientes({ produto }: Pick<ProdutoPedido, 'produto'>): string | undefined {
  // An ingredient at its usual amount or above it is not mentioned.
  const reduzidos = (produto.ingredientes ?? []).filter(({ qnt, default: padrao }) => qnt < padrao);
  const textos = reduzidos.map(({ qnt, ingrediente: { nome } }) => (qnt ? `${qnt} ${nome}` : `Sem ${nome}`));
  return textos.length ? `Ingredientes: ${textos.join(', ')}` : undefined;
}

/** "Adicionais: 2 Bacon, 1 Ovo" */
export function exibeAdicionais({ produto }: Pick<ProdutoPedido, 'produto'>): string | undefined {
  const textos = (produto.adicionais ?? []).map(({ qnt, ingrediente: { nome } }) => `${qnt} ${nome}`);
  return textos.length ? `Adicionais: ${textos.join(', ')}` : undefined;
}

/** What the line costs, and how much of it is a reward. */
export function exibeValor({ produto, qnt, qntResgatado, valor }: ProdutoPedido): string | undefined {
  // 0 counts as no reward, just like undefined.
  if (!qntResgatado) return dinheiro(valor);
  if (vendidoPorPeso(produto)) return undefined;
  // With 2 of 3 units redeemed and a `valor` of 15 this reads "2 Resgatado + R$ 15,00".
  return qntResgatado === qnt ? 'Resgatado' : `${qntResgatado} Resgatado + ${dinheiro(valor)}`;
}

function acrescimo(preco: number): string {
  return preco ? ` + ${dinheiro(preco)}` : '';
}
