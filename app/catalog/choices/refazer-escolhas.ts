import { ehContagem } from '../../core/quantia';
import type { OpcaoPedido, ProdutoPedido } from '../../orders/record/produto-pedido';
import { copiarParaProduto, type ItemIngrediente } from '../ingrediente';
import type { RegraDosSabores } from '../preco-dos-sabores';
import type { Produto } from '../produto';
import { escolhasDaLinha, novasEscolhas, type Escolhas } from './escolhas';
import { contaItens, itensEscolhidos } from './escolher-item';
import { ligado } from './grupos-oferecidos';
import { LIMITE_DE_ADICIONAIS, podeAdicionar } from './ingredientes';
import { manterEscolhas } from './manter-escolhas';
import { faltaNoBalcao, pendencias } from './pendencias';
import type { IngredientesAtuais } from './recalcular-linha';
import { quantidadesDeSabores } from './sabores';

/**
 * What was chosen on a line, chosen once more from the menu: with its names and prices, whatever the line says of them.
 * Undefined when the menu does not allow the same: something is no longer sold, is missing or is too much.
 */
export function refazerEscolhas(
  linha: Pick<ProdutoPedido, 'produto' | 'opcoes'>,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  regra: RegraDosSabores,
): Escolhas | undefined {
  const escolhas = repetirEscolhas(linha, produto, ingredientes, regra);
  return escolhas && permitidas(escolhas, produto) && !pendencias(escolhas).length ? escolhas : undefined;
}

/** The same at the counter, where the staff may go below the fewest items of a group, and beyond the limit of an extra. */
export function refazerNoBalcao(
  ...[linha, produto, ...precos]: Parameters<typeof refazerEscolhas>
): Escolhas | undefined {
  const escolhas = repetirEscolhas(linha, produto, ...precos, LIMITE_DE_ADICIONAIS);
  const serve = escolhas && permitidas(escolhas, produto) && !faltaNoBalcao(escolhas);
  return serve ? escolhas : undefined;
}

/** The same, also while the menu asks for something that was not chosen. Each extra has its own limit unless one is given. */
export function repetirEscolhas(
  { produto: escolhido, opcoes }: Pick<ProdutoPedido, 'produto' | 'opcoes'>,
  produto: Produto,
  ingredientes: IngredientesAtuais,
  regra: RegraDosSabores,
  limite?: number,
): Escolhas | undefined {
  const adicionais = refazerAdicionais(escolhido.adicionais ?? [], produto, ingredientes, limite);
  if (!adicionais) return undefined;
  const daLinha = { ...produto, preco: 0, ingredientes: escolhido.ingredientes, adicionais };
  const antigas = escolhasDaLinha({ produto: daLinha, opcoes: opcoes ?? [] }, regra);
  const novas = manterEscolhas(antigas, novasEscolhas(produto, regra));
  return mesmosItens(opcoes ?? [], [...novas.sabores, ...novas.opcoes]) ? novas : undefined;
}

function refazerAdicionais(
  escolhidos: ItemIngrediente[],
  { aceitaIngredientes, aceitaAdicionais }: Produto,
  ingredientes: IngredientesAtuais,
  limite: number | undefined,
): ItemIngrediente[] | undefined {
  const refeitos = escolhidos.flatMap(({ ingrediente, qnt }) => {
    const atual = ingredientes.get(ingrediente.id);
    const oferecido = atual && ligado(atual) && atual.permiteAdicional && aceitaIngredientes && aceitaAdicionais;
    if (!oferecido || !ehContagem(qnt) || !qnt) return [];
    const refeito = { ingrediente: copiarParaProduto(atual), qnt, default: 0 };
    return podeAdicionar({ ...refeito, qnt: qnt - 1 }, limite) ? refeito : [];
  });
  // The limit is that of the whole line, however often it names the extra.
  const diferentes = new Set(refeitos.map(({ ingrediente }) => ingrediente.id));
  return diferentes.size === escolhidos.length ? refeitos : undefined;
}

function permitidas(escolhas: Escolhas, produto: Produto): boolean {
  const { sabores, ingredientes } = escolhas;
  const quantosSabores = !sabores.length || quantidadesDeSabores(produto).includes(sabores.length);
  return quantosSabores && ingredientes.every(({ qnt }) => ehContagem(qnt));
}

/** Whether the menu has everything that was chosen, as often as it was chosen. Most groups take an item once. */
function mesmosItens(antigas: OpcaoPedido[], novas: OpcaoPedido[]): boolean {
  const antes = antigas.flatMap(vezes);
  const soma = (quantidades: number[]) => quantidades.reduce((total, qnt) => total + qnt, 0);
  return (
    antes.every((qnt) => ehContagem(qnt) && qnt > 0) &&
    novas.every((opcao) => contaItens(opcao) || soma(vezes(opcao)) === diferentes(opcao)) &&
    soma(antes) === soma(novas.flatMap(vezes))
  );
}

function diferentes(opcao: OpcaoPedido): number {
  return new Set(itensEscolhidos(opcao).map(({ id }) => id)).size;
}

function vezes(opcao: OpcaoPedido): number[] {
  return itensEscolhidos(opcao).map(({ qnt }) => qnt ?? 1);
}
