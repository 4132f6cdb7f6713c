/*
 * Tests the stock routes over HTTP against one running platform. All tests share its data and run
 * in order, so what one leaves behind matters to the next: later ones count on the categories
 * "Massas" and "Queijos" and on item 00007. `enviar` sends a body and gives the status and answer,
 * while `ler` gives the parsed answer or, on failure, just the status.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { CategoriaInsumo, Insumo } from '../../app/stock/insumo';
import type { HistoricoInsumo } from '../../app/stock/movimentacao';
import { addManager } from '../test/people';
import { TestPlatform } from '../test/test-platform';

let server: TestPlatform;
let queijos: string;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro' });
  // Two businesses with a manager each: Ana belongs to the one under test, Rui to another.
  addManager(server, 'centro', 'ana');
  addManager(server, 'bairro', 'rui');
  await enviar('POST', 'categorias-insumo', { nome: 'Queijos' });
  // The id is given by the server, so it is read back. This is the only category at this point.
  [{ id: queijos }] = (await ler('categorias-insumo')) as [CategoriaInsumo];
});
after(() => server.stop());

const enviar = (metodo: string, caminho: string, corpo: object, uid = 'ana') =>
  server.call(metodo, `/estoque/${caminho}`, { localId: 'centro', ...corpo }, uid);

/**
 * Gives the status as a number when the request fails and an empty string when the answer has no
 * text, so one `assert.equal` can check either. The business goes into the query, after `?` or `&`
 * depending on what the path already has.
 */
async function ler(caminho: string, metodo = 'GET', uid = 'ana'): Promise<unknown> {
  const endereco = `${server.url}/estoque/${caminho}${caminho.includes('?') ? '&' : '?'}localId=centro`;
  const resposta = await fetch(endereco, { method: metodo, headers: { Authorization: server.token(uid) } });
  const texto = await resposta.text();
  return resposta.ok ? texto && (JSON.parse(texto) as unknown) : resposta.status;
}

/**
 * A function and not a constant, because `queijos` gets its value only in `before`. The defaults
 * describe an item below its minimum, 2.5 of 3.
 */
const novo = (codigo: string, outros: object = {}) => ({
  codigo,
  nome: 'Mussarela',
  categoriaId: queijos,
  unidadeMedida: 'Quilograma',
  quantidade: 2.5,
  quantidadeMinima: 3,
  descricao: null,
  data: '2026-01-31 08:00',
  ...outros,
});

const buscarTodos = async () => (await ler('insumos')) as Insumo[];

test('a stock item begins with its quantity, which no edit changes', async () => {
  assert.equal((await enviar('POST', 'insumos', novo('00001'))).status, 200);
  const [mussarela] = await buscarTodos();
  const { id } = mussarela!;
  assert.partialDeepStrictEqual(mussarela, { categoria: 'Queijos', quantidade: 2.5, situacaoEstoque: 'abaixoMinimo' });

  // The 99 and the `x` are there to be ignored. Lowering the minimum to 2.5 makes the item
  // regular, since having exactly the minimum is enough.
  const mudanca = novo('00001', { nome: 'Muçarela', quantidade: 99, quantidadeMinima: 2.5, situacaoEstoque: 'x' });
  assert.equal((await enviar('PUT', `insumos/${id}`, mudanca)).status, 200);
  const depois = { nome: 'Muçarela', quantidade: 2.5, situacaoEstoque: 'regular' };
  assert.partialDeepStrictEqual(await ler(`insumos/${id}`), depois);

  // 2.5 kg would become 2.5 units.
  const porUnidade = await enviar('PUT', `insumos/${id}`, { ...mudanca, unidadeMedida: 'Unidade' });
  assert.match(String(porUnidade.answer['msg']), /^A unidade de medida não pode ser alterada/);
  // Without a quantity the item starts empty, so nothing on hand stands in the way of another
  // unit. What does is the link made below.
  await enviar('POST', 'insumos', novo('00002', { quantidade: null }));
  const vazio = (await buscarTodos()).find(({ codigo }) => codigo === '00002')!;
  const emLitros = () => enviar('PUT', `insumos/${vazio.id}`, novo('00002', { unidadeMedida: 'Litro' }));
  const { documents } = server.platform;
  documents.set('locais/centro/produtos/suco', { id: 'suco' });
  const produtos = [{ id: 'suco', quantidade: 0.3, vinculo: 'Usa' }];
  await enviar('POST', `insumos/vincular-insumo/${vazio.id}`, { produtos, itens: [] });
  // The product takes 0.3 of the item, a number that would change its meaning with the unit. Once
  // the product is gone, the same request passes.
  assert.equal((await emLitros()).status, 409);
  documents.remove('locais/centro/produtos/suco');
  assert.equal((await emLitros()).status, 200);
  await ler(`insumos/${vazio.id}`, 'DELETE');

  // The category still holds the first item, so this has to come before that item is deleted.
  assert.equal(await ler(`categorias-insumo/${queijos}`, 'DELETE'), 409);
  await ler(`insumos/${id}`, 'DELETE');
  // The app takes an empty answer for a deleted one.
  assert.equal(await ler(`insumos/${id}`), '');
});

test('what was on hand of a stock item that is deleted is missed', async () => {
  await enviar('POST', 'insumos', novo('00040', { nome: 'Picanha', quantidade: 12 }));
  const { id } = (await buscarTodos()).find(({ codigo }) => codigo === '00040')!;
  await ler(`insumos/${id}`, 'DELETE');
  // The history can still be asked for by the id of the deleted item. Its first entry takes out
  // all 12 and leaves 0.
  const [saida] = (await ler(`historico-insumos?insumoId=${id}`)) as HistoricoInsumo[];
  const contagem = {
    operacao: 'Saida',
    motivoCorrecao: 'ContagemEstoque',
    observacao: 'Insumo excluído (lançado por Ana)',
  };
  assert.partialDeepStrictEqual(saida, { ...contagem, quantidade: 12, quantidadeFinal: 0 });
});

test('a category that is sent again because no answer came is there once', async () => {
  // Both requests succeed, yet the list below has the name once. "Queijos" comes from `before`.
  for (const nome of ['Massas', 'Massas'])
    assert.equal((await enviar('POST', 'categorias-insumo', { nome })).status, 200);
  const categorias = (await ler('categorias-insumo')) as CategoriaInsumo[];
  assert.deepEqual(
    categorias.map(({ nome }) => nome),
    ['Massas', 'Queijos'],
  );
});

test('what cannot be kept is refused in words, and nothing of it is stored', async () => {
  await enviar('POST', 'insumos', novo('00007'));
  // Apart from the first two, each case uses the free code 00008 and spoils a single field, so no
  // other check can be what refuses it. `ab ` has three characters only with its space.
  const recusas: [object, string][] = [
    [novo('00007', { nome: 'Brie' }), 'O código 00007 já é do insumo "Mussarela".'],
    [novo('00000'), 'Digite um código de cinco números.'],
    [novo('00008', { nome: 'ab ' }), 'Digite um nome de 3 a 255 caracteres.'],
    [novo('00008', { categoriaId: 'outra' }), 'Escolha uma categoria.'],
    [novo('00008', { quantidade: '2,500' }), 'Digite a quantidade.'],
    [novo('00008', { data: '31/01/2026' }), 'Digite uma data que existe.'],
  ];
  for (const [corpo, msg] of recusas) assert.equal((await enviar('POST', 'insumos', corpo)).answer['msg'], msg);
  // The earlier tests deleted their items, so only the one stored at the start of this test may be
  // left.
  assert.deepEqual(
    (await buscarTodos()).map(({ codigo }) => codigo),
    ['00007'],
  );
});

test('a product is defined as a stock item once', async () => {
  server.platform.documents.set('locais/centro/produtos/cola', { id: 'cola', nome: 'Cola' });
  // The first call links the product, the second meets that link and gets 409, and the third names
  // a product that does not exist and gets 404.
  const definir = (codigo: string, id = 'cola') =>
    enviar('POST', 'insumo-produtos', { ...novo(codigo), produto: { id }, quantidadeConsumo: 0.35 });
  assert.deepEqual(
    [await definir('00020'), await definir('00021'), await definir('00022', 'nada')].map(({ status }) => status),
    [200, 409, 404],
  );
  const [vinculo, ...outros] = (await ler('insumo-produtos?produtoId=cola')) as object[];
  assert.equal(outros.length, 0);
  const esperado = { produtoId: 'cola', quantidade: 0.35, vinculo: 'Proprio', insumo: { codigo: '00020' } };
  assert.partialDeepStrictEqual(vinculo, esperado);
  // Codes have five digits each, so comparing them as text puts them in number order. Neither
  // 00021 nor 00022 may have been left behind by the refused calls.
  assert.equal((await buscarTodos()).filter(({ codigo }) => codigo > '00020').length, 0);
});

test('only the staff of the business gets at its stock', async () => {
  // Both helpers name the business `centro`, where Rui is not among the staff, although he manages
  // another one.
  for (const caminho of ['insumos', 'categorias-insumo', 'insumo-produtos', 'insumo-itens']) {
    assert.equal(await ler(caminho, 'GET', 'rui'), 403);
  }
  assert.equal((await enviar('POST', 'insumos', novo('00030'), 'rui')).status, 403);
  assert.equal((await enviar('POST', 'categorias-insumo', { nome: 'Frios' }, 'rui')).status, 403);
});

test('whoever may only read the history sees its categories, and whoever keeps the menu lets no stock disappear', async () => {
  addManager(server, 'centro', 'eva');
  // Replaces the whole list of permissions, so Eva has just the one screen at a time.
  const abrir = (tela: string) =>
    server.platform.documents.update('locais/centro/usuarios/eva', { 'permissoes.menu': [tela] });
  abrir('Produtos');
  // Reading the list is allowed with this screen. The item it finds was left by the earlier tests,
  // and deleting or changing it is refused.
  const [{ id }] = (await ler('insumos', 'GET', 'eva')) as [Insumo];
  assert.equal(await ler(`insumos/${id}`, 'DELETE', 'eva'), 403);
  assert.equal((await enviar('PUT', `insumos/${id}`, novo('00031', { nome: 'Sal' }), 'eva')).status, 403);
  abrir('Histórico de Insumos');
  // The two are "Massas" and "Queijos". That there are no more also shows that Rui's refused
  // "Frios" was not stored.
  assert.equal(((await ler('categorias-insumo', 'GET', 'eva')) as object[]).length, 2);
  assert.equal((await enviar('POST', 'categorias-insumo', { nome: 'Frios' }, 'eva')).status, 403);
});
