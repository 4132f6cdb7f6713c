/*
 * Builds small menu products out of plain defaults, which the last argument of a builder can
 * override, and combines them into ready groups, a pizza and a sandwich. Ids are the names
 * themselves, so things can be looked up by name, but two items of one name in a group would count
 * as the same item.
 */
import type { ItemIngrediente } from '../ingrediente';
import type { ItemOpcao, OpcaoProduto, Produto } from '../produto';

/** Products for the worked examples of this folder. */

export function item(nome: string, preco: string, outros: Partial<ItemOpcao> = {}): ItemOpcao {
  return { id: nome, nome, preco, ...outros };
}

export function grupo(nome: string, outros: Partial<OpcaoProduto> = {}): OpcaoProduto {
  // Optional and with room for one unit unless `outros` says otherwise.
  return { id: nome, nome, obrigatorio: false, qnt: 1, qntMin: 0, itens: [], ...outros };
}

export function ingrediente(nome: string, preco = '0,00', outros: Partial<ItemIngrediente> = {}): ItemIngrediente {
  return { ingrediente: { id: nome, nome, preco }, qnt: 1, default: 1, ...outros };
}

export function produto(outros: Partial<Produto>): Produto {
  return { id: 'p', nome: 'Produto', on: true, preco: '0,00', medida: 'Unidade', ...outros };
}

export const borda = grupo('Borda', { itens: [item('Catupiry', '9,00'), item('Cheddar', '11,00')] });
/**
 * Two sauces for up to three units: the group can only be filled by repeating one, as in 2 + 1.
 */
export const molhos = grupo('Molhos', {
  qnt: 3,
  qntMin: 2,
  permiteRepetirItem: true,
  itens: [item('Barbecue', '2,00'), item('Tártaro', '3,00')],
});
export const pizza = produto({
  nome: 'Pizza grande',
  preco: '5,00',
  aceitaOpcoes: true,
  qntSabores: 2,
  qntMinSabores: 1,
  opcoes: [
    grupo('Sabores', {
      sabor: true,
      qnt: 2,
      ordem: 0,
      itens: [item('Calabresa', '58,00'), item('Portuguesa', '64,00')],
    }),
    { ...borda, ordem: 1 },
  ],
});
export const sanduiche = produto({
  nome: 'X-Salada',
  preco: '26,00',
  aceitaIngredientes: true,
  aceitaAdicionais: true,
  ingredientes: [ingrediente('Queijo', '4,00'), ingrediente('Alface')],
});
