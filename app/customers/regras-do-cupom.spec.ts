/*
 * Pins the rules of a coupon: what it takes off, when it is refused, how its code is found and how
 * it is announced. The cases start from a new coupon and name just the fields that matter to them,
 * so a changed default in `novoCupom` can shift their results.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoCupom, type Cupom } from './cupom';
import { mensagemDoCupom } from './mensagem-do-cupom';
import {
  abaixoDoMinimo,
  descontarCupom,
  encontrarPorCodigo,
  exigePrimeiraCompra,
  expirou,
  limiteAlcancado,
} from './regras-do-cupom';

const cupom = (campos: Partial<Cupom>): Cupom => ({ ...novoCupom(), id: 'c1', ...campos });
const vinteReais = { tipoValor: 'Reais', valorDesconto: 20 } as const;

it('takes off a percentage or an amount, but never a delivery fee that the coupon leaves out', () => {
  const pedido = { valor_total: 15, valor_entrega: 5 };
  // The total of 15 already holds the fee of 5. Ten percent of 15 is 1.5; with the fee left out it
  // is ten percent of 10, so 14 remain. Twenty reais are more than the order: the total stops at
  // 0, or at the fee of 5, while `desconto` stays 20.
  const casos: [Partial<Cupom>, desconto: number, total: number][] = [
    [{ valorDesconto: 10 }, 1.5, 13.5],
    [{ valorDesconto: 10, incluiValorEntrega: false }, 1, 14],
    [{ ...vinteReais }, 20, 0],
    [{ ...vinteReais, incluiValorEntrega: false }, 20, 5],
  ];
  for (const [campos, desconto, total] of casos) {
    assert.deepEqual(descontarCupom(pedido, cupom(campos)), { desconto, total, reducao: 15 - total });
  }
  const quebrado = descontarCupom({ valor_total: 33.33, valor_entrega: 0 }, cupom({ valorDesconto: 10 }));
  assert.equal(quebrado?.desconto.toFixed(4), '3.3330', 'It is not rounded.');
  // 33.33 less 3.333 is 29.997, which is paid as 30; `reducao` is the difference between the two
  // totals, 3.33.
  assert.deepEqual([quebrado.total, quebrado.reducao], [30, 3.33], 'What is paid is.');
  assert.equal(descontarCupom(pedido, cupom({})), undefined);
  // Points have paid for the dishes, and for some of the fee.
  const soTaxa = { valor_total: 4, valor_entrega: 5 };
  const semTaxa = cupom({ valorDesconto: 10, incluiValorEntrega: false });
  // The fee left out is capped at the total, min(5, 4) = 4, so nothing is left to take ten percent
  // of.
  assert.equal(descontarCupom(soTaxa, semTaxa)?.reducao, 0);
  assert.equal(abaixoDoMinimo(soTaxa, semTaxa), false);
});

it('applies from its minimum on, counting what it has already taken off', () => {
  const minimo = cupom({ valorMinimo: 50, valorDesconto: 10, incluiValorEntrega: false });
  const pedido = (valor_total: number) => ({ valor_total, valor_entrega: 5 });
  // Without the fee, 54.99 counts as 49.99, one cent short of the minimum, and 55 as exactly 50.
  assert.deepEqual(
    [54.99, 55].map((total) => abaixoDoMinimo(pedido(total), minimo)),
    [true, false],
  );
  // The coupon has already taken 5 off this total. Added back, it makes 55, or 50 without the fee;
  // without the third argument, 45 would be refused.
  assert.equal(abaixoDoMinimo(pedido(50), minimo, 5), false);
});

it('is refused for too many uses, a second purchase and after its last day', () => {
  // Reaching a limit is enough, as 100 of 100 shows. A limit of 0 or null means that there is
  // none.
  const limites = [
    limiteAlcancado(cupom({ limiteUso: 100, qntUtilizado: 100 }), 0),
    limiteAlcancado(cupom({ limiteUsoCliente: 2 }), 3),
    limiteAlcancado(cupom({ limiteUso: 0, limiteUsoCliente: null, qntUtilizado: 9 }), 9),
  ];
  assert.deepEqual(limites, [true, true, false]);

  const primeira = cupom({ primeiraCompra: true });
  // The order being built may itself be the customer's earliest, so only 'antigo', a different
  // one, rules the coupon out.
  const pedidos = [null, { id: 'este' }, { id: 'antigo' }].map((outro) => exigePrimeiraCompra(primeira, 'este', outro));
  assert.deepEqual(pedidos, [false, false, true]);

  assert.deepEqual(
    ['2027-01-10', '2027-01-11'].map((hoje) => expirou({ validade: '2027-01-10' }, hoje)),
    [false, true],
  );
});

it('is found in whatever case its code is typed, one written exactly so before all others', () => {
  const cupons = [cupom({ id: 'a', codigo: 'DEZ' }), cupom({ id: 'b', codigo: 'dez' }), cupom({ id: 'c' })];
  // 'dez' finds 'b' although 'a' stands before it; 'Dez' matches neither exactly and takes the
  // first that differs only in case.
  const ids = ['dez', 'Dez', 'dez ', ''].map((digitado) => encontrarPorCodigo(cupons, digitado)?.id);
  assert.deepEqual(ids, ['b', 'a', 'b', undefined]);
});

it('is announced with its conditions', () => {
  // The formatted amounts hold a non-breaking space, replaced here so that the expected texts can
  // be typed with ordinary ones.
  const texto = (campos: Partial<Cupom>) => mensagemDoCupom(cupom(campos), '2027-01-10').replaceAll('\u00a0', ' ');
  assert.equal(
    texto({ valorDesconto: 10, valorMinimo: 30 }),
    'Você ganhou 10% de desconto. Acesse o nosso app e aproveite. Compre no mínimo R$ 30,00. ',
  );
  assert.equal(
    texto({ tipoValor: 'Reais', valorDesconto: 5, primeiraCompra: true, codigo: 'OI', validade: '2027-01-10' }),
    'Você ganhou R$ 5,00 de desconto no primeiro pedido, com o código OI. ' +
      'Acesse o nosso app e aproveite. Válido somente hoje!',
  );
});
