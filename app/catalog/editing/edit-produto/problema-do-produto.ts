/*
 * Finds the first reason why a product cannot be sold and returns it as a text for the staff, or
 * undefined if there is none. The checks are pure functions of the form values and the context,
 * run in a fixed order, and the first text ends the search. Settings and category decide which
 * checks apply, so a switch left on for a feature that is off does no harm. GravarProduto uses
 * usaIngredientes() as well, to know whether it must look for additions first.
 */
import type { ConfigLocal } from '../../../core/business-document/config-local';
import { centavos, numero } from '../../../core/dinheiro';
import type { Categoria } from '../../categoria';
import { Medida } from '../../produto';
import type { ValoresDoProduto } from './formulario-do-produto';

interface Contexto {
  categoria: Categoria;
  config: Partial<ConfigLocal>;
  /** Some ingredient of the category can be added for money. */
  temAdicionais: boolean;
}

/** What keeps a filled-in product from being sold as it is. Only what the staff can see and change counts. */
export function problemaDoProduto(produto: ValoresDoProduto, contexto: Contexto): string | undefined {
  // A check has to return undefined when all is well. An empty text would stop the chain here, and
  // the caller would take it for no problem, leaving the later checks out.
  return (
    problemaDoPeso(produto) ??
    problemaDasOpcoes(produto, contexto) ??
    problemaDosIngredientes(produto, contexto) ??
    problemaDasPromocoes(produto) ??
    problemaDoDestaque(produto, contexto)
  );
}

/** Whether ingredients can be set for products of the category. */
export function usaIngredientes(categoria: Categoria | undefined, config: Partial<ConfigLocal> | undefined): boolean {
  // Both have to agree, and a missing category or setting counts as a no.
  return Boolean(categoria?.aceitaIngredientes && config?.ingredientes);
}

function problemaDoPeso({ medida, minPeso, maxPeso }: ValoresDoProduto): string | undefined {
  // Older apps have stored them as text.
  if (medida !== Medida.kilograma || numero(minPeso) < numero(maxPeso)) return undefined;
  return 'O mínimo do peso não pode ser igual ou maior que o limite. Verifique e tente novamente!';
}

function problemaDasOpcoes(produto: ValoresDoProduto, { config }: Contexto): string | undefined {
  const { aceitaOpcoes, opcoes, possuiSabores, qntSabores } = produto;
  // Flavours keep the check going even where the setting for options is off.
  if (!aceitaOpcoes || !(config.opcoesProduto || possuiSabores)) return undefined;
  if (!opcoes.length) return 'Adicione alguma opção ao produto.';
  // The first group with flavours is the one that is measured; any further one is too many.
  const [sabores, ...outros] = opcoes.filter(({ sabor }) => sabor);
  if (possuiSabores) {
    if (!sabores?.itens) return 'Adicione a opção com os sabores.';
    // With `qntSabores` at 2 and one item, 2 > 1 gives the message. An empty amount compares as 0
    // and passes.
    if (qntSabores! > sabores.itens.length) {
      return `Precisa ter no mínimo ${qntSabores} sabores. Adicione mais itens na opção ${sabores.nome}.`;
    }
  }
  return outros.length ? 'Precisa ter somente uma opção para os sabores.' : undefined;
}

function problemaDosIngredientes(
  { aceitaIngredientes, aceitaAdicionais, ingredientes }: ValoresDoProduto,
  { categoria, config, temAdicionais }: Contexto,
): string | undefined {
  if (!aceitaIngredientes || !usaIngredientes(categoria, config)) return undefined;
  // With additions the product's own list is not looked at: what counts is an ingredient offered
  // for the category.
  if (aceitaAdicionais) {
    return temAdicionais
      ? undefined
      : `Adicione a categoria ${categoria.descricao} em pelo menos um ingrediente. Acesse o menu e escolha "Ingredientes".`;
  }
  return ingredientes.length ? undefined : 'Adicione algum ingrediente ao produto.';
}

function problemaDasPromocoes(produto: ValoresDoProduto): string | undefined {
  // Equal prices are refused too: a promotion has to be cheaper.
  if (produto.isPromocao && centavos(produto.preco) <= centavos(produto.precoPromocional)) {
    return 'O preço promocional deve ser menor que o preço original do produto.';
  }
  // A promotion for consumption is compared only if consumption has a price of its own.
  const noConsumo = produto.precoDiferenteConsumo && produto.isPromocaoConsumo;
  if (noConsumo && centavos(produto.precoConsumo) <= centavos(produto.precoPromocionalConsumo)) {
    return 'O preço promocional para consumo deve ser menor que o preço consumo original do produto.';
  }
  return undefined;
}

function problemaDoDestaque({ destaque, imagem }: ValoresDoProduto, { config }: Contexto): string | undefined {
  if (!destaque || imagem || !config.destacarProdutos) return undefined;
  return 'Para adicionar em Destaques, é necessário ter foto do produto!';
}
