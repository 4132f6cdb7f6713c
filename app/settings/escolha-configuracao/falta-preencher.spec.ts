/*
 * Checks which sections count as incomplete, starting from the settings of a new business with a
 * few values changed.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaConfigLocal } from '../../core/business-document/config-local';
import { faltaPreencher } from './falta-preencher';

it('marks the sections that lack something, but none of a business without settings', () => {
  const { login, ...semLogin } = novaConfigLocal();
  // A minimum of 0 counts as not filled in, so 'pedidos' is marked although the maximum is 40. As
  // `segmento` is given, 'outros' is marked for its missing `layoutInicial`.
  const config = { ...semLogin, exibeTempoEntrega: true, minEntrega: 0, maxEntrega: 40, segmento: 'Bar' } as const;
  const marcadas = (['pedidos', 'cadastros', 'outros', 'produtos'] as const).filter((secao) =>
    faltaPreencher(secao, config as never),
  );
  assert.deepEqual(marcadas, ['pedidos', 'cadastros', 'outros']);
  assert.ok(!faltaPreencher('cadastros', { ...config, login }) && !faltaPreencher('outros', undefined));
});
