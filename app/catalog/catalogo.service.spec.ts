/*
 * Tests the product, category and ingredient services together against one simulated shop.
 * `before` opens it, signs in a manager and builds the services by hand; `after` closes it. The
 * tests share its stored data and run in order, so what one leaves behind is there for the next:
 * some count list entries or expect no category yet. Keep this in mind when adding, moving or
 * removing a test.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom, map } from 'rxjs';
import { Shop } from '../../test/shop';
import type { AuthService } from '../accounts/auth.service';
import { Http } from '../core/data/http';
import { Imagens } from '../core/data/imagens';
import { novaCategoria } from './categoria';
import { CategoriaService } from './categoria.service';
import { novoIngrediente } from './ingrediente';
import { IngredienteService } from './ingrediente.service';
import type { Produto } from './produto';
import { ProdutoService } from './produto.service';

let shop: Shop;
let produtoService: ProdutoService;
let categoriaService: CategoriaService;
let ingredienteService: IngredienteService;

before(async () => {
  shop = await Shop.open();
  const permissoes = { menu: ['Produtos' as const, 'Categorias' as const, 'Ingredientes' as const], pedidos: [] };
  const { nuvem, localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  const visitante = { isConsumo: () => false } as AuthService;
  const imagens = new Imagens(nuvem, localService);
  produtoService = new ProdutoService(visitante, localService, nuvem, new Http(), imagens);
  categoriaService = new CategoriaService(localService, nuvem, new Http(), imagens);
  ingredienteService = new IngredienteService(localService);
  // Waits until the business itself has been loaded, since the services work on its data.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
});
after(() => shop.close());

const ler = (produto: { id?: string }) => firstValueFrom(produtoService.buscarPorId(produto.id!));

/**
 * Fills in a name, a price and `on`; the given members override these. The cast is needed because
 * the result is not a complete `Produto`.
 */
function cadastrar(campos: Partial<Produto>): Promise<Produto> {
  return produtoService.cadastrar({ nome: 'Suco', preco: '9,00', on: true, ...campos } as Produto);
}

it('sells on each channel what belongs there, at its price, and lists follow their own channel', async () => {
  const daMesa = produtoService.buscarAtivos(true).pipe(filter(({ length }) => length === 1));
  // Subscribes before anything is stored. If the table-only Prato leaked into delivery, this would
  // resolve with it instead of with Marmita.
  const entregas = firstValueFrom(produtoService.buscarAtivos().pipe(filter(({ length }) => length === 1)));
  const { id } = await cadastrar({ nome: 'Prato', vendaConsumo: true, vendaDelivery: false, precoConsumo: '18,00' });
  assert.equal((await firstValueFrom(daMesa))[0]!.preco, '18,00');
  const sozinho = [produtoService.buscarPorId(id, true), produtoService.buscarPorId(id)];
  const precos = await Promise.all(sozinho.map(async (produto) => (await firstValueFrom(produto))!.preco));
  assert.deepEqual(precos, ['18,00', '9,00']);
  await cadastrar({ nome: 'Marmita', vendaDelivery: true });
  assert.deepEqual(
    (await entregas).map(({ nome, preco }) => [nome, preco]),
    [['Marmita', '9,00']],
  );
});

it('sells nothing of a category that is off', async () => {
  const nova = { ...novaCategoria(), descricao: 'Ceia', status: 'Desativado' as const };
  const { id, descricao } = await categoriaService.cadastrar(nova);
  const peru = await cadastrar({ nome: 'Peru', categoria: { id, descricao } });
  // Subscribes anew on each call, so it reads the state of that moment. `ehPeru` may be declared
  // below because it is first used when `aVenda` is called.
  const aVenda = () => firstValueFrom(produtoService.buscarAtivos().pipe(map((todos) => todos.some(ehPeru))));
  const ehPeru = (produto: Produto) => produto.id === peru.id;
  assert.equal(await aVenda(), false);
  await categoriaService.atualizarStatus({ id }, 'Ativado');
  assert.equal(await aVenda(), true);
  await produtoService.excluir(peru.id);
  // Leaves the shop without categories again, which the later test of the order of new categories
  // relies on.
  await categoriaService.excluir(id);
});

it('remembers why a product is off, and forgets nothing else', async () => {
  const suco = await cadastrar({ subcategoria: undefined });
  // The undefined member comes back as null: Firestore does not accept undefined as a value.
  assert.equal((await ler(suco))!.subcategoria, null);
  await produtoService.atualizarStatus(suco.id, false);
  await produtoService.atualizarStatus(suco.id, true);
  // No reason was given when switching off, so `temporario` was stored, and it survives switching
  // on again.
  assert.partialDeepStrictEqual(await ler(suco), { nome: 'Suco', on: true, desativado: 'temporario' });
  // An update of an unknown id has to fail rather than create a partial product.
  await assert.rejects(produtoService.atualizar({ id: 'nenhum', ordem: 1 }));
});

it('replaces the hours in which a product is sold', async () => {
  const suco = await cadastrar({});
  const { id } = suco;
  const periodo = { inicio: '11:00', termino: '14:00', diaId: '', nomeDia: '' };
  const horario = (horarioId: string, numeroDia: number) => ({
    ...periodo,
    horarioId,
    numeroDia,
  });
  const salvos = async () => (await produtoService.buscarHorariosDoProduto(id)).map(({ horarioId }) => horarioId);
  await produtoService.salvar({ id }, suco, [horario('a', 2), horario('b', 1)]);
  // Saved as a, b but read as b, a: the hours come back by `numeroDia`, 1 before 2.
  assert.deepEqual(await salvos(), ['b', 'a']);
  // The given list replaces the stored one: b disappears, c is added, and an empty list afterwards
  // removes the rest.
  await produtoService.salvar({ id }, suco, [horario('a', 2), horario('c', 3)]);
  assert.deepEqual(await salvos(), ['a', 'c']);
  await produtoService.salvar({ id }, suco, []);
  assert.deepEqual(await salvos(), []);
});

it('stores a new product together with its hours, and it goes on sale when they begin', async () => {
  const { documents, clock, timetable } = shop.platform;
  const jantar = { id: 'jantar', inicio: '18:00', termino: '22:00', aberto: true, vendas: [] };
  const sexta = { numeroDaSemana: 6, aberto: true, horariosDia: [jantar] };
  documents.set('locais/cantina/dias_funcionamento/sexta', sexta);
  const horario = { ...jantar, horarioId: 'jantar', diaId: 'sexta', numeroDia: 6, nomeDia: 'Sexta-feira' };
  // The id is drawn before saving, so that `naVendaAs` can look up the document by its path.
  const id = produtoService.novoId();
  const vinho = { id, nome: 'Vinho', preco: '19,00', on: true };
  // Moves the clock to that time on a Friday, runs the scheduled jobs and reads `on` straight from
  // the stored document, past the service.
  const naVendaAs = async (hora: string) => {
    clock.set(new Date(`2030-03-01T${hora}:00-03:00`));
    timetable.runAll();
    return documents.get<Produto>(`locais/cantina/produtos/${id}`)?.on;
  };

  // Sets the clock before the product is saved, so that saving happens outside its hours; the
  // answer does not matter here.
  await naVendaAs('10:00');
  await produtoService.salvar(vinho, undefined, [horario]);
  // The product was given with `on: true`, yet is off before 18:00. The end is exclusive: at 22:00
  // it is off again.
  assert.equal(await naVendaAs('10:01'), false);
  assert.equal(await naVendaAs('18:00'), true);
  assert.equal(await naVendaAs('22:00'), false);
});

it('puts a new category at the end, and gives its subcategories ids', async () => {
  const nova = (descricao: string) => ({ ...novaCategoria(), descricao, status: 'Ativado' as const });
  const pizzas = await categoriaService.cadastrar({ ...nova('Pizzas'), subcategorias: [{ nome: 'Doces' }] });
  const massas = await categoriaService.cadastrar(nova('Massas'));
  // The first category finds no last one and keeps its null from `novaCategoria`. The second
  // counts that null as 0 and gets 0 + 1 = 1.
  assert.deepEqual([pizzas.ordem, massas.ordem], [null, 1]);
  const salvas = await firstValueFrom(categoriaService.buscarAtivos().pipe(filter(({ length }) => length === 2)));
  const [primeira] = categoriaService.ordenarCategorias(salvas);
  // The ids in the answer must be the stored ones, not a second set. Pizzas comes first because a
  // null place sorts as 0.
  assert.deepEqual(primeira!.subcategorias, pizzas.subcategorias);
  assert.ok(pizzas.subcategorias[0]!.id);
});

it('keeps what another manager has changed in a category, and brings a deleted one not back', async () => {
  const nova = { ...novaCategoria(), descricao: 'Sucos', status: 'Ativado' as const };
  const { id } = await categoriaService.cadastrar(nova);
  const lida = await firstValueFrom(categoriaService.buscarPorId(id));
  await categoriaService.atualizar({ id, descricao: 'Bebidas' });
  await categoriaService.atualizar({ id, exibeImg: true });
  // `lida` is outdated by now and still says Sucos. Only its `notaFiscal` may be written, or the
  // new name and `exibeImg` would be lost.
  await categoriaService.atualizarComNf({ ...lida!, notaFiscal: { emiteNf: true } });
  const guardada = await firstValueFrom(categoriaService.buscarPorId(id));
  assert.partialDeepStrictEqual(guardada, { descricao: 'Bebidas', exibeImg: true, notaFiscal: { emiteNf: true } });

  await categoriaService.excluir(id);
  // A late change must not recreate the deleted category as a fragment, so the document is checked
  // as well.
  await assert.rejects(categoriaService.atualizar({ id, descricao: 'Sucos' }));
  assert.equal(shop.platform.documents.get(`locais/cantina/categorias/${id}`), undefined);
});

it('offers as extras what is on sale in the category, under its present name', async () => {
  const sucos = { id: 'sucos', descricao: 'Sucos' };
  const gelo = { ...novoIngrediente(), nome: 'Gelo', preco: '0,50', categorias: [sucos] };
  await ingredienteService.cadastrar(gelo);
  const oferta = () => firstValueFrom(ingredienteService.listarAdicionaisOnPorCategoria(sucos));
  const id = (await ingredienteService.buscarAdicionalPorCategoria(sucos))[0]!.id!;
  assert.deepEqual(await oferta(), [{ id, nome: 'Gelo', preco: '0,50', permiteRemover: true }]);
  await ingredienteService.atualizarStatus(id, false);
  assert.deepEqual(await oferta(), []);
  // Switched off, the ingredient leaves the offer but can still be found in its category.
  assert.equal((await ingredienteService.buscarAdicionalPorCategoria(sucos)).length, 1);
  const renomeada = { ...sucos, descricao: 'Sucos naturais' };
  // The category is matched by `id` and `descricao` together. The ingredient still carries the old
  // name, so the same id under a new one finds nothing.
  assert.deepEqual(await firstValueFrom(ingredienteService.listarPorCategoria(renomeada)), []);
});
