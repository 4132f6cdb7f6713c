import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { lineOf, startKitchen, storeOrder } from '../../test/orders';
import type { TestPlatform } from '../../test/test-platform';
import { criarImpressora } from './impressora';

let server: TestPlatform;

before(async () => {
  server = await startKitchen();
  criarImpressora('centro', 'Cozinha', server.platform);
});
after(() => server.stop());

test('whoever came to fetch his order and sits down gets what he adds there, and not all of it once more', () => {
  const { clock, documents, impressora, timetable } = server.platform;
  const [{ id: cozinha }] = documents.find('locais/centro/impressoras') as [{ id: string }];
  const linha = (id: string, ps: Date[]) => lineOf(ps.length, { produto: { id, nome: id }, ps });
  const pratos = linha('Prato', [clock.now()]);
  const caminho = storeOrder(server, { produtos: [pratos] });
  const imprimir = () => {
    const ticket = { pedido: caminho.split('/').at(-1), impressora: cozinha, status: '0' };
    documents.set(`locais/centro/impressoes/${documents.newId()}`, ticket);
    timetable.runAll();
    timetable.runAll();
    return impressora.tickets.map(({ linhas }) => linhas.flatMap(({ texto }) => /Prato|Café/.exec(texto) ?? []));
  };
  assert.deepEqual(imprimir(), [['Prato']]);
  documents.update(caminho, { tipo: 'Consumir', numero_mesa: 3 });
  assert.deepEqual(imprimir(), [['Prato']]);
  documents.update(caminho, { produtos: [pratos, linha('Café', [clock.now()])] });
  assert.deepEqual(imprimir(), [['Café'], ['Prato']]);
});
