/*
 * Checks when a changed order counts as having lost something, and how much of the old dishes is
 * left in reais. Small builders make order lines with just the fields that the comparison reads. A
 * table of cases then runs through tirouProduto, each with the lines before, the lines after and
 * the expected answer.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ProdutoPedido } from './produto-pedido';
import { retirada, tirouProduto } from './tirou-produto';

/**
 * `valor` is the price of the whole line, not of one unit: two at 80 give 160.
 */
const linha = (id: string, qnt: number, preco: number) =>
  ({ produto: { id }, qnt, valor: qnt * preco, opcoes: [], ps: [] }) as unknown as ProdutoPedido;
/**
 * Gives a copy, so that `grande` can be shared by many cases. The moments are milliseconds.
 */
const em = (umaLinha: ProdutoPedido, ...momentos: number[]) => {
  return { ...umaLinha, ps: momentos.map((momento) => new Date(momento)) };
};
/**
 * The quantity stays 1 and the price follows the weight: 0.4 costs 24.
 */
const pesada = (peso: number) => ({ ...linha('queijo', 1, peso * 60), peso });

it('tells when less of a product is left, or something cheaper of it', () => {
  const grande = linha('pizza', 1, 80);
  // The last case costs 1000 / 3 = 333.33 cents a unit before and 1333 / 4 = 333.25 after, which
  // is within the cent that comoEsta allows.
  const casos: [oQue: string, antes: ProdutoPedido[], depois: ProdutoPedido[], tirou: boolean][] = [
    ['one more', [grande], [linha('pizza', 2, 80)], false],
    ['one less', [linha('pizza', 2, 80)], [grande], true],
    ['a dearer one instead', [grande], [linha('pizza', 1, 90)], false],
    ['two cheap ones instead', [grande], [linha('pizza', 2, 40)], true],
    ['a cheap one besides', [grande], [linha('pizza', 1, 40), grande], false],
    ['another product', [grande], [linha('massa', 1, 80)], true],
    ['more of what is weighed', [pesada(0.4)], [pesada(1)], false],
    ['less of it', [pesada(1)], [pesada(0.4)], true],
    // A thousand times, and it would be gone.
    ['a crumb less of it', [pesada(1)], [{ ...pesada(1), valor: 59.99 }], true],
    // At a table the kitchen makes what has a new time.
    ['one more, made now', [em(linha('pizza', 2, 80), 1, 2)], [em(linha('pizza', 3, 80), 1, 2, 3)], false],
    ['one more besides', [em(grande, 1)], [em(grande, 1), em(grande, 2)], false],
    ['one more, of which more was wanted at first', [em(grande, 1, 2)], [em(linha('pizza', 2, 80), 1, 2, 3)], false],
    ['three more at once', [em(grande, 1)], [em(grande, 1), em(linha('pizza', 3, 80), 2)], false],
    ['the same one made again', [em(grande, 1)], [em(grande, 2)], true],
    ['all of them with one more', [em(linha('pizza', 2, 80), 1, 2)], [em(linha('pizza', 3, 80), 3)], true],
    ['a cheap one made in its place', [em(grande, 1)], [em(grande, 2), em(linha('pizza', 1, 40), 1)], true],
    ['one of two lines of one time', [em(grande, 1), em(grande, 1)], [em(grande, 1), em(grande, 2)], true],
    ['a price with parts of a cent', [linha('pizza', 3, 10 / 3)], [{ ...linha('pizza', 4, 0), valor: 13.33 }], false],
  ];
  for (const [oQue, antes, depois, tirou] of casos) {
    assert.equal(tirouProduto({ produtos: antes }, { produtos: depois }), tirou, oQue);
  }
});

it('says what is left of the dishes that were there, whatever is added at the same time', () => {
  // The bill grows from 139 to 205, yet the new line of 142 must not hide that the wine, 4 * 19 =
  // 76, is gone.
  const antes = { produtos: [em(linha('pizza', 1, 63), 1), em(linha('vinho', 4, 19), 1)] };
  const depois = { produtos: [antes.produtos[0]!, em(linha('camarao', 2, 71), 2)] };
  assert.deepEqual(retirada(antes, depois), { de: 139, para: 63 });
});
