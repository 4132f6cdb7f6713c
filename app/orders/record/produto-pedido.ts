import type { Timestamp } from 'firebase/firestore';
import type { Produto } from '../../catalog/produto';

/** Where the kitchen stands with a line. */
export const StatusProduto = {
  aPreparar: 'A preparar',
  andamento: 'Em preparação',
  cancelado: 'Cancelado',
  pronto: 'Pronto',
} as const;
export type StatusProduto = (typeof StatusProduto)[keyof typeof StatusProduto];

/** One line of an order or of the cart. */
export interface ProdutoPedido {
  id: string | null;
  produto: ProdutoEscolhido;
  /** Units, or for a product sold by weight the `peso` in kg. */
  qnt?: number;
  peso?: number;
  /** What it weighed when it was ordered, once it has grown since at a price that no longer holds. */
  pesoPedido?: number;
  valor: number;
  opcoes: OpcaoPedido[];
  /** When each unit was added, by the clock of the device. */
  ps: (Date | Timestamp)[];
  /** The same for the whole line; only older orders have it. */
  dataCadastro?: Timestamp | null;
  /** Units taken as a loyalty reward, for which nothing is charged; 1 on a line by weight that is all reward. */
  qntResgatado?: number;
  qntPessoas?: number;
  observacoes?: string | null;
  statusProduto?: StatusProduto;
  /** The counter's editor shows what was chosen. */
  exibirOpcoes?: boolean;
}

/**
 * Copy of the product as it was chosen. Its `ingredientes` and `adicionais` hold the chosen quantities, `preco` is the
 * unit price with all choices and `precoInicial` the one before them.
 */
export interface ProdutoEscolhido extends Omit<Produto, 'preco' | 'precoOriginal'> {
  preco: number;
  precoOriginal?: string | number | null;
  precoInicial?: number;
}

/** What every new line starts with. */
export function novaLinha(): Pick<ProdutoPedido, 'id' | 'opcoes' | 'ps'> {
  return { id: null, opcoes: [], ps: [] };
}

/** An option group as chosen on a line: one `item`, or several `itens`. */
export interface OpcaoPedido {
  id: string;
  nome: string;
  /** The most items that may be chosen, and the fewest. */
  qnt: number;
  qntMin?: number;
  obrigatorio: boolean;
  /** Place among the groups of the product. */
  ordem?: number;
  /** One of the product's flavours. */
  sabor?: true;
  /** The same item may be chosen more than once. */
  permiteRepetirItem?: true;
  item?: ItemEscolhido;
  itens?: ItemEscolhido[];
}

export interface ItemEscolhido {
  id: string;
  nome: string;
  preco: string | number;
  detalhes?: string | null;
  qnt?: number;
}

interface GrupoDeOpcoes {
  id: string;
  nome: string;
  qnt: number;
  qntMin?: number | null;
  obrigatorio: boolean;
  ordem?: number | null;
  sabor?: boolean | null;
  permiteRepetirItem?: boolean | null;
}

/** A group in which nothing has been chosen yet. What is off or zero is left out of it. */
export function novaOpcaoPedido(grupo: GrupoDeOpcoes): OpcaoPedido {
  const { id, nome, qnt, qntMin, obrigatorio, ordem, sabor, permiteRepetirItem } = grupo;
  return {
    id,
    nome,
    qnt,
    obrigatorio,
    ...(qntMin && { qntMin }),
    ...(ordem && { ordem }),
    ...(qnt > 1 && { itens: [] }),
    ...(sabor && { sabor }),
    ...(permiteRepetirItem && { permiteRepetirItem }),
  };
}
