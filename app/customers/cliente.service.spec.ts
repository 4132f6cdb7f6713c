/*
 * Runs `ClienteService` against a test shop entered as a manager who may see customers. The tests
 * share one shop and one service, so stored customers and the setting `criarAcessoCadastroManual`
 * carry over from one test to the next, and their order matters. Documents written straight to the
 * platform stand for changes that did not go through the service; results are mostly read back
 * with `buscar`.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom, map, tap } from 'rxjs';
import { Shop } from '../../test/shop';
import { novoCliente, type Permissoes, type Usuario } from '../accounts/usuario';
import type { Endereco } from '../core/business-document/endereco';
import type { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { ClienteService } from './cliente.service';

let shop: Shop;
let clientes: ClienteService;
let localService: LocalService;

before(async () => {
  shop = await Shop.open();
  const permissoes: Permissoes = { menu: ['Clientes'], pedidos: [] };
  const visita = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true, permissoes });
  // The service gets this same `localService`, so a test that waits on its `local$` waits for the
  // state that the service itself works with.
  ({ localService } = visita);
  clientes = new ClienteService(visita.nuvem, localService, new Http());
});
after(() => shop.close());

it('enters a customer under a key of his own, and nobody without a name', async () => {
  const semNome: Usuario = { nome: '' };
  // Returns before a key is made, so the object stays without an `id`.
  await clientes.cadastrar(semNome);
  assert.equal(semNome.id, undefined);
  const bruno: Usuario = { ...novoCliente(), nome: 'Bruno', celular: '(41) 98888-1111' };
  await clientes.cadastrar(bruno);
  const { id, uid, tipo, score, email } = (await clientes.buscar(bruno.id!))!;
  assert.deepEqual([id, uid, tipo, score, email], [bruno.id, null, 'Cliente', 0, null]);
});

it('finds a customer whom the business knows by his phone, and adds only what was missing', async () => {
  const { accounts, documents } = shop.platform;
  documents.update('locais/cantina', { 'config.criarAcessoCadastroManual': true });
  // The change reaches the service through the live document of the business. Without this wait
  // `cadastrar` could still see the old setting and skip the account.
  await firstValueFrom(localService.local$.pipe(filter((local) => Boolean(local?.config?.criarAcessoCadastroManual))));
  const { uid } = accounts.create({ phone: '+5541977776666' });
  const casa = { logradouro: 'Rua A', numero: '1', padrao: true };
  const rui = { uid, nome: 'Rui Barros', tipo: 'Cliente', score: 30, cpf: '52998224725', enderecos: [casa] };
  // No `celular` is stored here, so a search by number would not find him. Only the account
  // created with this phone leads to the document.
  documents.set(`locais/cantina/usuarios/${uid}`, rui);
  const trabalho = { logradouro: 'Rua B', numero: '2', padrao: true };
  const digitado = { ...novoCliente(), nome: 'Rui', celular: '(41) 97777-6666', cnpj: '11222333000181' };
  await clientes.cadastrar(Object.assign(digitado, { enderecos: [casa, trabalho] }));
  assert.equal(digitado.uid, uid);
  // `casa` is known and not added twice. `trabalho` is added but loses its `padrao`, since a
  // customer who already has addresses keeps his default.
  const enderecos = [casa, { ...trabalho, padrao: false }];
  assert.partialDeepStrictEqual(await clientes.buscar(uid), { ...rui, enderecos });
  // The stored CPF keeps out the typed CNPJ: these two are filled in only when both are missing.
  assert.equal((await clientes.buscar(uid))!.cnpj, undefined);
});

it('keeps one customer for a phone, also without accounts for all', async () => {
  shop.platform.documents.update('locais/cantina', { 'config.criarAcessoCadastroManual': false });
  await firstValueFrom(localService.local$.pipe(filter((local) => !local?.config?.criarAcessoCadastroManual)));
  const novo = () => ({ ...novoCliente(), nome: 'Lia', celular: '(41) 96666-5555' });
  const lia = novo();
  assert.equal(await clientes.cadastrar(lia), undefined);
  const outra = { ...novo(), nome: 'Lia Sá', inscricaoEstadual: '123' };
  // The number leads to Lia, who has no `uid` and so counts as entered by the staff. Her stored
  // name stays, and only `inscricaoEstadual` is added.
  assert.equal((await clientes.cadastrar(outra))?.nome, 'Lia');
  assert.equal(outra.id, lia.id);
  assert.partialDeepStrictEqual(await clientes.buscar(lia.id!), { nome: 'Lia', inscricaoEstadual: '123' });
});

it('tells nobody about a customer who has only typed her phone', async () => {
  const { accounts, documents } = shop.platform;
  const celular = '(41) 95555-4444';
  // Both documents carry the same typed number, but only the second account was created with that
  // phone. Only there may the new entry take over the existing `uid`.
  for (const conta of [{ email: 'estranho@cantina.com' }, { phone: '+5541955554444' }]) {
    const { uid } = accounts.create(conta);
    documents.set(`locais/cantina/usuarios/${uid}`, { uid, nome: 'Nina', tipo: 'Cliente', celular });
    const nina: Usuario = { ...novoCliente(), nome: 'Nina', celular, enderecos: [{ logradouro: 'Rua C' } as Endereco] };
    await clientes.cadastrar(nina);
    assert.equal(nina.uid === uid, 'phone' in conta);
    // Removes the entry under whichever key it got. Left in place, the first one would have no
    // `uid`, would count as entered by the staff, and would be matched by its number in the second
    // round.
    documents.remove(`locais/cantina/usuarios/${nina.uid ?? nina.id}`);
  }
});

it('changes what it is given, but neither balances nor permissions, which have writers of their own', async () => {
  const carla: Usuario = { ...novoCliente(), nome: 'Carla' };
  await clientes.cadastrar(carla);
  shop.platform.documents.set(`locais/cantina/usuarios/${carla.id}`, { ...carla, score: 50 });
  // `carla` still carries the score of a new customer, 0. If `atualizar` wrote it, the stored 50
  // would be lost.
  await clientes.atualizar({ ...carla, nome: 'Carla Dias', permiteVendaPrazo: true });
  // Fourteen digits are more than eleven, so the number goes to `cnpj`, with its punctuation.
  await clientes.atualizarDocCliente(carla.id!, '12.345.678/0001-95');
  const { nome, score, permiteVendaPrazo, cnpj } = (await clientes.buscar(carla.id!))!;
  assert.deepEqual([nome, score, permiteVendaPrazo, cnpj], ['Carla Dias', 50, undefined, '12.345.678/0001-95']);
});

it('lists every customer by name, whatever his key', async () => {
  const { documents } = shop.platform;
  // The keys begin with a hyphen, a digit, a capital, an underscore and a small letter, so a
  // listing that covered only some ranges of keys would come out short.
  const nomes = { '-a': 'Zeca', '2b': 'Íris', Kc: 'ivo', _d: 'Nina', zz: 'Otto' };
  for (const [id, nome] of Object.entries(nomes))
    documents.set(`locais/cantina/usuarios/${id}`, { id, nome, tipo: 'Cliente', email: 'lista' });
  // What the device knows already comes first.
  const daLista = clientes.clientes$.pipe(map((todos) => todos.filter(({ email }) => email)));
  // Earlier lists may hold fewer of the five, so the test waits for the full one.
  const todos = await firstValueFrom(daLista.pipe(filter(({ length }) => length === 5)));
  assert.deepEqual(
    todos.map(({ nome }) => nome),
    ['Íris', 'ivo', 'Nina', 'Otto', 'Zeca'],
  );
});

it('has a long register at once, with all that is stored, and then follows each customer in it', async () => {
  const { documents } = shop.platform;
  // Milliseconds, a negative fraction and a null are values that a bulk read could alter. The last
  // check compares them with a single read of such a document.
  const dataCadastro = new Date('2026-03-01T12:30:15.250Z');
  const enderecos = [{ logradouro: 'Rua A', latitude: -25.5, padrao: true, complemento: null }];
  documents.together(() => {
    for (let i = 0; i < 700; i++) {
      const uid = `longo${i}`;
      const cliente = { uid, nome: `Longo ${i}`, tipo: 'Cliente', email: 'longo', score: 3, dataCadastro, enderecos };
      documents.set(`locais/cantina/usuarios/${uid}`, cliente);
    }
  });
  const longo$ = clientes.buscarTodos().pipe(map((todos) => todos.filter(({ email }) => email === 'longo')));
  const listas: Usuario[][] = [];
  const comNome = (nome: string) => (lista: Usuario[]) => lista.length === 700 && lista.some((um) => um.nome === nome);
  const mudancas = firstValueFrom(
    longo$.pipe(
      tap((lista) => listas.push(lista)),
      filter(comNome('De fora')),
    ),
  );
  // `buscarTodos` is not shared, so this is a reading of its own. It holds back the changes below
  // until a list has been delivered.
  await firstValueFrom(longo$);
  await clientes.atualizar({ uid: 'longo7', nome: 'Daqui' });
  documents.update('locais/cantina/usuarios/longo500', { nome: 'De fora' });
  // One and the same list must show both changes: the one made through the service and the one
  // made directly in the store. `comNome` also demands that all 700 customers are still there.
  assert.ok(comNome('Daqui')(await mudancas));
  assert.deepEqual(
    listas[0]!.find(({ uid }) => uid === 'longo8'),
    await clientes.buscar('longo8'),
  );
});

it('sorts names as a dictionary does', () => {
  // The customer without a name gets an empty one and comes first. Neither the small letter of
  // "abel" nor the accent of "Ávila" moves them behind "Bruno".
  const nomes = clientes.ordenar([{ nome: 'Bruno' }, { nome: 'abel' }, {}, { nome: 'Ávila' }])!.map(({ nome }) => nome);
  assert.deepEqual(nomes, ['', 'abel', 'Ávila', 'Bruno']);
  assert.equal(clientes.ordenar([]), undefined);
});
