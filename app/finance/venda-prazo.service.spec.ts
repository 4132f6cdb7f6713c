/*
 * Runs the service against the test shop to show that a debt can be taken only once. A finished,
 * unpaid order is stored, paid with Pix, and then paid again in cash, which must be refused.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { UsuarioService } from '../accounts/usuario.service';
import { VendaPrazoService } from './venda-prazo.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('tells whoever takes the money of a debt that a colleague has already had it', async () => {
  const { documents } = shop.platform;
  const pedido = { id: 'fiado', status: 'Finalizado', forma_pagamento: 'A prazo', valor_total: 44, pago: false };
  documents.set('locais/cantina/pedidos/fiado', pedido);
  const permissoes = { menu: ['Vendas a Prazo' as const], pedidos: [] };
  const { nuvem, localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  // Waits until the document of the business is there, before the service is built and used.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const vendas = new VendaPrazoService(localService, new UsuarioService(nuvem, localService));

  await vendas.pagarPedido('fiado', 'Pix');
  await assert.rejects(vendas.pagarPedido('fiado', 'Dinheiro'), /já está pago/);
  // The first way to pay is still stored, so the refused call has not overwritten it.
  assert.equal(documents.get('locais/cantina/pedidos/fiado')!['fpDaDivida'], 'Pix');
});
