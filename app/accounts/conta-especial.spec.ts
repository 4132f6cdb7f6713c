/*
 * Tries recusaDoEmail on settings passed as its third argument, so that the built-in ContaEspecial
 * plays no part.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { recusaDoEmail } from './conta-especial';

it('keeps the addresses of the platform to its own people', () => {
  const plataforma = { administrador: '', suporte: '', dominio: 'plataforma.com' };
  const rui = { email: 'rui@plataforma.com', kelbo: true };
  const recusado = (email: string, quem: object, contas = plataforma) => Boolean(recusaDoEmail(email, quem, contas));
  // The capital P shows that the domain is compared without regard to case.
  assert.ok(recusado('eu@Plataforma.com', { email: 'ana@cantina.com' }));
  assert.ok(recusado('eu@plataforma.com', rui));
  // An address that the person holds already is exempt.
  assert.ok(!recusado(rui.email, rui));
  assert.ok(!recusado('eu@plataforma.com', { administrador: true }));
  // Every address has an at sign.
  assert.ok(!recusado('eu@cantina.com', {}, { ...plataforma, dominio: '' }));
});
