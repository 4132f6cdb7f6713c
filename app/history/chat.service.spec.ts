/*
 * Runs the chat services against one test shop, opened before the tests and closed after them.
 * Each test enters as a customer and builds its services by hand from what `enter` returns. Live
 * queries are read with `firstValueFrom`, which takes the first value and unsubscribes.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { ChatService } from './chat.service';
import { MensagemChatService } from './mensagem-chat.service';

let shop: Shop;
before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('leads a customer with several old conversations to the one with the last answer', async () => {
  const { authService, localService, nuvem } = await shop.enter({ tipo: 'Cliente', nome: 'Rui' });
  const clienteId = authService.uid!;
  const { documents } = shop.platform;
  // Stored without `data`, so the order can only come from the messages below. Nothing is said in
  // c, which counts as moment 0.
  for (const id of ['a', 'b', 'c']) documents.set(`locais/cantina/chats/${id}`, { id, clienteId });
  for (const id of ['a', 'b']) {
    documents.set(`locais/cantina/chats/${id}/mensagens/m`, { id: 'm', conteudo: 'Já vai!', isCliente: false });
    // Moves on only after a's message is written, so b's is the later one and the expected order
    // is b, a, c.
    shop.platform.clock.set(new Date('2040-01-01T12:00:00Z'));
  }
  assert.equal((await firstValueFrom(new ChatService(nuvem, localService).buscarPorUsuario(clienteId)))?.id, 'b');
});

it('follows a conversation that has only just been begun and has not arrived yet', async () => {
  const { authService, localService, nuvem } = await shop.enter({ tipo: 'Cliente', nome: 'Eva' });
  // A conversation has its customer's uid as id, so it can be followed before it exists; the first
  // value must be undefined, not an error.
  const chat$ = new ChatService(nuvem, localService).buscarPorId(authService.uid!);
  assert.equal(await firstValueFrom(chat$), undefined);
});

it('keeps what a customer says until the staff has read it', async () => {
  const rui = await shop.enter({ tipo: 'Cliente', nome: 'Rui' });
  const chatService = new ChatService(rui.nuvem, rui.localService);
  const mensagemChatService = new MensagemChatService(rui.localService, rui.nuvem, chatService);
  const chat = await chatService.cadastrarNovoChat('Rui', rui.authService.uid!);
  const oi = { id: mensagemChatService.novoId(), conteudo: 'Oi', isCliente: true, leu: false };
  assert.equal(await mensagemChatService.cadastrar(oi, chat), oi.id);
  assert.equal((await chatService.buscarPorIdUmaVez(chat.id))?.lidoEmpresa, false);
  await mensagemChatService.atualizar({ id: oi.id, leu: true }, chat);
  const [mensagem] = await firstValueFrom(chatService.buscarMensagens(chat.id));
  // Compares only the members named here, as the stored message may hold more. It also shows that
  // the update of `leu` left the text alone.
  assert.partialDeepStrictEqual(mensagem, { ...oi, leu: true });
});
