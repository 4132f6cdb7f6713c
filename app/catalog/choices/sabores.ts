import { novaOpcaoPedido, type OpcaoPedido } from '../../orders/record/produto-pedido';
import type { ItemOpcao, OpcaoProduto, Produto } from '../produto';
import type { Escolhas } from './escolhas';

/**
 * How many flavours one unit can have: [1, 2, 3]. Empty for a product without flavours. A minimum above the maximum asks
 * for the maximum, or nobody could order the product.
 */
export function quantidadesDeSabores({
  qntSabores,
  qntMinSabores,
}: Pick<Produto, 'qntSabores' | 'qntMinSabores'>): number[] {
  const maximo = Number(qntSabores) || 0;
  const minimo = Math.max(Math.min(Number(qntMinSabores) || 1, maximo), 1);
  return Array.from({ length: maximo - minimo + 1 }, (_, i) => minimo + i);
}

/** The flavours on offer. */
export function itensDeSabor({ grupos }: Escolhas): ItemOpcao[] {
  return grupos.find(({ sabor }) => sabor)?.itens ?? [];
}

/** Makes room for so many flavours. Those chosen already keep their places. */
export function comTantosSabores(escolhas: Escolhas, quantos: number): Escolhas {
  const grupo = escolhas.grupos.find(({ sabor }) => sabor);
  if (!grupo) return escolhas;
  const sabores = Array.from({ length: quantos }, (_, i) => escolhas.sabores[i] ?? novoSabor(grupo));
  return { ...escolhas, sabores: nomearSabores(sabores) };
}

/** Whether every flavour is chosen; also when there is none to choose. */
export function escolheuSabores({ sabores }: Pick<Escolhas, 'sabores'>): boolean {
  return sabores.every(({ item }) => item?.id);
}

/** The place of one flavour, which has to be filled whatever its group asks for: without a flavour it has no price. */
export function novoSabor(grupo: OpcaoProduto): OpcaoPedido {
  return novaOpcaoPedido({ ...grupo, qnt: 1, obrigatorio: true });
}

/** "Sabor", or "Sabor 1", "Sabor 2" and so on. */
export function nomearSabores(sabores: OpcaoPedido[]): OpcaoPedido[] {
  return sabores.map((sabor, i) => ({ ...sabor, nome: sabores.length === 1 ? 'Sabor' : `Sabor ${i + 1}` }));
}
