/*
 * Checks how an order earns and spends loyalty points, from the pure sums to the booking on a
 * customer's account. The cases share one programme and small builders for lines and orders, and
 * each test changes only the terms it is about. The later tests carry the account returned by one
 * booking into the next call, so their steps depend on their order.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Timestamp } from 'firebase/firestore';
import { produto } from '../catalog/choices/cardapio-de-exemplo';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { Recusa } from '../core/recusa';
import { novoPedido, type Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { devolver } from './conta';
import { descontoQueFica } from './desconto-que-fica';
import { cobrarPedido } from './extrato';
import { descontoDosPontos, pontosGanhos, pontosPorValor, pontosUsaveis } from './pontos';

/**
 * A point is earned per R$ 10,00 and is worth R$ 0,50. An order must reach R$ 30,00, a balance ten
 * points, and an order normally spends at most twenty.
 */
const programa: Fidelidade = {
  on: true,
  valPto: '10,00',
  descPt: '0,50',
  minPto: 10,
  limDes: 20,
  valMin: '30,00',
  qntProdutos: 10,
  qntProdutosParaGanhar: 1,
};
/**
 * The extra fields go into the product, not into the line, because isPromocao is read from the
 * product.
 */
const linha = (outros: object) => ({
  id: 'l',
  produto: { ...produto(outros), preco: 10 },
  opcoes: [],
  ps: [],
  valor: 10,
});
const pedido = (valor_total: number, outros: Partial<Pedido> = {}): Pedido => ({
  ...novoPedido(),
  id: 'p',
  cliente: { uid: 'rui' },
  valor_total,
  ...outros,
});
/**
 * Has no methods, so it serves only where a date is stored and compared; a call such as toMillis
 * would throw.
 */
const hoje = {} as Timestamp;

it('gives whole points for the total in cents', () => {
  // Both amounts are turned into cents before the division, as sums and quotients of decimals can
  // land just below a whole number. So 11.7 at 0.9 is 1170 / 90 = 13, and 9.99 at 10 is 999 /
  // 1000, rounded down to 0.
  assert.deepEqual(
    [
      pontosPorValor(95, 10),
      pontosPorValor(9.99, 10),
      pontosPorValor(14.7 + 22.4 + 12.9, 10),
      pontosPorValor(11.7, 0.9),
    ],
    [9, 0, 5, 13],
  );
  // A point without a value earns nothing, where a plain division would give infinity.
  assert.equal(pontosPorValor(50, 0), 0);
});

it('counts the delivery fee, coupons and promotions only where the business does', () => {
  const promocao = [linha({ isPromocao: true })];
  // Without the fee, 55 - 15 leaves 40 and four points; with it, 55 gives five. The order of 29.99
  // misses the minimum of 30 by one cent.
  const casos: [Partial<Fidelidade>, Pedido, pontos: number][] = [
    [{}, pedido(55, { valor_entrega: 15 }), 4],
    [{ aceitaTaxaEntrega: true }, pedido(55, { valor_entrega: 15 }), 5],
    [{}, pedido(55, { cupomId: 'dez' }), 0],
    [{ onCupom: true }, pedido(55, { cupomId: 'dez' }), 5],
    [{}, pedido(55, { produtos: promocao }), 0],
    [{ aceitaPromocao: true }, pedido(55, { produtos: promocao }), 5],
    [{}, pedido(29.99), 0],
    [{ on: false }, pedido(55), 0],
  ];
  for (const [ajustes, compra, pontos] of casos)
    assert.equal(pontosGanhos({ ...programa, ...ajustes }, compra), pontos);
});

it('gives a discount for as many points as one order may spend, up to its total', () => {
  // A total of 60 earns only six points, so the limit of 20 or a smaller balance decides. With a
  // balance of 8, pontosUsaveis still answers 8, because the minimum of ten is applied in
  // descontoDosPontos.
  const casos: [saldo: number, total: number, pontos: number, desconto: number][] = [
    [35, 60, 20, 10],
    [12, 60, 12, 6],
    [8, 60, 8, 0],
    // An order that earns more than the limit may spend as much as it earns.
    [90, 300, 30, 15],
  ];
  for (const [saldo, total, pontos, desconto] of casos) {
    assert.equal(pontosUsaveis(programa, pedido(total), saldo), pontos);
    assert.equal(descontoDosPontos(programa, pedido(total), saldo), desconto);
  }
  // Twenty points at R$ 9,00 would be 180, so the total of 60 caps the discount.
  assert.equal(descontoDosPontos({ ...programa, descPt: '9,00' }, pedido(60), 35), 60);
  // A missing limit counts as zero, and the six points earned are too few to lift it.
  assert.equal(descontoDosPontos({ ...programa, limDes: undefined }, pedido(60), 35), 0);
});

it('leaves to an order that the staff has changed what the programme gives for the rest of it', () => {
  const de = (valor: number, outros = {}) => ({ ...linha(outros), valor });
  const promocao = de(300, { isPromocao: true });
  // The 15 comes from an order of 300, which earns 30 points at R$ 0,50. Cut down to 60, it falls
  // back to the limit of 20 points, hence 10. In the last case 30 points at R$ 0,10 would give
  // only 3, so the 15 already granted is expected to stay.
  const casos: [oQue: string, desc: number, depois: ProdutoPedido[], fica: number, ajustes?: Partial<Fidelidade>][] = [
    ['as much as it earns, and then the limit', 15, [de(60)], 10],
    ['less than the minimum', 15, [de(29)], 0],
    ['one more dish', 7, [de(300), de(40)], 7],
    ['one more dish, which is a promotion', 15, [de(300), promocao], 15],
    ['a promotion instead', 15, [promocao], 0],
    ['a promotion instead, where they count', 15, [promocao], 15, { aceitaPromocao: true }],
    ['what was promised under other terms', 15, [de(29)], 15, { descPt: '0,10' }],
  ];
  for (const [oQue, desc, produtos, fica, ajustes] of casos) {
    // The total is what remains after the discount, while the lines keep their full value. Only
    // the lines change afterwards, so the expected discount has to follow from them and not from
    // valor_total.
    const antes = pedido(300 - desc, { desc, produtos: [de(300)] });
    assert.equal(descontoQueFica({ ...programa, ...ajustes }, antes, { ...antes, produtos }), fica, oQue);
  }
});

it('spends the points of an order once, however often it is booked, and gives them back', () => {
  const comprado = pedido(40, { desc: 10 });
  const conta = { score: 35, pontos: [{ ganho: 35, data: hoje }] };
  const uma = cobrarPedido(conta, comprado, programa, hoje);
  // R$ 10,00 at R$ 0,50 a point costs 20 of the 35 points. The entry also keeps the balance from
  // before the booking.
  assert.deepEqual(
    [uma.score, uma.pontos.at(-1)],
    [15, { pedido: 'p', data: hoje, utilizou: 20, valor: 10, score: 35 }],
  );
  assert.deepEqual(cobrarPedido(uma, comprado, programa, hoje), uma);
  assert.deepEqual(devolver(uma, 'p', programa), { ...conta, scoreProdutos: 0 });
  assert.throws(() => cobrarPedido({ score: 5 }, comprado, programa, hoje), Recusa);
  // Half of it costs half, though a point is worth less by now.
  const menor = cobrarPedido(uma, { ...comprado, desc: 5 }, { ...programa, descPt: '0,10' }, hoje);
  // The first booking took 20 points for R$ 10,00, so R$ 5,00 takes 10 and leaves 25. At the new
  // worth of R$ 0,10 it would have taken 50, more than the customer has.
  assert.equal(menor.score, 25);
});

it('takes rewards for what they cost', () => {
  const premio = pedido(0, { produtos: [{ ...linha({}), qntResgatado: 1 }] });
  const resgatada = cobrarPedido({ scoreProdutos: 12 }, premio, programa, hoje);
  // One unit costs a full goal of ten products, so 12 leaves 2.
  assert.equal(resgatada.scoreProdutos, 2);
  // Nobody's products grow because more of them are asked for since.
  for (const agora of [programa, { ...programa, qntProdutos: 30 }]) {
    assert.equal(devolver(resgatada, 'p', agora).scoreProdutos, 12);
  }
  assert.throws(() => cobrarPedido({ scoreProdutos: 9 }, premio, programa, hoje), Recusa);
  const doisPorDez = { ...programa, qntProdutosParaGanhar: 2 };
  // Where ten products win two, one unit costs five, and 12 leaves 7.
  assert.equal(cobrarPedido({ scoreProdutos: 12 }, premio, doisPorDez, hoje).scoreProdutos, 7);
  // A discount does not pay for a reward.
  const osDois = cobrarPedido({ score: 35, scoreProdutos: 12 }, { ...premio, desc: 10 }, programa, hoje);
  // Each balance pays for its own part: 20 points for the discount and ten products for the
  // reward.
  assert.deepEqual([osDois.score, osDois.scoreProdutos], [15, 2]);
});
