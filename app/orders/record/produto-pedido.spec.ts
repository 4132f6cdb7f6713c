/*
 * Checks which keys `novaOpcaoPedido` writes for a group of one choice and for one of several.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaOpcaoPedido } from './produto-pedido';

it('leaves out of a chosen group what its option has switched off, and takes a list only for several choices', () => {
  const borda = { id: 'b', nome: 'Borda', qnt: 1, obrigatorio: false };
  const desligado = { qntMin: 0, ordem: 0, sabor: false, permiteRepetirItem: null };
  // Strict equality tells a missing key from an undefined one, so what is off must be absent.
  assert.deepEqual(novaOpcaoPedido({ ...borda, ...desligado }), borda);
  const molhos = { ...borda, qnt: 2, qntMin: 1, ordem: 3, permiteRepetirItem: true } as const;
  assert.deepEqual(novaOpcaoPedido(molhos), { ...molhos, itens: [] });
});
