/*
 * Exercises the staff's editor and the rules for accounts behind it, through the HTTP routes and
 * through direct writes and removals of documents in the name of a given user. One server serves
 * all the tests, with the units 'centro' and 'norte', both managed by 'ana'. Documents and
 * accounts stay from test to test, so the people hired have different addresses, and a uid is read
 * from the account once the hiring has made it.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { isPassword } from '../../auth/passwords';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  for (const local of ['centro', 'norte']) {
    server.platform.documents.set(`locais/${local}`, { id: local });
    addManager(server, local, 'ana');
  }
});

after(() => server.stop());

/**
 * The capital letter in the address is meant: accounts are stored and found by the address in
 * lower case.
 */
const caio = {
  nome: 'Caio',
  email: 'Caio@cantina.com',
  tipo: 'Garçom',
  permissoes: { menu: ['Pedidos'], pedidos: [] as string[] },
};

/**
 * An empty `senha` leaves the password as it is, and then only a change of address counts as a
 * change of credentials.
 */
const salvar = (uid: string, method: 'POST' | 'PUT', usuario: object, senha = '') =>
  server.call(method, '/api/usuarios', { local: 'centro', senha, usuario }, uid);
const contaDe = (email: string) => server.platform.accounts.find('email', email)!;
const lido = (uid: string, local = 'centro') => server.platform.documents.get(`locais/${local}/usuarios/${uid}`);

test('the management hires, changes permissions and passwords, and nobody raises himself', async () => {
  // `administrador` and `qntPedidos` are not for the editor to decide, so what is sent for them
  // must not reach the document.
  const novo = { ...caio, locais: ['centro', 'norte'], administrador: true, qntPedidos: 9 };
  assert.equal((await salvar('ana', 'POST', novo, 'segredo1')).status, 200);
  const { uid } = contaDe('caio@cantina.com');
  assert.partialDeepStrictEqual(lido(uid), { uid, empresa: true, tipo: 'Garçom', qntPedidos: 0 });
  assert.equal(lido(uid)?.['administrador'], undefined);
  assert.ok(lido(uid, 'norte')?.['empresa']);

  const permissoes = { menu: ['Pedidos', 'Equipe'], pedidos: [] };
  // Leaving 'norte' out of `locais` takes him out of that unit, and his document there is removed.
  const alterado = { ...caio, uid, permissoes, locais: ['centro'] };
  assert.equal((await salvar('ana', 'PUT', alterado, 'segredo2')).status, 200);
  assert.deepEqual(lido(uid)?.['permissoes'], permissoes);
  assert.equal(lido(uid, 'norte'), undefined);
  assert.ok(await isPassword('segredo2', contaDe('caio@cantina.com').passwordHash!));

  // He would take money out of the drawer under the name of a colleague.
  for (const quem of [uid, 'ana']) await server.update(quem, `locais/centro/usuarios/${quem}`, { nome: 'Eva' });
  assert.deepEqual([lido(uid)?.['nome'], lido('ana')?.['nome']], ['Caio', 'Eva']);

  const { tokens } = server.platform;
  // This sign-in on another device is made before he changes his own password, and must be worth
  // nothing afterwards.
  const noutroAparelho = tokens.identity(contaDe('caio@cantina.com'), 'password', 1);
  assert.equal((await salvar(uid, 'PUT', alterado, 'segredo3')).status, 200);
  assert.equal(tokens.authenticate(noutroAparelho), null);
  assert.ok(contaDe('caio@cantina.com').goesOn);

  // Under her name, too, once he knows her password.
  const gil = { ...caio, nome: 'Gil', email: 'gil@cantina.com', permissoes: { menu: ['Pedidos'], pedidos: [] } };
  // He may hire because he has 'Equipe' himself, and Gil gets only 'Pedidos', which he has too.
  assert.equal((await salvar(uid, 'POST', gil, 'segredo1')).status, 200);
  const doGil = { ...gil, uid: contaDe(gil.email).uid };
  // Nothing but the password differs here, so the refusal comes from the rule that only the
  // management changes a colleague's credentials.
  assert.deepEqual((await salvar(uid, 'PUT', doGil, 'segredo2')).answer, { msg: 'Só a gerência pode fazer isso.' });

  // He would make himself a manager, add 'DRE' to his own rights, and turn a manager into a
  // waiter.
  const recusados = [
    { ...caio, uid, tipo: 'Gerência', permissoes },
    { ...caio, uid, permissoes: { menu: ['Pedidos', 'Equipe', 'DRE'], pedidos: [] } },
    { ...caio, uid: 'ana', email: 'ana@cantina.com' },
  ];
  for (const usuario of recusados) assert.notEqual((await salvar(uid, 'PUT', usuario)).status, 200);
  // Rui has no document in this unit, so he is refused before his request is looked at any
  // further.
  assert.equal((await salvar('rui', 'POST', caio, 'segredo1')).status, 403);
});

test('whoever was invited at a mistyped address does not come in once it is put right', async () => {
  const jo = { ...caio, nome: 'Jo', email: 'jo@cantina.con' };
  assert.equal((await salvar('ana', 'POST', jo, 'segredo1')).status, 200);
  const conta = contaDe(jo.email);
  // The link is made before the address is corrected. The correction sends no password, so the
  // change of address alone must make the link useless.
  const convite = server.platform.passwordLinks.create(conta, 60);
  assert.equal((await salvar('ana', 'PUT', { ...jo, uid: conta.uid, email: 'jo@cantina.com' })).status, 200);
  const body = new URLSearchParams({ senha: 'intruso1' });
  assert.equal((await fetch(convite, { method: 'POST', body })).status, 400);
});

test('a lost answer can be asked for again, and whoever was dismissed stays away until he is hired again', async () => {
  const eva = { ...caio, nome: 'Eva', email: 'eva@cantina.com', locais: ['centro', 'norte'] };
  assert.equal((await salvar('ana', 'POST', eva, 'segredo1')).status, 200);
  // Otherwise anybody who looks after the staff could try out a manager's password.
  for (const senha of ['segredo1', 'palpite1']) assert.equal((await salvar('ana', 'POST', eva, senha)).status, 200);
  // One field differs, so this is no repetition but a second person at an address in use.
  assert.equal((await salvar('ana', 'POST', { ...eva, nome: 'Eva Sá' }, 'segredo1')).status, 409);

  const { uid } = contaDe(eva.email);
  assert.equal(await server.remove('ana', `locais/centro/usuarios/${uid}`), 'ok');
  assert.deepEqual(lido(uid, 'norte')?.['locais'], ['norte']);
  // Her account is known and was made here, so she is hired into it again. The password sent now
  // is not used, as only a new account takes it.
  assert.equal((await salvar('ana', 'POST', eva, 'segredo2')).status, 200);
  assert.deepEqual(lido(uid)?.['locais'], ['centro', 'norte']);

  // Nor does it help her that somebody writes strange things about her where she is a customer.
  const { documents } = server.platform;
  // As a customer of 'norte' she has a document there that the removal from 'centro' comes across,
  // and a `locais` that is no list must not make it fail.
  documents.set(`locais/norte/usuarios/${uid}`, { uid, nome: 'Eva', tipo: 'Cliente' });
  assert.equal(await server.update('ana', `locais/norte/usuarios/${uid}`, { locais: 5 }), 'ok');
  assert.equal(await server.remove('ana', `locais/centro/usuarios/${uid}`), 'ok');
});

test('nobody gives a new password to somebody who also orders there, and so could order in his name', async () => {
  const { documents } = server.platform;
  const leo = { ...caio, nome: 'Leo', email: 'leo@cantina.com' };
  await salvar('ana', 'POST', leo, 'segredo1');
  const { uid } = contaDe(leo.email);
  const caminho = `locais/centro/usuarios/${uid}`;
  const mudar = async () => (await salvar('ana', 'PUT', { ...leo, uid }, 'segredo2')).status;
  assert.equal(await mudar(), 200);
  // One card in any unit is enough to make the account her own customer's, whose password others
  // cannot change.
  documents.set(`${caminho}/cartoes/visa`, { id: 'visa' });
  assert.equal(await mudar(), 403);
  documents.remove(`${caminho}/cartoes/visa`);
  // He was dismissed, and has come as a customer until he was hired again.
  await server.remove('ana', caminho);
  assert.equal(await server.set(uid, caminho, { uid, nome: 'Leo', tipo: 'Cliente' }), 'ok');
  // No password is needed, as the account exists. Hiring finds his customer document and notes
  // that the account was his own, so the next change is refused although he has no card.
  assert.equal((await salvar('ana', 'POST', leo)).status, 200);
  assert.equal(await mudar(), 403);
});

test('a member whose deliverer was deleted does not wait for orders that nobody can give to him', async () => {
  const { documents } = server.platform;
  documents.set('locais/centro/entregadores/edu', { id: 'edu', nome: 'Edu' });
  const edu = {
    ...caio,
    nome: 'Edu',
    email: 'edu@cantina.com',
    tipo: 'Entregador',
    entregador: { id: 'edu', nome: 'Edu' },
  };
  assert.equal((await salvar('ana', 'POST', edu, 'segredo1')).status, 200);
  assert.equal(await server.remove('ana', 'locais/centro/entregadores/edu'), 'ok');
  // The member keeps his document and his role; only the reference to the deliverer is emptied.
  assert.equal(lido(contaDe(edu.email).uid)?.['entregador'], null);
});

test('the business keeps somebody who can hire, and nobody removes himself', async () => {
  const { documents } = server.platform;
  const lugar = (uid: string) => `locais/sul/usuarios/${uid}`;
  documents.set('locais/sul', { id: 'sul', nome: 'Sul' });
  addManager(server, 'sul', 'bia');
  // The requests start from her stored document, so each differs from it only in what the test
  // changes.
  const bia = { ...documents.get<{ permissoes: object }>(lugar('bia'))!, email: 'bia@cantina.com' };
  server.platform.accounts.create({ uid: 'bia', email: bia.email, emailVerified: true });
  const mudar = (uid: string, usuario: object, method = 'PUT') =>
    server.call(method, '/api/usuarios', { local: 'sul', senha: '', usuario }, uid);

  // The only manager.
  const semEquipe = { ...bia, permissoes: { menu: ['Pedidos'], pedidos: [] } };
  // Losing the role or losing 'Equipe' is each enough for a refusal: the last person who can hire
  // needs both.
  for (const usuario of [{ ...bia, tipo: 'Garçom' }, semEquipe])
    assert.equal((await mudar('bia', usuario)).status, 400);
  // With a second manager the business would still have somebody, and yet she cannot remove
  // herself.
  addManager(server, 'sul', 'rui');
  assert.match(await server.remove('bia', lugar('bia')), /excluir a si mesmo/);
  // Into a unit where she has nothing to say.
  assert.equal((await mudar('bia', { ...bia, locais: ['sul', 'centro'] })).status, 403);

  // An attendant who looks after the staff.
  documents.set(lugar('leo'), { ...bia, uid: 'leo', tipo: 'Atendimento' });
  assert.match(await server.remove('leo', lugar('bia')), /Só a gerência/);
  // Hiring at the address of a present member is a conflict, so this cannot serve to change her
  // role.
  assert.equal((await mudar('leo', { ...bia, tipo: 'Garçom', uid: undefined }, 'POST')).status, 409);

  assert.equal(await server.remove('rui', lugar('leo')), 'ok');
  assert.equal(await server.remove('rui', lugar('bia')), 'ok');
});

test('an account that a stranger opened with the address does not become one of the staff', async () => {
  const { accounts } = server.platform;
  // The account is made without a verified address and not by the business, which is why hiring is
  // refused until the address is verified.
  const { uid } = accounts.create({ email: 'lia@cantina.com' });
  const lia = { ...caio, nome: 'Lia', email: 'lia@cantina.com' };
  // No mail goes out here, by which she could prove that the address is hers.
  const { status, answer } = await salvar('ana', 'POST', lia, 'segredo1');
  assert.deepEqual([status, answer['msg']], [409, 'Este e-mail já tem uma conta. Cadastre a pessoa com outro.']);
  assert.equal(lido(uid), undefined);
  accounts.save({ ...contaDe('lia@cantina.com'), emailVerified: true });
  assert.equal((await salvar('ana', 'POST', lia, 'segredo1')).status, 200);
  // She has her cards there.
  assert.equal((await salvar('ana', 'PUT', { ...lia, uid }, 'segredo1')).status, 403);
  // Without a new password or address only her role changes, and that the business may decide.
  assert.equal((await salvar('ana', 'PUT', { ...lia, uid, tipo: 'Produção' })).status, 200);
  // Neither the hiring nor the refused change has put the business's password on her account.
  assert.equal(contaDe('lia@cantina.com').passwordHash, undefined);
});

test('a customer entered by the staff gets the account of his phone, which is never that of one of the staff', async () => {
  // She registers whom her receipts name. An older app has stored as null that nothing else was granted.
  const permissoes = { menu: ['Notas Fiscais'], pedidos: null };
  const bia = { uid: 'bia', nome: 'Bia', empresa: true, tipo: 'Atendimento', permissoes };
  server.platform.documents.set('locais/centro/usuarios/bia', bia);
  const cadastrar = async (numero = '(41) 99999-0000') => {
    const corpo = { localId: 'centro', numero, nome: 'Rui' };
    return (await server.call('POST', '/api/cadastro-manual-cliente/uid', corpo, 'bia')).answer;
  };
  // The business has to ask for this message, and its name opens the text.
  server.platform.documents.update('locais/centro', { nome: 'Cantina', 'config.enviarAcessoCadastro': true });
  const { cadastrado, uid } = await cadastrar();
  assert.equal(cadastrado, true);
  assert.match(server.platform.outbox.list()[0]!.text, /^Cantina: agora você também.* http\S+\/\w+$/);
  assert.equal(server.platform.accounts.find('phone', '+5541999990000')?.uid, uid);
  const rui = { uid, nome: 'Rui', tipo: 'Cliente' };
  assert.equal(await server.set('bia', `locais/centro/usuarios/${String(uid)}`, rui), 'ok');
  // The number is known by now, so nobody is registered again. The uid is given for a customer,
  // but null for one of the staff.
  for (const tipo of ['Cliente', 'Garçom']) {
    server.platform.documents.set(`locais/centro/usuarios/${String(uid)}`, { tipo });
    assert.deepEqual(await cadastrar(), { cadastrado: false, conhecido: tipo === 'Cliente' ? uid : null });
  }
  // The two repeated requests have sent nothing.
  assert.equal(server.platform.outbox.list().length, 1);
  // Whoever enters half the town sends messages to few of them.
  for (let i = 0; i < 40; i++) assert.equal((await cadastrar(String(41_98888_0000 + i)))['cadastrado'], true);
  assert.equal(server.platform.outbox.list().length, 30);
});
