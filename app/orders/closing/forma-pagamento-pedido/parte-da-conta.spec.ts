/*
 * Checks the three helpers behind the split screen: making a part from typed text, taking up a
 * stored one, and adding percentages.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { comPercentual, parteDaConta, parteDeAntes } from './parte-da-conta';

it('keeps of each part what belongs to its way of payment', () => {
  const digitado = { valor: '33,30', tipoCartao: 'Débito Visa', chavePix: 'a@b.com' };
  assert.deepEqual(parteDaConta({ ...digitado, fp: 'Dinheiro' }), { fp: 'Dinheiro', valor: 33.3 });
  assert.deepEqual(parteDaConta({ ...digitado, fp: 'Pix' }), { fp: 'Pix', valor: 33.3, chavePix: 'a@b.com' });
  const cartao = { fp: 'Maquininha de cartão', valor: 33.3, tipoCartao: 'Débito Visa' } as const;
  assert.deepEqual(parteDaConta({ ...digitado, fp: cartao.fp }), cartao);
});

it('goes on with an earlier split in whole cents', () => {
  const antes = { id: 'p', fp: 'Pix', valor: 33.333, percentual: 33 } as const;
  assert.deepEqual(parteDeAntes(antes, ['unica']), { fp: 'Pix', valor: 33.33, chavePix: 'unica' });
  // A negative amount becomes 0, and with two keys to choose from none is filled in, while a
  // single key is.
  assert.deepEqual(parteDeAntes({ ...antes, valor: -1 }, ['uma', 'outra']), { fp: 'Pix', valor: 0, chavePix: null });
});

it('tells the share of each part', () => {
  // The parts add up to the total of 100, so each share equals its amount.
  const partes = [30, 70].map((valor) => ({ fp: 'Dinheiro' as const, valor }));
  assert.deepEqual(
    comPercentual(partes, 100).map(({ percentual }) => percentual),
    [30, 70],
  );
});
