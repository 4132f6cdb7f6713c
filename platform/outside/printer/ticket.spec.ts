/*
 * Checks the text and the sizes of an order's ticket on one example, a delivery paid in cash,
 * without a platform or a clock. The last test leaves the layout aside and follows
 * `NovidadesDoPedido` over several tickets, with a `Map` as its memory.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { produto } from '../../../app/catalog/choices/cardapio-de-exemplo';
import { novoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Memory } from '../../business/frame/memory';
import { NovidadesDoPedido } from './novidades-do-pedido';
import { ticketDoPedido } from './ticket';

const molhos = { id: 'g', nome: 'Molhos', qnt: 2, obrigatorio: false, itens: [{ id: 'a', nome: 'Alho', preco: 2 }] };
/**
 * One where the default is none reads as `+ Bacon`; the onion below, none where the default is
 * one, reads as `Sem Cebola`.
 */
const bacon = { ingrediente: { id: 'b', nome: 'Bacon', preco: '6,00' }, qnt: 1, default: 0 };
const cebola = { ingrediente: { id: 'c', nome: 'Cebola', preco: '1,00' }, qnt: 0, default: 1 };
const lanche = {
  id: null,
  produto: { ...produto({ id: 'x', nome: 'X-Burguer' }), preco: 30, adicionais: [bacon], ingredientes: [cebola] },
  qnt: 2,
  valor: 60,
  opcoes: [molhos],
  observacoes: 'Bem passado',
  ps: [],
} as unknown as ProdutoPedido;
/**
 * The total is 60 for the dishes and 5 for the delivery. From 100 in cash that leaves 35 of
 * change, which the deliverer's ticket has to show.
 */
const pedido = {
  ...novoPedido(),
  numero: 12,
  tipo: 'Entregar',
  cliente: { nome: 'Nina' },
  endereco_entrega: { logradouro: 'Rua das Flores', numero: '45', bairro: 'Centro' },
  produtos: [lanche],
  valor_entrega: 5,
  valor_total: 65,
  forma_pagamento: 'Dinheiro',
  troco: '100,00',
} as Pedido;

/**
 * `mudanca` alters the order but not the printed dishes, which are still those of `pedido`.
 */
const imprimir = (cozinha: boolean, mudanca: Partial<Pedido> = {}) =>
  ticketDoPedido({ ...pedido, ...mudanca }, { local: {}, produtos: pedido.produtos, cozinha, hora: '20:15' });

it('can be read while cooking: dishes are larger than remarks, and those larger than choices and prices', () => {
  const tamanho = (texto: string) => imprimir(false).find((linha) => linha.texto.includes(texto))!.tamanho;
  const tamanhos = ['X-Burguer', 'Bem passado', 'Bacon', 'Entrega'].map(tamanho);
  assert.deepEqual(
    tamanhos,
    tamanhos.toSorted((a, b) => b - a),
  );
  // Equal sizes would pass the comparison above, so the four also have to differ.
  assert.equal(new Set(tamanhos).size, 4);
});

it('tells the kitchen what to cook, and the deliverer where to and how much cash to take along', () => {
  // Amounts come with a space that does not break; it is replaced so that the expected texts can
  // be typed plainly.
  const textos = (cozinha: boolean, mudanca?: Partial<Pedido>) =>
    imprimir(cozinha, mudanca).map(({ texto, valor = '' }) => `${texto} ${valor}`.replaceAll('\u00a0', ' ').trim());
  // Nor do a name and a remark look like dishes.
  assert.deepEqual(textos(true, { observacoes: 'Com pressa\n(3) Filé' }), [
    'PEDIDO 12 20:15',
    'ENTREGA',
    'Cliente: Nina',
    '(2) X-Burguer',
    'Molhos: Alho',
    '+ Bacon',
    'Sem Cebola',
    'OBS: Bem passado',
    'OBS: Com pressa',
    'OBS: (3) Filé',
  ]);
  const completo = textos(false);
  for (const linha of ['Rua das Flores, 45 - Centro', '(2) x R$ 30,00 R$ 60,00', 'Troco para R$ 100,00 R$ 35,00']) {
    assert.ok(completo.includes(linha), linha);
  }
  // The end of the shift has closed its bill, and nobody has paid yet.
  assert.deepEqual(textos(false, { status: 'Finalizado', pago: true, aReceber: 65 }), completo);
  // Without `aReceber` nothing is left to collect, and the same order counts as paid.
  assert.ok(textos(false, { status: 'Finalizado', pago: true }).includes('PAGO'));
});

it('prints at a table only what was ordered since the last ticket, in as many copies as are wanted', () => {
  const guardado = new Map<string, unknown>();
  const memory = {
    get: (key: string) => guardado.get(key),
    set: (key: string, valor: unknown) => guardado.set(key, valor),
  };
  const novidades = new NovidadesDoPedido(memory as unknown as Memory);
  // The numbers are milliseconds that stand for the moment of each unit, and `qnt` follows from
  // how many there are.
  const linha = (...horas: number[]) => ({ ...lanche, qnt: horas.length, ps: horas.map((hora) => new Date(hora)) });
  const quantos = (...linhas: ProdutoPedido[]) => novidades.separar('bar/1', linhas, 2).map(({ qnt }) => qnt);
  assert.deepEqual(quantos(linha(1, 2)), [2]);
  // Units 1 and 2 are known, so just the third comes out. The next call finds nothing new and
  // gives the second of the two copies of that ticket; the one after it would be a third copy and
  // gets nothing.
  assert.deepEqual(quantos(linha(1, 2, 3)), [1]);
  assert.deepEqual(quantos(linha(1, 2, 3)), [1]);
  // Two waiters have added something in the same moment, and the first ticket had both.
  assert.deepEqual(quantos(linha(1, 2, 3)), []);
});
