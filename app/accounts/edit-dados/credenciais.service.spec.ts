/*
 * Runs CredenciaisService against the test shop's accounts, with a fetch that loses answers on
 * purpose.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { PASSWORD, Shop } from '../../../test/shop';
import { CredenciaisService } from './credenciais.service';

let shop: Shop;

before(async () => {
  shop = await Shop.open();
});

after(() => shop.close());

test('a change whose answer was lost is made again without a complaint', async (t) => {
  const { authService } = await shop.enter({ nome: 'Rui', tipo: 'Cliente' });
  const credenciais = new CredenciaisService(authService);
  const mudar = async () => {
    await credenciais.confirmar(PASSWORD, 'segredo2');
    await credenciais.trocarEmail('rui@cantina.example');
    await credenciais.trocarSenha('segredo2');
  };
  const { fetch } = globalThis;
  let perdidas = 0;
  t.mock.method(globalThis, 'fetch', async (...pedido: Parameters<typeof fetch>) => {
    const resposta = await fetch(...pedido);
    // The request has been carried out by the time its answer is dropped, and this happens twice.
    // The first round changes the e-mail, the second finds it changed and changes the password,
    // and the third is refused with the old password but confirmed with the new one.
    if (!(pedido[0] as string).includes('accounts:update') || perdidas === 2) return resposta;
    perdidas++;
    throw new TypeError('Failed to fetch');
  });
  await assert.rejects(mudar(), { message: 'Erro ao atualizar seu e-mail. Tente novamente.' });
  await assert.rejects(mudar(), { message: 'Erro ao atualizar sua senha. Tente novamente.' });
  await mudar();
  assert.equal(authService.email, 'rui@cantina.example');
});
