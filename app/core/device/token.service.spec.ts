/*
 * Follows one device token through three stages against a test shop: nobody signed in, an
 * anonymous customer, an account. The steps build on each other, since each one starts from the
 * records and the `localStorage` entry that the previous one left.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { PASSWORD, Shop } from '../../../test/shop';
import { TokenService } from './token.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('passes a device on from visitor to anonymous customer to account, and knows it again', async () => {
  const { nuvem, localService } = await shop.enter({ nome: 'Rui', tipo: 'Cliente' });
  const { auth, signInAnonymously, signInWithEmailAndPassword, signOut } = await nuvem.auth.abrir();
  const rui = auth.currentUser!;
  const tokenService = new TokenService(localService);
  const registrados = () => shop.platform.documents.find('locais/cantina/tokens');

  await signOut(auth);
  await tokenService.salvar('t1');
  assert.partialDeepStrictEqual(registrados(), [{ token: 't1', semCadastro: true, nuncaPediu: true }]);
  // With the local note gone, only the query for the token can prevent a second record. It returns
  // before the note is written again, hence the null.
  localStorage.removeItem('fcmToken');
  await tokenService.salvar('t1');
  assert.deepEqual([registrados().length, tokenService.obterTokenStorage()], [1, null]);

  const { user } = await signInAnonymously(auth);
  await tokenService.salvar('t1', user.uid, true);
  await tokenService.definirTokenAnonimoRealizouPedido(user.uid);
  // An empty id returns at once and must leave the record as it is.
  await tokenService.definirTokenAnonimoRealizouPedido('');
  assert.deepEqual(registrados(), [{ id: user.uid, token: 't1', semCadastro: true, nuncaPediu: false }]);
  assert.equal(tokenService.obterTokenStorage(), 't1');

  await signInWithEmailAndPassword(auth, rui.email!, PASSWORD);
  await tokenService.salvar('t1', rui.uid);
  // An account's record carries neither of the two flags.
  assert.deepEqual(registrados(), [{ id: rui.uid, token: 't1' }]);
});
