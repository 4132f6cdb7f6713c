import { decimal, numero } from '../../core/dinheiro';
import {
  novaOpcaoPedido,
  type OpcaoPedido,
  type ProdutoEscolhido,
  type ProdutoPedido,
} from '../../orders/record/produto-pedido';
import type { IngredienteProduto, ItemIngrediente } from '../ingrediente';
import { ordenar } from '../ordenar';
import type { RegraDosSabores } from '../preco-dos-sabores';
import type { OpcaoProduto, Produto } from '../produto';
import { gruposOferecidos } from './grupos-oferecidos';
import { precoDasEscolhas, precoUnitario } from './preco-das-escolhas';
import { nomearSabores, novoSabor } from './sabores';

/** A product of the menu. Some screens have read its prices as numbers already. */
export type ProdutoAVenda = Omit<Produto, 'preco' | 'precoOriginal'> &
  Record<'preco', string | number> &
  Partial<Record<'precoOriginal', string | number | null>>;

/** What a person is choosing for one unit of a product. Every change gives a new copy. */
export interface Escolhas {
  /** Price of one unit, or of a kilo, before any choice. */
  precoBase: number;
  regraDosSabores: RegraDosSabores;
  /** What is on offer. */
  grupos: OpcaoProduto[];
  /** The answer to each group that holds no flavours. */
  opcoes: OpcaoPedido[];
  /** One for each flavour of the unit; they are chosen before everything else. */
  sabores: OpcaoPedido[];
  /** What the product is made of, with the quantity wanted. */
  ingredientes: ItemIngrediente[];
  /** The extras on offer, with the quantity wanted. */
  adicionais: ItemIngrediente[];
}

/** Nothing chosen yet. */
export function novasEscolhas(produto: ProdutoAVenda, regraDosSabores: RegraDosSabores): Escolhas {
  const grupos = produto.aceitaOpcoes ? gruposOferecidos(produto) : [];
  const deSabores = produto.qntSabores ? grupos.find(({ sabor }) => sabor) : undefined;
  const ingredientes = produto.aceitaIngredientes ? (produto.ingredientes ?? []) : [];
  const sabores = Array.from({ length: produto.qntSabores ?? 0 }, () => deSabores && novoSabor(deSabores));
  return {
    precoBase: numero(produto.preco),
    regraDosSabores,
    grupos,
    opcoes: grupos.filter((grupo) => grupo !== deSabores).map(novaOpcaoPedido),
    sabores: nomearSabores(sabores.filter((sabor) => sabor !== undefined)),
    ingredientes: ordenar(ingredientes, ({ ingrediente }) => ingrediente.nome).map((entrada) => ({
      ...entrada,
      default: entrada.qnt,
    })),
    adicionais: [],
  };
}

/** What was chosen for a line of a cart or an order, at the prices of that moment. */
export function escolhasDaLinha(
  { produto, opcoes }: Pick<ProdutoPedido, 'produto' | 'opcoes'>,
  regraDosSabores: RegraDosSabores,
): Escolhas {
  const sabores = produto.qntSabores ? opcoes.filter(({ sabor }) => sabor) : [];
  const escolhas = {
    precoBase: 0,
    regraDosSabores,
    grupos: produto.opcoes ?? [],
    opcoes: opcoes.filter((opcao) => !sabores.includes(opcao)),
    sabores,
    ingredientes: produto.aceitaIngredientes ? (produto.ingredientes ?? []) : [],
    adicionais: produto.adicionais ?? [],
  };
  // Not the stored base price: the line may have been priced anew since then.
  return { ...escolhas, precoBase: decimal(produto.preco - precoDasEscolhas(escolhas)) };
}

/** The extras on offer have changed. What is still offered keeps its quantity. */
export function comAdicionais(escolhas: Escolhas, oferecidos: IngredienteProduto[]): Escolhas {
  const porId = new Map(oferecidos.toReversed().map((ingrediente) => [ingrediente.id, ingrediente]));
  const quantidade = (id: string) => escolhas.adicionais.find(({ ingrediente }) => ingrediente.id === id)?.qnt ?? 0;
  const adicionais = [...porId.values()]
    .map((ingrediente) => ({ ingrediente, qnt: quantidade(ingrediente.id), default: 0 }))
    .sort((a, b) => a.ingrediente.nome.localeCompare(b.ingrediente.nome, 'pt-BR'));
  return { ...escolhas, adicionais };
}

/** The extras on offer, where those of a line that was sold go on costing what they cost then. */
export function comPrecosDaLinha(oferecidos: IngredienteProduto[], { adicionais }: Escolhas): IngredienteProduto[] {
  const vendidos = new Map(
    adicionais.filter(({ qnt }) => qnt > 0).map((adicional) => [adicional.ingrediente.id, adicional]),
  );
  return oferecidos.map((oferecido) => {
    const vendido = vendidos.get(oferecido.id);
    return vendido ? { ...oferecido, preco: vendido.ingrediente.preco } : oferecido;
  });
}

/** The groups of an order line: the flavours first, then the others. */
export function opcoesEscolhidas({ sabores, opcoes }: Escolhas): OpcaoPedido[] {
  return [...sabores, ...opcoes];
}

/** The copy of the product for an order line, with all choices in its price. */
export function produtoEscolhido(produto: ProdutoAVenda, escolhas: Escolhas): ProdutoEscolhido {
  const { precoBase, grupos, ingredientes, adicionais } = escolhas;
  return {
    ...produto,
    preco: precoUnitario(escolhas),
    precoInicial: precoBase,
    ...(produto.aceitaOpcoes && { opcoes: grupos }),
    ...(produto.aceitaIngredientes && { ingredientes }),
    adicionais: adicionais.filter(({ qnt }) => qnt > 0),
  };
}
