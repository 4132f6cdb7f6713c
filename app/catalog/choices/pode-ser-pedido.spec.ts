/*
 * Runs podeSerPedido over a table of small products and compares each answer with the expected
 * boolean. The grupo builder gives an obligatory group with one priced item, so a case spells out
 * just what differs from that.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { OpcaoProduto } from '../produto';
import { podeSerPedido } from './pode-ser-pedido';

const item = { id: 'i', nome: 'Calabresa', preco: '40,00' };
const grupo = (outros: Partial<OpcaoProduto> = {}): OpcaoProduto => ({
  id: 'g',
  nome: 'Sabores',
  obrigatorio: true,
  qnt: 1,
  qntMin: 0,
  itens: [item],
  ...outros,
});

test('a product can be ordered as long as its obligatory choices can be made', () => {
  const pizza = { aceitaOpcoes: true, preco: '0,00', qntSabores: 1 };
  // Switched off and free: fazPreco finds a price of 0, so the missing group does not block the
  // pizza, although that has no price of its own.
  const talheres = grupo({ id: 't', on: false, itens: [{ ...item, preco: '0,00' }] });
  const lanche = { aceitaOpcoes: true, preco: '20,00' };
  // With a price of 20,00 a sauce group that is off is no longer needed, but one that is on and
  // empty still blocks the product.
  const casos: [oQue: string, Parameters<typeof podeSerPedido>[0], boolean][] = [
    ['a pizza with its flavours', { ...pizza, opcoes: [grupo({ sabor: true })] }, true],
    ['their group is off', { ...pizza, opcoes: [grupo({ sabor: true, on: false })] }, false],
    ['each of them is off', { ...pizza, opcoes: [grupo({ sabor: true, itens: [{ ...item, on: false }] })] }, false],
    ['nobody asks for cutlery any more', { ...pizza, opcoes: [grupo({ sabor: true }), talheres] }, true],
    ['the choice that made the price was deleted', { aceitaOpcoes: true, preco: '0,00', opcoes: [] }, false],
    ['the business asks for no sauce any more', { ...lanche, opcoes: [grupo({ on: false })] }, true],
    ['all sauces have run out', { ...lanche, opcoes: [grupo({ itens: [] })] }, false],
    ['what may be left out has run out', { ...lanche, opcoes: [grupo({ obrigatorio: false, itens: [] })] }, true],
    ['something that is given away', { preco: '0,00' }, true],
  ];
  for (const [oQue, produto, pode] of casos) assert.equal(podeSerPedido(produto), pode, oQue);
});
