/*
 * Has the back end of a test shop refuse a real write, and checks which errors give a text for the
 * customer.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { doc, setDoc } from 'firebase/firestore';
import { Shop } from '../../test/shop';
import { novoPedido } from '../orders/pedido';
import { motivoDaRecusa } from './motivo-da-recusa';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('passes on why the back end refuses an order, and nothing technical', async () => {
  const { localService, authService } = await shop.enter({ nome: 'Rui', tipo: 'Cliente' });
  const pedido = doc(localService.colecao('pedidos'));
  const cliente = { uid: authService.uid };
  await setDoc(pedido, { ...novoPedido(), cliente, status: 'Em cadastro' });
  // The total of 1 is less than the delivery fee of 5 alone.
  const barato = { ...novoPedido(), cliente, status: 'Novo', valor_entrega: 5, valor_total: 1 };
  // A write that went through would leave `undefined` here, and the check of the message would
  // fail.
  const erro = await setDoc(pedido, barato).catch((falha: unknown) => falha);
  assert.equal(motivoDaRecusa(erro), 'O total do pedido mudou. Confira o pedido e tente novamente.');
  // A plain `Error` is neither a `FirebaseError` nor a `SaldoInsuficiente`, so its message is held
  // back.
  assert.equal(motivoDaRecusa(new Error('Sem resposta em 10000 ms.')), undefined);
});
