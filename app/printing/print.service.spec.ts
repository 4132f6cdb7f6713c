/*
 * Drives PrintService and a real FilaDeImpressao against a test shop whose simulated printer
 * collects the tickets, while a fake message service records what the user is told. The tests have
 * to run in order: the first creates two printers, the second chooses them, and the shop and the
 * device's storage carry over. The ticket count keeps growing, so later tests compare it with one
 * taken at their start.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, it } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { disableNetwork, enableNetwork, type Firestore } from 'firebase/firestore';
import { firstValueFrom } from 'rxjs';
import { criarImpressora } from '../../platform/outside/printer/impressora';
import { eventually } from '../../platform/test/eventually';
import { Shop } from '../../test/shop';
import type { MsgService } from '../core/messages/msg.service';
import { novoPedido } from '../orders/record/pedido';
import { FilaDeImpressao } from './fila-de-impressao';
import type { Impressora } from './impressao';
import { impressorasDoAparelho } from './impressoras-do-aparelho';
import { PrintService } from './print.service';

let shop: Shop;
let firestore: Firestore;
let printService: PrintService;
/** As a reload of the page does. */
let recarregar: () => void;
let ditos: string[];
/** How the next question is answered. */
let responder: (sim: boolean) => void;

before(async () => {
  shop = await Shop.open();
  const { documents } = shop.platform;
  // One copy per printer: with the two printers that the first test creates, an order makes two
  // tickets, hence counts such as antes + 2.
  documents.update('locais/cantina', { impressora: { on: true, imprimeAuto: true, qntImpressoes: '1' } });
  for (const id of ['p1', 'p2', 'p3', 'p5'])
    documents.set(`locais/cantina/pedidos/${id}`, { ...novoPedido(), id, status: 'Confirmado' });
  const { nuvem, localService } = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true });
  // Without the business document impressoraConfig is null, and imprimirAutomatico returns without
  // printing or saying anything.
  await firstValueFrom(localService.local$);
  firestore = nuvem.firestore;
  // A question stays open until responder is called, and a newer question replaces the function
  // that answers the older one.
  const msgService = {
    exibirToast: (texto: string) => ditos.push(texto),
    exibirAndamento: (texto: string) => ditos.push(texto),
    exibirAlert: (titulo: string) => ditos.push(titulo),
    perguntar: (titulo: string) => {
      ditos.push(titulo);
      return new Promise<boolean>((resolve) => (responder = resolve));
    },
  } as unknown as MsgService;
  const fila = new FilaDeImpressao(localService, nuvem, msgService);
  // The pauses below are measured against these: 4500 ms outlast the 3000 of duvidar.
  Object.assign(fila.prazos, { duvidar: 3000, reiniciar: 300 });
  // The new service has no tickets or awaited orders in memory, but shares the queue and
  // localStorage with the one before.
  recarregar = () => (printService = new PrintService(localService, fila, msgService));
  recarregar();
});
beforeEach(() => (ditos = []));
after(() => shop.close());

const imprimir = (id: string) => printService.imprimirAutomatico({ ...novoPedido(), id });
const impressos = () => shop.platform.impressora.tickets.length;
const impressoras = () => firstValueFrom(printService.listarImpressoras());

const ate = (condicao: () => boolean) => eventually(() => assert.ok(condicao()));

it('says when there is no printer, and when this device has chosen none', async () => {
  // The first round has no printer at all, the second one that exists but is not chosen. Each
  // round ends by adding a printer.
  for (const titulo of ['Impressora inexistente', 'Impressora indisponível']) {
    const fim = printService.imprimir('p1');
    await ate(() => ditos.length > 0);
    assert.deepEqual(ditos.splice(0), [titulo]);
    // imprimir waits for this answer, so awaiting fim first would never end.
    responder(false);
    await fim;
    criarImpressora('cantina', 'Cozinha', shop.platform);
  }
});

it('knows an order as printed once every printer has its ticket, and repeats only what failed', async () => {
  printService.salvarImpressorasEscolhidas(await impressoras());
  // One of the two tickets fails and the other comes out. As verificarPedidoImpresso marks the
  // order as awaited, no question about the failure is asked.
  shop.platform.impressora.estado = 'falha';
  await imprimir('p1');
  assert.equal(await printService.verificarPedidoImpresso('p1'), false);
  await ate(() => impressos() === 1);
  assert.equal(printService.repetirPedido('p1'), true);
  assert.equal(await printService.verificarPedidoImpresso('p1'), true);
  assert.equal(impressos(), 2);
});

it('prints only what is missing when the page was reloaded, or somebody confirms the order meanwhile', async () => {
  const antes = impressos();
  shop.platform.impressora.estado = 'falha';
  await imprimir('p3');
  // While this waits, the printer that delivered is written to localStorage, and a false answer
  // leaves that entry for the next service.
  assert.equal(await printService.verificarPedidoImpresso('p3'), false);
  recarregar();
  assert.equal(printService.repetirPedido('p3'), false);
  await imprimir('p3');
  // Not awaited yet, so that p3 still counts as awaited when the next call comes. That call takes
  // over both tickets instead of writing new ones.
  const verificacao = printService.verificarPedidoImpresso('p3');
  await imprimir('p3');
  assert.equal(await verificacao, true);
  assert.equal(impressos(), antes + 2);
  // From now on it is an order like any other.
  await imprimir('p3');
  // Nobody awaits the order now and its stored entry is cleared, so both printers print again: 2 +
  // 2.
  await ate(() => impressos() === antes + 4);
});

it('tells that the print program is off, and prints each ticket once when it is back', async () => {
  const antes = impressos();
  shop.platform.impressora.estado = 'desligado';
  // A run of the app that has ended since has asked for it, too.
  const [{ id: impressora }] = (await impressoras()) as [Impressora];
  // Same order and printer as one of the two tickets expected below, so it must not add a third.
  const esquecida = { id: 'velha', status: '0', impressora, pedido: 'p2', sessao: 'outra', fonte: 1, completo: false };
  shop.platform.documents.set('locais/cantina/impressoes/velha', esquecida);
  await imprimir('p2');
  // The connection is gone just when somebody looks after the ticket.
  await pausa(1000);
  await disableNetwork(firestore);
  // The connection is missing from about 1000 to 4500 ms after printing, which covers the 3000 of
  // duvidar.
  await pausa(3500);
  await enableNetwork(firestore);
  await ate(() => ditos.includes('Falha na impressão'));
  assert.deepEqual([...new Set((await impressoras()).map(({ status }) => status))], ['verifique o executável']);
  // The printer has to be ready before the answer, since a yes writes the failed tickets again at
  // once.
  shop.platform.impressora.estado = 'pronto';
  responder(true);
  await ate(() => impressos() === antes + 2);
  await pausa(2500);
  assert.equal(impressos(), antes + 2);
});

it('leaves to the print program what that has taken, however long there is no paper', async () => {
  const antes = impressos();
  shop.platform.impressora.estado = 'segura';
  await imprimir('p5');
  const { documents } = shop.platform;
  const tomadas = () => documents.find('locais/cantina/impressoes', { where: { pedido: 'p5', status: '1' } });
  await ate(() => tomadas().length === 2);
  await pausa(4500);
  printService.repetirPedido('p5');
  // Another run of the app goes on waiting for the same tickets.
  for (const { id } of tomadas()) documents.update(`locais/cantina/impressoes/${id}`, { sessao: 'outra' });
  // Nobody awaited p5 before, so storage lists no finished tickets for it. What prevents a second
  // printing is retomarEsquecidas, which hands over those already queued.
  recarregar();
  await imprimir('p5');
  const verificacao = printService.verificarPedidoImpresso('p5');
  shop.platform.impressora.estado = 'pronto';
  assert.equal(await verificacao, true);
  await pausa(2500);
  assert.equal(impressos(), antes + 2);
});

it('prints an order that was saved when the connection broke once that is back', async () => {
  const antes = impressos();
  await disableNetwork(firestore);
  // Whoever asks for a ticket himself is told at once.
  await printService.imprimir('p3');
  assert.deepEqual(ditos, ['Falha na impressão.']);
  // Not awaited here: the automatic path keeps trying, and cannot succeed before the network is
  // enabled below.
  const fim = imprimir('p3');
  await pausa(100);
  await enableNetwork(firestore);
  await fim;
  await ate(() => impressos() > antes);
});

it('prints the dishes of a printer that this device does not use on those that it uses', async () => {
  const { documents, impressora } = shop.platform;
  const [cozinha, bar] = (await impressoras()) as [Impressora, Impressora];
  // Lasanha belongs to cozinha and Suco to bar, but cozinha alone is chosen below.
  const produtos = Object.entries({ Lasanha: cozinha, Suco: bar }).map(([nome, { id }]) => {
    documents.set(`locais/cantina/categorias/${nome}`, { id: nome, impressorasAtivadas: [id] });
    return { produto: { id: nome, nome, preco: 10, categoria: { id: nome } }, qnt: 1, valor: 10, opcoes: [], ps: [] };
  });
  documents.set('locais/cantina/pedidos/p4', { ...novoPedido(), id: 'p4', status: 'Confirmado', produtos });
  printService.salvarImpressorasEscolhidas([cozinha]);
  await imprimir('p4');
  assert.equal(await printService.verificarPedidoImpresso('p4'), true);
  // Earlier tickets are in the list too, so index 0 has to be the latest for this to read p4.
  const textos = impressora.tickets[0]!.linhas.map(({ texto }) => texto);
  assert.ok(textos.includes('Lasanha') && textos.includes('Suco'), textos.join());
});

it('forgets a printer that was removed, and tells so', async () => {
  const [removida, restante] = (await impressoras()) as [Impressora, Impressora];
  printService.salvarImpressorasEscolhidas([removida, restante]);
  const seguindo = printService.atualizarEscolhidas().subscribe();
  shop.platform.documents.remove(`locais/cantina/impressoras/${removida.id}`);
  // The alert follows the storing of the shortened list, which can therefore be read right away.
  await ate(() => ditos.includes('Impressora indisponível'));
  assert.deepEqual(impressorasDoAparelho(), [restante.id]);
  seguindo.unsubscribe();
});
