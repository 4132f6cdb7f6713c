import { decimal, numero } from '../../core/dinheiro';
import type { ItemEscolhido, OpcaoPedido } from '../../orders/record/produto-pedido';
import type { ItemIngrediente } from '../ingrediente';
import { precoDosSabores } from '../preco-dos-sabores';
import type { Escolhas } from './escolhas';
import { itensEscolhidos } from './escolher-item';
import { escolheuSabores } from './sabores';

/** One unit with everything that was chosen. */
export function precoUnitario(escolhas: Escolhas): number {
  return decimal(escolhas.precoBase + precoDasEscolhas(escolhas));
}

/** What the choices add to one unit. Flavours count once all of them are chosen. */
export function precoDasEscolhas(escolhas: Escolhas): number {
  const { opcoes, sabores, regraDosSabores, adicionais } = escolhas;
  const precos = [
    escolheuSabores(escolhas) ? precoDosSabores(sabores, regraDosSabores) : 0,
    ...opcoes.map(precoDaOpcao),
    ...adicionais.map(precoDoAdicional),
  ];
  return decimal(precos.reduce((soma, preco) => soma + preco, 0));
}

/** An item chosen several times costs as often. */
export function precoDaOpcao(opcao: Pick<OpcaoPedido, 'item' | 'itens'>): number {
  return itensEscolhidos(opcao).reduce((soma, escolhido) => soma + precoDoItem(escolhido), 0);
}

export function precoDoItem({ preco, qnt }: Pick<ItemEscolhido, 'preco' | 'qnt'>): number {
  return numero(preco) * (qnt || 1);
}

export function precoDoAdicional({ ingrediente, qnt }: ItemIngrediente): number {
  return numero(ingrediente.preco) * (qnt ?? 1);
}

/** A weight costs by the kilo; what was chosen with it costs once, whatever the weight. */
export function precoDoPeso(peso: number, precoBase: number, precoComEscolhas: number): number {
  return decimal(peso * precoBase + (precoComEscolhas - precoBase));
}
