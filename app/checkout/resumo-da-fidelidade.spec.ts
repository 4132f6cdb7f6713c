/*
 * Checks the texts of resumoDaFidelidade for a product programme: the promise alone, then with a
 * coupon and with a promotion in its way.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { resumoDaFidelidade, type SituacaoDaFidelidade } from './resumo-da-fidelidade';

it('does not promise a product that a coupon or a promotion takes away', () => {
  // The cast lets fields be left out; they read as false or zero, so there is no cashback,
  // discount or redemption, and neither coupons nor promotions are accepted.
  const pizza = {
    programa: { on: true, valMin: 0, qntProdutos: 10, qntProdutosParaGanhar: 1 },
    valorMinimo: true,
    produtosAcumulados: 1,
    faltamProdutos: 0,
  } as SituacaoDaFidelidade;
  const textos = (outros: Partial<SituacaoDaFidelidade>) =>
    resumoDaFidelidade({ ...pizza, ...outros }).map(({ texto }) => texto);
  assert.deepEqual(textos({}), [
    'você vai acumular 1 produto',
    'Você vai poder resgatar um produto no seu próximo pedido!',
  ]);
  assert.deepEqual(textos({ temCupom: true }), ['Não vai acumular produtos na fidelidade, pois está utilizando cupom']);
  assert.deepEqual(textos({ temPromocao: true }), ['Não vai ganhar fidelidade, pois está comprando uma promoção']);
});
