import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { criarImpressora } from '../../platform/outside/impressora/impressora';
import { Shop } from '../../test/shop';
import type { MsgService } from '../core/messages/msg.service';
import { novoPedido } from '../orders/pedido';
import { PrintService } from './print.service';

let shop: Shop;
let printService: PrintService;
const ditos: string[] = [];

before(async () => {
  shop = await Shop.open();
  const { documents } = shop.platform;
  documents.update('locais/cantina', { impressora: { on: true, imprimeAuto: true, qntImpressoes: '2' } });
  for (const id of ['p1', 'p2']) documents.set(`locais/cantina/pedidos/${id}`, { ...novoPedido(), id });
  const { nuvem, localService } = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true });
  await firstValueFrom(localService.local$);
  const msgService = {
    exibirToast: (texto: string) => ditos.push(texto),
    perguntar: (titulo: string) => Promise.resolve(!ditos.push(titulo)),
  } as unknown as MsgService;
  printService = new PrintService(localService, nuvem, msgService);
});
after(() => shop.close());

async function imprimir(id: string): Promise<boolean> {
  await printService.imprimirAutomatico({ ...novoPedido(), id });
  return printService.verificarPedidoImpresso(id);
}

it('says when there is no printer, and when this device has chosen none', async () => {
  await printService.imprimir('p1');
  criarImpressora('cantina', 'Cozinha', shop.platform);
  await printService.imprimir('p1');
  assert.deepEqual(ditos.splice(0), ['Impressora inexistente', 'Impressora indisponível']);
});

it('waits for the ticket, and learns whether it came out', async () => {
  printService.salvarImpressorasEscolhidas(await firstValueFrom(printService.listarImpressoras()));
  assert.equal(await imprimir('p1'), true);
  assert.equal(shop.platform.memory.get<unknown[]>('impressora-simulada/tickets')?.length, 2);
  shop.platform.memory.set('impressora-simulada/sem-papel', true);
  assert.equal(await imprimir('p2'), false);
});
