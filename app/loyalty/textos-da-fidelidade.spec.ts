/*
 * Checks the sentences that tell customers about the loyalty programme, word for word. For a given
 * balance, andamento decides whether the goal is reached, close or still far, and that picks one
 * of three texts. Programmes with points, with products and with the business's own words run
 * through the same table, and the last tests cover the progress bar and expiry.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { andamento } from './fidelidade/andamento';
import { comoFunciona, possuiTexto, txtFaltaPouco, txtNaoPossuiMinimo, txtPossuiMinimo } from './textos-da-fidelidade';

const pontos: Fidelidade = {
  on: true,
  tipo: 'cashback',
  valPto: '10,00',
  descPt: '0,50',
  minPto: 10,
  limDes: 20,
  valMin: '30,00',
  qntProdutos: 10,
  qntProdutosParaGanhar: 1,
};
const produtos: Fidelidade = { on: true, tipo: 'produto', qntProdutos: 10, qntProdutosParaGanhar: 1 };
/**
 * Names both what is bought and what is won, in singular and plural.
 */
const pizzas: Fidelidade = {
  ...produtos,
  textoAcumularSingular: 'pizza',
  textoAcumularPlural: 'pizzas',
  textoGanharSingular: 'suco',
  textoGanharPlural: 'sucos',
};

/** What the page says to somebody who has collected so many. */
function dizer(programa: Fidelidade, saldo: number): string {
  // The balance is given as points and as products alike, so one number per row suits either kind
  // of programme.
  const { possuiMinimo, possuiPontosParaExibirMsg, minParaGanhar } = andamento(programa, {
    score: saldo,
    scoreProdutos: saldo,
  });
  if (possuiMinimo) return txtPossuiMinimo(programa, 'R$ 5,00');
  // Every whitespace character becomes a plain space, so the expected texts can be typed normally.
  return possuiPontosParaExibirMsg
    ? txtFaltaPouco(programa, minParaGanhar - saldo)
    : txtNaoPossuiMinimo(programa).replace(/\s/g, ' ');
}

/**
 * The rows sit on both sides of each threshold: 7 of 10 points still explains the offer, 8 says
 * how many are missing, and 10 announces the discount. Without a minimum, even 10 points do not
 * count as having reached it.
 */
const exemplos: [Fidelidade, saldo: number, texto: string][] = [
  [pontos, 7, 'Troque 10 pontos por R$ 5,00 de Desconto !'],
  [pontos, 8, 'o desconto! Falta 2 pontos'],
  [pontos, 9, 'o desconto! Falta 1 ponto'],
  [pontos, 10, 'ganhe o Desconto de R$ 5,00'],
  [{ ...pontos, minPto: null }, 10, 'Troque 0 pontos por R$ 0,00 de Desconto !'],
  [produtos, 0, 'Compre 10 produtos e ganhe 1 produto para escolher'],
  [produtos, 9, '1 produto! Falta comprar 1 produto'],
  [{ ...produtos, qntProdutosParaGanhar: 2 }, 12, 'ganhe 2 produtos'],
  [pizzas, 3, 'Compre 10 pizzas e ganhe 1 suco para escolher'],
  [{ ...pizzas, qntProdutosParaGanhar: 2 }, 8, '2 sucos! Falta comprar 2 pizzas'],
];
// Each row becomes a test of its own, so a failure names the balance and the sentence.
for (const [programa, saldo, texto] of exemplos) {
  it(`says to a customer with ${saldo}: ${texto}`, () => assert.equal(dizer(programa, saldo), texto));
}

it('counts by the words of the business, and fills the bar no further than its end', () => {
  // The plural begins at two; zero takes the singular.
  assert.deepEqual(
    [possuiTexto(pizzas, 1), possuiTexto(pizzas, 2), possuiTexto(pontos, 0)],
    ['pizza', 'pizzas', 'ponto'],
  );
  // 10 of 21 is 47.6 percent, shown as 48, and 30 of 21 would be 142 but stops at 100.
  const cheia = [10, 30].map((score) => andamento({ ...pontos, minPto: 21 }, { score }).percentualProgresso);
  assert.deepEqual(cheia, [48, 100]);
  assert.equal(andamento({ ...pontos, minPto: null }, null).percentualProgresso, 0);
});

it('tells how products expire, in the gender of their name, and nothing of it to who collects points', () => {
  // With these settings a product programme yields the sentence on expiry alone, so whole arrays
  // can be compared.
  const expira = (programa: Fidelidade) =>
    comoFunciona({ ...programa, aceitaTaxaEntrega: true, qntDiasExpirar: 30 }, false);
  assert.deepEqual(expira(pizzas), ['Cada pizza acumulada vai expirar depois de 30 dias.']);
  assert.deepEqual(expira({ ...pizzas, tipoExpiracao: 'todos' }), [
    'Todas as pizzas acumuladas vão expirar depois de 30 dias.',
  ]);
  assert.deepEqual(expira({ ...produtos, tipoExpiracao: 'todos' }), [
    'Todos os produtos acumulados vão expirar depois de 30 dias.',
  ]);
  assert.equal(expira(pontos).length, 1);
});
