/*
 * Runs the coupon rules against a whole test platform, from the making of a coupon to its use in
 * orders and the search by its code. The tests share one server and the coupon "dez", and each
 * starts from what the one before has left, so their order matters. What a person does goes
 * through the server, which answers "ok" or the words of the refusal. Writing to the documents
 * directly sets the scene or stands for the business, and uses are counted then too.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Cupom } from '../../../app/customers/cupom';
import type { Pedido } from '../../../app/orders/record/pedido';
import { eventually } from '../../test/eventually';
import { openKitchen, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;
const CUPOM = 'locais/centro/cupons_desconto/dez';
/**
 * Ten percent, so that an order of 10 costs 9 with it, as in the orders below.
 */
const novo = { on: true, tipo: 'Cupom', codigo: 'DEZ', tipoValor: 'Porcentagem', valorDesconto: 10, notificacao: true };

before(async () => {
  server = await TestPlatform.start();
  addManager(server, 'centro', 'ana');
  const { documents, timetable } = server.platform;
  timetable.start();
  // The dotted key replaces the menu alone and leaves the other permissions of the manager as they
  // were.
  documents.update('locais/centro/usuarios/ana', { 'permissoes.menu': ['Equipe', 'Cupons de Desconto'] });
  documents.set('locais/centro', { nome: 'Cantina' });
  openKitchen(server, 'centro');
  // The uses recorded further down take the name and telephone number of Rui from here or from his
  // order.
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', celular: '(41) 98888-0000', tipo: 'Cliente' });
});
after(() => server.stop());

/**
 * One document for each recorded use; it is removed when the use is given back.
 */
const usos = () => server.platform.documents.find(`${CUPOM}/clientes`);
const cupom = () => server.platform.documents.get<Cupom>(CUPOM)!;

test('a new coupon is dated and announced, and announced again each time that the staff asks for it', async () => {
  // The 7 sent along must not survive: a new coupon is set to 0 uses, whatever its maker claims.
  assert.equal(await server.set('ana', CUPOM, { ...novo, qntUtilizado: 7 }), 'ok');
  assert.partialDeepStrictEqual(cupom(), { qntUtilizado: 0 });
  assert.ok(cupom().cadastro);
  const { outbox } = server.platform;
  const avisados = (vezes: number) => eventually(() => assert.equal(outbox.list().length, vezes));
  await avisados(1);
  // Twice, because a request is noticed only if the flag was put back to false after the one
  // before.
  for (const vezes of [2, 3]) {
    await server.update('ana', CUPOM, { notificarDenovo: true });
    await avisados(vezes);
  }
  const avisos = outbox.list();
  assert.match(avisos[0]!.text, /Você ganhou 10% de desconto, com o código DEZ/);
  assert.partialDeepStrictEqual(avisos[0]!.data, { tipo: 'cupom', cupomId: 'dez' });
});

test('one coupon without a code is active at a time, whoever saves another', async () => {
  // Without an announcement, so the outbox gets nothing from these.
  const automatico = { ...novo, tipo: 'Automático', codigo: null, notificacao: false };
  const salvar = (id: string, mudanca: object) =>
    server.set('ana', `locais/centro/cupons_desconto/${id}`, { ...automatico, id, ...mudanca });
  assert.equal(await salvar('a1', {}), 'ok');
  assert.match(await salvar('a2', {}), /Já possui cupom de desconto automático!/);
  // Only a coupon that is on counts as active, so a second one may be stored switched off.
  assert.equal(await salvar('a2', { on: false }), 'ok');
  // The active one can still be edited: it was in force before the change, so the search for
  // others is skipped. It stays on for the rest of the tests.
  assert.equal(await salvar('a1', { valorDesconto: 5 }), 'ok');
});

test('an order uses its coupon once, and gives it back when the customer takes it off', async () => {
  const pedido = 'locais/centro/pedidos/a';
  const comCupom = { cupomId: 'dez', cupom: 1, valor_total: 9 };
  // Saved like this the order does not count yet, so the coupon is still unused.
  await server.set('rui', pedido, orderOf('rui', 10, comCupom));
  assert.equal(cupom().qntUtilizado, 0);
  const semCupom = { cupomId: null, cupom: null, valor_total: 10, status: 'Novo' };
  // Placed without the coupon, then with it, then moved between two statuses: after four saves the
  // count must be 1.
  for (const mudanca of [semCupom, comCupom, { status: 'Agendado' }, { status: 'Novo' }]) {
    assert.equal(await server.update('rui', pedido, mudanca), 'ok');
  }
  assert.equal(cupom().qntUtilizado, 1);
  // Ana has saved the coupon three times by now, but each name is kept once.
  assert.deepEqual(server.platform.documents.get<Pedido>(pedido)!.autoresDoCupom, ['Ana']);
  assert.partialDeepStrictEqual(usos(), [{ uid: 'rui', nome: 'Rui', celular: '(41) 98888-0000' }]);
  // Taking the coupon off an order that counts lowers the number and removes the record of the use
  // together.
  assert.equal(await server.update('rui', pedido, { cupomId: null, cupom: null, valor_total: 10 }), 'ok');
  assert.deepEqual([cupom().qntUtilizado, usos()], [0, []]);
});

test('a coupon for one use is used once, whatever is done with it in between', async () => {
  const { documents } = server.platform;
  documents.update(CUPOM, { limiteUso: 1 });
  const comCupom = { cupomId: 'dez', cupom: 1, valor_total: 9 };
  const colocar = (id: string) => server.update('rui', `locais/centro/pedidos/${id}`, { status: 'Novo' });
  // All three bear the coupon before any is placed, so the limit has to be checked again when each
  // becomes "Novo".
  for (const id of ['b', 'c', 'd'])
    await server.set('rui', `locais/centro/pedidos/${id}`, orderOf('rui', 10, comCupom));
  assert.deepEqual([await colocar('b'), await colocar('c')], ['ok', 'Limite de uso alcançado para este cupom!']);
  // In two steps: first the order at its full price, and the discount later.
  await server.update('rui', 'locais/centro/pedidos/d', { valor_total: 10, cupom: 0 });
  // The order still has its cupomId although the discount is 0, and it is the id that takes a use.
  assert.match(await colocar('d'), /Limite de uso/);
  // An order that the shop refuses has used nothing.
  documents.update('locais/centro/pedidos/b', { status: 'Rejeitado' });
  assert.deepEqual([cupom().qntUtilizado, usos()], [0, []]);
  // The one use given back by the refused order is free again, and this order takes it.
  assert.equal(await colocar('c'), 'ok');
  // The limit is lifted so that the next refusal can only come from the coupon being off.
  documents.update(CUPOM, { limiteUso: null, on: false });
  assert.match(await colocar('d'), /Não foi possível utilizar o cupom/);
});

test('whoever may use a coupon once has it once for his account, and for his phone on whatever device', async () => {
  server.platform.documents.update(CUPOM, { on: true, limiteUsoCliente: 1 });
  // Saves the order first and places it afterwards; only the answer to the placing is returned.
  // With the usual id, a second call for the same person would write over his first order.
  const pedir = async (uid: string, celular: string, id = `de-${uid}`) => {
    const caminho = `locais/centro/pedidos/${id}`;
    const cliente = { uid, nome: 'Nina', celular };
    await server.set(uid, caminho, orderOf(uid, 10, { cupomId: 'dez', cupom: 1, valor_total: 9, cliente }));
    return server.update(uid, caminho, { status: 'Novo' });
  };
  assert.equal(await pedir('visita-a', '(41) 97777-1111'), 'ok');
  assert.match(await pedir('visita-b', '(41) 97777-1111'), /Limite de uso/);
  // Nor is it there again once the staff has tidied up.
  assert.equal(await server.remove('ana', 'locais/centro/pedidos/de-visita-a'), 'ok');
  // Deleting the order leaves the record of its use in place, so the same account and phone are
  // still known.
  assert.match(await pedir('visita-a', '(41) 97777-1111', 'outro'), /Limite de uso/);
  // A new phone does not help, as the account is the same.
  assert.match(await pedir('visita-a', '(41) 97777-4444', 'de-outro-celular'), /Limite de uso/);
  assert.equal(await pedir('visita-c', '(41) 97777-2222'), 'ok');
  const trocar = (celular: string) =>
    server.update('visita-c', 'locais/centro/pedidos/de-visita-c', { cliente: { uid: 'visita-c', celular } });
  // This number already belongs to the use of visita-a, so changing the phone later is no way
  // around the limit.
  assert.match(await trocar('(41) 97777-1111'), /Limite de uso/);
  // The use is recorded anew under the new number, which is why visita-e is refused with it next.
  assert.equal(await trocar('(41) 97777-3333'), 'ok');
  assert.match(await pedir('visita-e', '(41) 97777-3333'), /Limite de uso/);
  // None of these is a number to call: two are too short, and in the last all digits after the
  // area code are the same.
  for (const nenhum of ['', '1', '(41) 99999-9999'])
    assert.match(await pedir('visita-d', nenhum), /informe o seu celular/);

  // Whoever thinks up a phone still has to say where he lives, and finds his door however he writes it.
  for (const endereco_entrega of [
    { logradouro: 'Rua Sete', numero: '7', complemento: 'Apto 31', bairro: 'Centro' },
    { logradouro: 'R. sete ', numero: '7', complemento: 'ap. 31', bairro: 'centro' },
  ]) {
    // The door is recorded only for a delivery, and only while the coupon counts its customers, as
    // the limit of 1 makes it do.
    const emCasa = { status: 'Novo', tipo: 'Entregar', cupomId: 'dez', cliente: { nome: 'Zeca' }, endereco_entrega };
    // The district serves as the id; "Centro" and "centro" differ, so these are two orders.
    server.platform.documents.set(`locais/centro/pedidos/${endereco_entrega.bairro}`, emCasa);
  }
  // Uses without a door are dropped. Both spellings must come out alike, or the same home would
  // pass for two.
  assert.deepEqual(
    usos().flatMap(({ porta }) => porta ?? []),
    ['sete 31 7', 'sete 31 7'],
  );

  server.platform.documents.update(CUPOM, { limiteUsoCliente: null, primeiraCompra: true });
  // The first has bought with this account, the second shares only the phone of an earlier use,
  // and the third gives no phone.
  const jaComprou: [uid: string, celular: string, recusa: RegExp][] = [
    ['visita-c', '(41) 97777-5555', /primeiro pedido/],
    ['visita-f', '(41) 97777-3333', /primeiro pedido/],
    ['visita-g', '', /informe o seu celular/],
  ];
  for (const [uid, celular, recusa] of jaComprou) assert.match(await pedir(uid, celular, `novo-${uid}`), recusa);
  // Switched off again, since the next test begins with no code to be found.
  server.platform.documents.update(CUPOM, { on: false, primeiraCompra: false });
});

test('a customer finds a coupon by its code, and cannot try them all', async () => {
  const { documents } = server.platform;
  const perguntar = (codigo: string) => server.call('POST', '/api/cupons/codigo', { localId: 'centro', codigo }, 'rui');
  const existem = async () => (await server.call('GET', '/api/cupons/existem?localId=centro')).answer['existem'];
  // The automatic coupon is still on, but has no code and so does not count here.
  assert.equal(await existem(), false);
  documents.update(CUPOM, { on: true });
  assert.equal(await existem(), true);
  // Capitals do not matter: "dez" finds the code DEZ. A right guess is forgiven and uses up no
  // attempt.
  assert.deepEqual(
    [await perguntar('dez'), await perguntar('onze')].map(({ answer }) => answer['id']),
    ['dez', null],
  );
  // Begins at 1 because "onze" was already wrong. With 49 more the limit of 50 is reached, and the
  // next question is turned away.
  let erradas = 1;
  while ((await perguntar('doze')).status === 200) erradas++;
  assert.equal(erradas, 50);
});
