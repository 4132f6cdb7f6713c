/*
 * Checks how an order line is taken apart for display: its base price, the chosen options and
 * extras with their surcharges, the reduced ingredients and the quantity. Small builders supply a
 * valid group, item and line, and each case overrides only what it is about.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { ingrediente, produto } from '../catalog/choices/cardapio-de-exemplo';
import type { OpcaoPedido, ProdutoPedido } from './record/produto-pedido';
import {
  adicionaisDaLinha,
  escolhasDoGrupo,
  ingredientesReduzidos,
  getPreco,
  quantidade,
  type Escolha,
} from './detalhes-da-linha';

const grupo = (outros: Partial<OpcaoPedido>): OpcaoPedido => ({
  id: 'g',
  nome: 'Grupo',
  qnt: 1,
  obrigatorio: false,
  ...outros,
});
/**
 * Without a count the `qnt` key is left out altogether, which makes the item's text a bare name.
 */
const item = (preco: string, qnt?: number) => ({ id: 'i', nome: 'Ovo', preco, ...(qnt && { qnt }) });
const bacon = ingrediente('Bacon', '3,00', { default: 0 });

/**
 * The extra costs 2,00 here instead of 3,00, and it is part of the unit price of 30.
 */
function linha(outros: Partial<ProdutoPedido>, preco = 30): ProdutoPedido {
  return {
    id: 'l',
    ps: [],
    valor: 0,
    opcoes: [],
    qnt: 2,
    produto: {
      ...produto({ adicionais: [{ ...bacon, ingrediente: { ...bacon.ingrediente, preco: '2,00' } }] }),
      preco,
    },
    ...outros,
  };
}

/**
 * Currency formatting puts a non-breaking space after "R$"; it becomes a plain one so that the
 * expected texts can be typed normally.
 */
function textos(escolhas: Escolha[]): string[] {
  return escolhas.map(({ texto, valor = '' }) => `${texto} ${valor}`.trim().replace(/\u00a0/g, ' '));
}

// From 30, the extra takes 2 and the option 5, leaving 23; as a flavour the option stays in,
// leaving 28. Three items at 2,00 take 6, leaving 22. A price of 0 comes back before anything is
// subtracted, so it never turns negative.
it('takes options and extras out of the unit price, but not flavours', () => {
  assert.equal(getPreco(linha({ opcoes: [grupo({ item: item('5,00') })] })), 23);
  assert.equal(getPreco(linha({ opcoes: [grupo({ item: item('5,00'), sabor: true })] })), 28);
  assert.equal(getPreco(linha({ opcoes: [grupo({ qnt: 3, itens: [item('2,00', 3)] })] })), 22);
  assert.equal(getPreco(linha({}, 0)), 0);
});

it('tells what was chosen, and what it costs', () => {
  // Three of an item on each of two units make (6) and 12,00. A single choice and an item without
  // a count keep their price for one, and a price of zero or a flavour shows no amount.
  const casos: [Partial<OpcaoPedido>, string[]][] = [
    [{ qnt: 3, itens: [item('2,00', 3)] }, ['(6) Ovo + R$ 12,00']],
    [{ qnt: 3, itens: [item('2,00'), item('0,00')] }, ['Ovo + R$ 2,00', 'Ovo']],
    [{ item: item('4,00') }, ['Ovo + R$ 4,00']],
    [{ item: item('4,00'), sabor: true }, ['Ovo']],
    [{}, []],
    [{ qnt: 3, itens: [] }, []],
  ];
  for (const [outros, esperados] of casos) {
    assert.deepEqual(textos(escolhasDoGrupo(grupo(outros), { qnt: 2 })), esperados);
  }
  assert.deepEqual(textos(adicionaisDaLinha({ produto: { ...produto({ adicionais: [bacon] }), preco: 0 } })), [
    '(1) Bacon + R$ 3,00',
  ]);
});

// An ingredient is listed when its usual amount exceeds the chosen one: Bacon with 1 of 2 shows
// what remains, and 0 becomes "Sem".
it('lists only the ingredients that the customer wants less of', () => {
  const ingredientes = [
    ingrediente('Bacon', '', { default: 2, qnt: 1 }),
    ingrediente('Cebola', '', { qnt: 0 }),
    ingrediente('Queijo', '', { qnt: 2 }),
  ];
  assert.deepEqual(ingredientesReduzidos({ produto: { ...produto({ ingredientes }), preco: 0 } }), [
    '(1) Bacon',
    'Sem Cebola',
  ]);
});

it('writes units and weights', () => {
  assert.equal(quantidade({ qnt: 3 }), 'x3');
  assert.equal(quantidade({ peso: 0.75 }), 'x0,75kg');
});
