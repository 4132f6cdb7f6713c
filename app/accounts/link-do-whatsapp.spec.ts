/*
 * Tests the address helper on plain strings, then the confirmation count through localStorage,
 * which esquecerLink clears at the end.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import {
  contarConfirmacao,
  enderecoSemToken,
  esquecerLink,
  faltaConfirmar,
  marcarPrazoExcedido,
} from './link-do-whatsapp';

it('takes the token out of the address and leaves the rest', () => {
  assert.equal(enderecoSemToken('https://cantina.com/a1b2?mesa=3#/x', 'a1b2'), '/?mesa=3#/x');
  assert.equal(enderecoSemToken('https://cantina.com/a1b2', 'a1b2'), '/');
  // An address that no longer holds the token comes through unchanged.
  assert.equal(enderecoSemToken('https://cantina.com/', 'a1b2'), '/');
});

it('asks a customer three times whether the account of a late link is his', () => {
  localStorage.setItem('tokenWhatsApp', 'a1b2');
  // A stored token alone asks nothing; the late mark is needed too.
  assert.ok(!faltaConfirmar());
  marcarPrazoExcedido();
  for (let vez = 1; vez <= 3; vez++) {
    assert.ok(faltaConfirmar());
    contarConfirmacao();
  }
  // The third count reaches the limit, since 3 < 3 is false.
  assert.ok(!faltaConfirmar());
  esquecerLink();
  assert.equal(localStorage.getItem('tokenWhatsApp'), null);
});
