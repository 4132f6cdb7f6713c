import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { ChatService } from './chat.service';

let shop: Shop;
before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('leads a customer with several old conversations to the one with the last answer', async () => {
  const { authService, localService } = await shop.enter({ tipo: 'Cliente', nome: 'Rui' });
  const clienteId = authService.uid!;
  const { documents } = shop.platform;
  for (const id of ['a', 'b', 'c']) documents.set(`locais/cantina/chats/${id}`, { id, clienteId });
  for (const id of ['a', 'b']) {
    documents.set(`locais/cantina/chats/${id}/mensagens/m`, { id: 'm', conteudo: 'Já vai!', isCliente: false });
    shop.platform.clock.set(new Date('2040-01-01T12:00:00Z'));
  }
  assert.equal((await firstValueFrom(new ChatService(localService).buscarPorUsuario(clienteId)))?.id, 'b');
});

it('follows a conversation that has only just been begun and has not arrived yet', async () => {
  const { authService, localService } = await shop.enter({ tipo: 'Cliente', nome: 'Eva' });
  const chat$ = new ChatService(localService).buscarPorId(authService.uid!);
  assert.equal(await firstValueFrom(chat$), undefined);
});
