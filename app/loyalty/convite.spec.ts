/*
 * Each row of a table pairs a programme and a balance with a fragment that the invitation must
 * contain, and becomes a test of its own. The rows go through the three stages of both programme
 * types: nothing collected, not enough yet, and enough. A last test compares whole titles, because
 * there only the number of the noun changes.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { conviteDaFidelidade, type Saldo } from './convite';

/**
 * It has no words of its own, so its rows expect the general "produto" and "produtos".
 */
const fidelidade: Fidelidade = { on: true, minPto: 50, qntProdutos: 10, qntProdutosParaGanhar: 1 };
const comTextos = {
  ...fidelidade,
  qntProdutosParaGanhar: 2,
  textoAcumularSingular: 'pizza',
  textoAcumularPlural: 'pizzas',
  textoGanharSingular: 'suco',
  textoGanharPlural: 'sucos',
};
/**
 * A row names just the fields it is about; the required ones start out as no reward and no
 * discount.
 */
const saldo = (campos: Partial<Saldo>): Saldo => ({ recompensas: 0, desconto: '', ...campos });

const exemplos: [quem: string, tipo: 'cashback' | 'produto', Fidelidade, Saldo | undefined, texto: string][] = [
  ['a visitor', 'cashback', fidelidade, undefined, 'Compre e acumule pontos'],
  ['a customer short of points', 'cashback', fidelidade, saldo({ score: 30 }), 'Falta 20 pontos para'],
  ['a customer with points', 'cashback', fidelidade, saldo({ score: 50, desconto: 'R$ 2,50' }), 'R$ 2,50 de desconto'],
  ['a visitor', 'produto', fidelidade, undefined, 'Compre 10 produtos e ganhe brindes!'],
  ['a visitor', 'produto', comTextos, saldo({ scoreProdutos: 0 }), 'Compre 10 pizzas e ganhe 2 sucos!'],
  ['a customer short of one', 'produto', comTextos, saldo({ scoreProdutos: 9 }), 'Compre mais 1 pizza do programa'],
  ['a customer short of two', 'produto', fidelidade, saldo({ scoreProdutos: 8 }), 'resgatar 1 produto no seu pedido.'],
  ['a winner', 'produto', comTextos, saldo({ scoreProdutos: 10, recompensas: 2 }), 'Resgate até 2 sucos em nosso'],
];

for (const [quem, tipo, programa, conta, texto] of exemplos) {
  it(`tells ${quem} in a programme of "${tipo}": ${texto}`, () => {
    // An undefined invitation fails here too, since `?.` then hands `undefined` to the assertion.
    assert.ok(conviteDaFidelidade(programa, tipo, conta)?.texto.includes(texto));
  });
}

it('speaks of one reward or of several', () => {
  const titulo = (recompensas: number) =>
    conviteDaFidelidade(fidelidade, 'produto', saldo({ scoreProdutos: 10, recompensas }))?.titulo;
  assert.deepEqual(
    [titulo(1), titulo(2)],
    ['🥳 Você tem produto para resgatar!', '🥳 Você tem produtos para resgatar!'],
  );
});
