/*
 * Checks delivery fees through a running test platform: how free delivery sets prices aside and
 * restores them, and how customers' distances are forgotten or measured. The tests share one
 * server and its store, so what an earlier one leaves at "centro", such as its manager and its
 * pricing by distance, is there for the later ones.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { eventually } from '../../test/eventually';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

const taxaPorKm = {
  isTaxaPorKm: true,
  valorPorKm: '2,00',
  distanciaMax: 8,
  faixas: [{ inicio: 0, termino: 3, valor: '5,00' }],
};

before(async () => {
  server = await TestPlatform.start();
  const { documents, timetable } = server.platform;
  timetable.start();
  documents.set('locais/centro', { id: 'centro', valorTaxaQualquer: 6, taxaPorKm });
  documents.set('locais/centro/taxas_entrega/batel', { id: 'batel', bairro: 'Batel', valor: '8,00' });
  // A fee that is zero from the start is never put aside, so it has to come out as 0 again and not
  // pick up a price.
  documents.set('locais/centro/taxas_entrega/praca', { id: 'praca', bairro: 'Praça', valor: 0 });
  addManager(server, 'centro', 'ana');
});
after(() => server.stop());

test('free delivery puts every fee aside, also one saved meanwhile, and brings them back', async () => {
  const { documents } = server.platform;
  const gratis = (ligado: boolean, uid?: string) =>
    server.call('PUT', '/api/locais/centro/entrega-gratis', { gratis: ligado, porKm: false }, uid);
  const valores = () => documents.find('locais/centro/taxas_entrega').map(({ id, valor }) => `${id} ${String(valor)}`);
  const local = () => documents.get('locais/centro')!;

  assert.equal((await gratis(true)).status, 401);
  assert.equal((await gratis(true, 'ana')).status, 200);
  // Repeated on purpose: by now every fee reads zero, and zeros must not overwrite the prices put
  // aside by the first call.
  assert.equal((await gratis(true, 'ana')).status, 200);
  // Saved by a client while delivery is free, so 9,00 goes to the others put aside and the table
  // stores 0.
  await server.set('ana', 'locais/centro/taxas_entrega/novo', { id: 'novo', bairro: 'Novo', valor: '9,00' });
  assert.deepEqual(valores(), ['batel 0', 'novo 0', 'praca 0']);
  assert.partialDeepStrictEqual(local(), {
    isTaxaGratis: true,
    valorTaxaQualquer: null,
    taxaPorKm: { isTaxaPorKm: true, valorPorKm: '0,00', distanciaMax: 8, faixas: [{ termino: 3, valor: '0,00' }] },
  });

  // The band finds its 5,00 again by its start, 0, and the flat fee of 6 replaces the null that
  // stood in for it.
  await gratis(false, 'ana');
  assert.deepEqual(valores(), ['batel 8,00', 'novo 9,00', 'praca 0']);
  assert.partialDeepStrictEqual(local(), { isTaxaGratis: false, valorTaxaQualquer: 6, taxaPorKm });
});

test('free delivery leaves no price behind where there was none, nor prices by distance without one', async () => {
  const { documents } = server.platform;
  documents.set('locais/sul', { id: 'sul', taxaPorKm: { isTaxaPorKm: false } });
  addManager(server, 'sul', 'ana');
  for (const gratis of [true, false]) {
    await server.call('PUT', '/api/locais/sul/entrega-gratis', { gratis, porKm: false }, 'ana');
    // Switched on while delivery is free, so that ending it meets pricing by distance with neither
    // a price per kilometre nor a band.
    if (gratis) documents.update('locais/sul', { 'taxaPorKm.isTaxaPorKm': true });
  }
  // The 0,00 written meanwhile counts as no price and becomes null, and the switch goes off again;
  // otherwise each distance would cost nothing.
  assert.deepEqual(documents.get('locais/sul')!['taxaPorKm'], { isTaxaPorKm: false, valorPorKm: null });
});

test('when the business moves, no customer keeps a distance from the old place', async () => {
  const { documents } = server.platform;
  const enderecos = [{ bairro: 'Batel', distancia: 4.2 }, { bairro: 'Centro' }];
  documents.set('locais/centro/usuarios/bia', { uid: 'bia', tipo: 'Cliente', enderecos });
  const distancia = () => documents.get<{ enderecos: typeof enderecos }>('locais/centro/usuarios/bia')!.enderecos[0];

  // Only a change of latitude or longitude counts as moving, so a new name must leave 4.2 alone.
  await server.update('ana', 'locais/centro', { nome: 'Cantina' });
  assert.equal(distancia().distancia, 4.2);
  await server.update('ana', 'locais/centro', { endereco: { latitude: -25.4, longitude: -49.2 } });
  // The sweep over the customers may finish after the update has been answered, so the result is
  // waited for.
  await eventually(() => assert.equal(distancia().distancia, null));
});

test('how far away a customer lives, the map says, and not he himself', async () => {
  const { documents } = server.platform;
  const naPorta = { latitude: -25.4, longitude: -49.2 };
  documents.update('locais/centro', { endereco: naPorta, 'taxaPorKm.isTaxaPorKm': true });
  const rua = { logradouro: 'Rua das Flores', numero: '45', bairro: 'Centro', cidade: 'Curitiba', ...naPorta };
  // Each pair holds what the customer sends and what is stored: 0.1 or nothing gives way to the
  // measured 11.765, while the longer 12.5 stands.
  const casos: [dito: object, guardado: object][] = [
    [{ distancia: 0.1 }, { distancia: 11.765 }],
    [{ distancia: null }, { distancia: 11.765 }],
    [
      { distancia: 12.5, uf: 'PR' },
      { distancia: 12.5, uf: 'PR' },
    ],
    // It would stand on the ticket in the place of his town.
    [
      { distancia: 12.5, uf: 'Araucária PR' },
      { distancia: 12.5, uf: null },
    ],
  ];
  const enderecos = casos.map(([dito]) => ({ ...rua, ...dito }));
  assert.equal(await server.set('rui', 'locais/centro/usuarios/rui', { uid: 'rui', tipo: 'Cliente', enderecos }), 'ok');
  const ler = () => documents.get('locais/centro/usuarios/rui')!['enderecos'];
  assert.deepEqual(
    ler(),
    casos.map(([, guardado]) => ({ ...rua, ...guardado })),
  );
  // The business charges for the route that the map proposes first, which is not the shortest one.
  documents.update('locais/centro', { 'taxaPorKm.configRota': 'padrao' });
  // Sent without a distance, the list differs from the stored one, so it is measured anew, now
  // giving 12.589 where the earlier setting gave 11.765.
  await server.update('rui', 'locais/centro/usuarios/rui', { enderecos: [rua] });
  assert.deepEqual(ler(), [{ ...rua, distancia: 12.589 }]);
});
