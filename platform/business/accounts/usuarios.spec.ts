/*
 * Runs the duties on customer documents against a started platform and reads back what is stored
 * after each write. One server and one business serve both tests, so documents of the first are
 * still there in the second. Writes through `server` are made in somebody's name, while those
 * through `documents` set the scene directly. The second test is a single chain in which each step
 * starts from what the one before it left.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const USUARIOS = 'locais/centro/usuarios';
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro' });
  addManager(server, 'centro', 'ana');
  // Neither is a manager, and they differ only in the menu: that bruno may open `Clientes` must
  // make no difference to what is kept.
  for (const [uid, menu] of Object.entries({ leo: [], bruno: ['Clientes'] })) {
    const permissoes = { menu, pedidos: ['Cadastrar'] };
    documents.set(`${USUARIOS}/${uid}`, { uid, nome: uid, empresa: true, tipo: 'Atendimento', permissoes });
  }
});
after(() => server.stop());

test('the staff gives nobody who has an account the name or number of another customer, by whose orders he would earn', async () => {
  const { accounts, documents } = server.platform;
  const { uid } = accounts.create({ phone: '+5541988881234' });
  const ze = { nome: 'Zé', celular: '(41) 98888-1234' };
  const maria = { nome: 'Maria Souza', celular: '(41) 98888-0001' };
  const ler = (chave: string) => {
    const { nome, celular, cpf } = documents.get<Data>(`${USUARIOS}/${chave}`)!;
    return { nome, celular, cpf };
  };
  // Who writes, the customer document he writes to, and whose name and number it holds afterwards.
  // The last case has an `id` and no `uid`, so even leo may change both.
  const casos: [quem: string, cliente: Data, fica: Data][] = [
    ['leo', { uid }, ze],
    ['bruno', { uid }, ze],
    ['ana', { uid }, maria],
    [uid, { uid }, maria],
    ['leo', { id: 'semConta' }, maria],
  ];
  for (const [quem, cliente, fica] of casos) {
    const chave = String(cliente['uid'] ?? cliente['id']);
    // Puts Zé's data back before each case, or what ana has changed would still stand in the next
    // one.
    documents.set(`${USUARIOS}/${chave}`, { ...cliente, ...ze, tipo: 'Cliente' });
    // A kept field does not make the write fail: the answer is `ok` either way, and the new `cpf`
    // shows that the rest went through.
    assert.equal(await server.update(quem, `${USUARIOS}/${chave}`, { ...maria, cpf: '1' }), 'ok');
    assert.deepEqual(ler(chave), { ...fica, cpf: '1' }, quem);
  }
  assert.equal(await server.remove('bruno', `${USUARIOS}/${uid}`), 'ok');
  // With the document gone there is no earlier number to keep. It comes from the account instead:
  // +5541988881234 is stored as (41) 98888-1234, whatever bruno sends.
  assert.equal(await server.set('bruno', `${USUARIOS}/${uid}`, { uid, tipo: 'Cliente', ...maria }), 'ok');
  assert.equal(ler(uid).celular, ze.celular);
});

test('what a customer has ordered does not tell whose the number is that he gives afterwards', async () => {
  const { documents } = server.platform;
  const eva = `${USUARIOS}/eva`;
  // Each step with the `celularNovo` expected on eva's document after it, also where the step
  // touches only bia's.
  const passos: [faz: () => Promise<unknown> | void, novo: boolean][] = [
    [() => server.update('eva', eva, { celular: '(41) 98888-7011', celularNovo: false }), true],
    [() => pedir('eva', '(41) 98888-1234'), true],
    [() => pedir('ana', '(41) 98888-7011'), true],
    [() => pedir('eva', '(41) 98888-7011'), false],
    [() => server.update('eva', eva, { celular: '41988887011' }), false],
    [() => server.remove('eva', eva), false],
    [() => server.set('eva', eva, { uid: 'eva', tipo: 'Cliente', celular: '(41) 98888-7012' }), true],
    [() => server.update('ana', eva, { celular: '(41) 98888-7013' }), false],
    // Whom the staff has entered with it.
    [() => documents.set(`${USUARIOS}/bia`, { id: 'bia', celular: '(41) 98888-7014', tipo: 'Cliente' }), false],
    [() => server.update('eva', eva, { celular: '(41) 98888-7014' }), true],
    [() => pedir('eva', '(41) 98888-7014'), true],
    // Nor does anybody on the staff tell that, who may also call her one who has signed up herself, or write her number otherwise.
    [() => server.update('ana', eva, { celular: '(41) 98888-7013' }), false],
    [() => server.update('leo', `${USUARIOS}/bia`, { uid: 'bia', id: null, celular: '41 98888-7014 ' }), false],
    [() => server.update('ana', eva, { celular: '(41) 98888-7014' }), true],
  ];
  documents.set(eva, { uid: 'eva', nome: 'Eva', celular: '(41) 98888-1234', tipo: 'Cliente' });
  for (const [i, [faz, novo]] of passos.entries()) {
    await faz();
    // `Boolean` is needed because the flag is missing at first, and the whole document is after
    // eva has removed it.
    assert.equal(Boolean(documents.get<Data>(eva)?.['celularNovo']), novo, `step ${i}`);
  }
  // Nor does the first order of whoever signs up with the number of another customer, also where the staff enters it.
  for (const [uid, celular, novo] of [
    ['rui', '(41) 98888-7014', true],
    ['lia', '(41) 98888-7015', false],
  ] as const) {
    documents.set(`${USUARIOS}/${uid}`, { uid, celular, tipo: 'Cliente' });
    pedir('ana', celular, uid);
    // Compared without `Boolean`: for lia a stored `false` is expected, and a missing flag would
    // fail.
    assert.equal(documents.get<Data>(`${USUARIOS}/${uid}`)!['celularNovo'], novo, uid);
  }

  function pedir(quem: string, celular: string, uid = 'eva'): void {
    const pedido = {
      cliente: { uid, celular },
      cliente_solicitou: quem === uid,
      produtos: [],
      valor_total: 0,
    };
    documents.set(`locais/centro/pedidos/${documents.newId()}`, { ...pedido, status: 'Finalizado' });
  }
});
