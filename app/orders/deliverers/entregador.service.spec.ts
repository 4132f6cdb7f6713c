/*
 * Tries the deliverer service against a shop that is opened once and shared by the tests, with a
 * manager signed in whose menu permission covers deliverers. The tests build on one another's
 * data: the first expects exactly two names, so it has to run before a Caio is registered.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom, map, skip } from 'rxjs';
import { Shop } from '../../../test/shop';
import type { Entregador } from './entregador';
import { EntregadorService } from './entregador.service';

let shop: Shop;
let entregadorService: EntregadorService;

before(async () => {
  shop = await Shop.open();
  const permissoes = { menu: ['Entregadores' as const], pedidos: [] };
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  entregadorService = new EntregadorService(localService);
});
after(() => shop.close());

it('lists deliverers by name and follows what others change', async () => {
  const nomes = entregadorService.listar().pipe(map((lista) => lista.map(({ nome }) => nome)));
  // Subscribes before anything is written and passes over shorter lists, so it settles when both
  // names are there. Bruno goes in first to prove that the order comes from the name.
  const doisNomes = firstValueFrom(nomes.pipe(filter(({ length }) => length === 2)));
  await entregadorService.cadastrar({ nome: 'Bruno', celular: null, codigo: null });
  await entregadorService.cadastrar({ nome: 'Ana', celular: null, codigo: null });
  assert.deepEqual(await doisNomes, ['Ana', 'Bruno']);
  assert.equal((await entregadorService.listarUmaVez())[0]!.nome, 'Ana');
});

it('changes only the members it is given', async () => {
  const { id } = await cadastrarCaio();
  // Renaming also matters to the next test: it leaves no other 'Caio' for the helper to find.
  await entregadorService.atualizar({ id, nome: 'Caio Prado' });
  const caio = await firstValueFrom(entregadorService.buscarPorId(id));
  assert.deepEqual(caio, { id, nome: 'Caio Prado', celular: '(41) 99999-8888', codigo: '7' });
});

it('fails to change a deliverer who was deleted meanwhile, instead of bringing him back', async () => {
  const { id } = await cadastrarCaio();
  // The first value is the deliverer as he stands; skipping it leaves the one that follows the
  // deletion.
  const depois = firstValueFrom(entregadorService.buscarPorId(id).pipe(skip(1)));
  await entregadorService.excluir(id);
  assert.equal(await depois, undefined);
  await assert.rejects(entregadorService.atualizar({ id, nome: 'Caio' }));
});

/**
 * Registering hands back no id here, so the new record is awaited in the live list. Lists without
 * a Caio give undefined, which the filter drops.
 */
async function cadastrarCaio(): Promise<Entregador> {
  await entregadorService.cadastrar({ nome: 'Caio', celular: '(41) 99999-8888', codigo: '7' });
  const caio = entregadorService.listar().pipe(map((todos) => todos.find(({ nome }) => nome === 'Caio')));
  return firstValueFrom(caio.pipe(filter(Boolean)));
}
