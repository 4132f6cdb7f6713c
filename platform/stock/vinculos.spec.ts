/*
 * Checks over HTTP how links between products, option items and stock items are saved, refused,
 * merged and recorded. All tests share one server and one shop, centro, and run in order: each
 * begins with the links that the one before left, so moving or removing a test changes what later
 * ones find. enviar and ler go through the routes, while vinculos reads the store directly, so
 * that a wrong answer and a wrong row show up apart.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Alteracao } from '../../app/core/business-document/alteracao';
import { addManager } from '../test/people';
import { addStock } from '../test/stock';
import { TestPlatform } from '../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  // In Manaus, four hours behind UTC, this is 11:30, the time that the sheet of queijo must show.
  server.platform.clock.set(new Date('2026-03-10T15:30:00Z'));
  server.platform.documents.set('locais/centro', { id: 'centro', timezone: 'America/Manaus' });
  addManager(server, 'centro', 'ana');
  // Rui manages another shop, so he is a known user whom centro must still refuse.
  addManager(server, 'bairro', 'rui');
  // From here on queijo is the stock item mussarela itself, and pizza takes 0.2 of it.
  addStock(server, 'centro', 'mussarela', 10, { produto: 'queijo' }, { produto: 'pizza', usa: 0.2 });
  addStock(server, 'centro', 'tomate', 10);
});
after(() => server.stop());

const enviar = async (caminho: string, corpo: object, uid = 'ana') => {
  const { status, answer } = await server.call('POST', `/estoque/${caminho}`, { localId: 'centro', ...corpo }, uid);
  // A refusal becomes its message, so one comparison covers both the status and the text.
  return status === 200 ? 'ok' : answer['msg'];
};
const ler = async (caminho: string): Promise<unknown> => {
  const endereco = `${server.url}/estoque/${caminho}${caminho.includes('?') ? '&' : '?'}localId=centro`;
  return (await fetch(endereco, { headers: { Authorization: server.token('ana') } })).json();
};
const vinculos = (produto: string) =>
  server.platform.vinculos
    .listar('centro', 'produtos', { ids: [produto] })
    .map(({ insumoId, quantidade, vinculo }) => [insumoId, quantidade, vinculo]);

test('a sheet replaces what its product is made of, and a product stays the stock item that it is', async () => {
  const insumos = [
    { id: 'mussarela', quantidade: 0.25 },
    { id: 'tomate', quantidade: 0.1 },
  ];
  // The lines say nothing of the kind of link. Mussarela stays Proprio because that link was
  // stored before, and tomate, which is new to queijo, becomes Usa.
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/queijo', { insumos }), 'ok');
  assert.deepEqual(vinculos('queijo'), [
    ['mussarela', 0.25, 'Proprio'],
    ['tomate', 0.1, 'Usa'],
  ]);
  assert.deepEqual(vinculos('pizza'), [['mussarela', 0.2, 'Usa']]);

  const compra = { operacao: 'Entrada', tipo: 'Compra', data: '2026-03-10 08:00', insumoId: 'mussarela' };
  await enviar('historico-insumos', { ...compra, quantidade: 1, precoCusto: 30 });
  // The average cost is now (1 × 30 + 3 × 50) / 4 = 45, so 0.25 of it is worth 11.25. Tomate was
  // never bought and counts as 0.
  await enviar('historico-insumos', { ...compra, quantidade: 3, precoCusto: 50 });
  assert.deepEqual(await ler('produtos/ficha-tecnica/queijo'), {
    valorTotalInsumos: 11.25,
    dataUltimaAtualizacao: '10/03/2026 11:30',
    insumos: [
      { nomeInsumo: 'mussarela', unidadeMedida: 'Quilograma', quantidade: 0.25, precoCusto: 45, valorFinal: 11.25 },
      { nomeInsumo: 'tomate', unidadeMedida: 'Quilograma', quantidade: 0.1, precoCusto: 0, valorFinal: 0 },
    ],
  });
});

test('the links of a stock item are replaced whole, and those of all others stay', async () => {
  const produtos = [{ id: 'pizza', quantidade: 0.3, unidadeMedida: 'Unidade', vinculo: 'Usa' }];
  const itens = [{ id: 'borda', produtoId: 'pizza', opcaoId: null, quantidade: 0.05, vinculo: 'Proprio' }];
  assert.equal(await enviar('insumos/vincular-insumo/tomate', { produtos, itens }), 'ok');
  // Tomate was in queijo since the test before. The new list does not name queijo, so that link
  // goes, while its mussarela stays.
  assert.deepEqual(vinculos('queijo'), [['mussarela', 0.25, 'Proprio']]);
  assert.deepEqual(vinculos('pizza'), [
    ['mussarela', 0.2, 'Usa'],
    ['tomate', 0.3, 'Usa'],
  ]);
  const daBorda = { itemId: 'borda', produtoId: 'pizza', opcaoId: null, insumoId: 'tomate', quantidade: 0.05 };
  const [borda, ...outras] = (await ler('insumo-itens?insumoId=tomate')) as object[];
  // The option item has a single link, and it must not appear among the products.
  assert.equal(outras.length, 0);
  assert.partialDeepStrictEqual(borda, { ...daBorda, unidadeMedida: 'Quilograma', insumo: { nome: 'tomate' } });
});

test('what cannot be a recipe is refused, and the stored one stays', async () => {
  // The first line is a good one, so a refusal of the second also shows that nothing of the recipe
  // is stored by halves.
  const salvar = (linha: object, uid = 'ana') =>
    enviar('produtos/salvar-ficha-tecnica/pizza', { insumos: [{ id: 'tomate', quantidade: 1 }, linha] }, uid);
  assert.equal(await salvar({ id: 'mussarela', quantidade: 0 }), 'A quantidade mínima de "mussarela" é 0,001.');
  // No stock item has this id, so the name in the message can only come from the line that was
  // sent.
  assert.equal(await salvar({ id: 'brie', nome: 'Brie', quantidade: 1 }), 'O insumo "Brie" foi removido.');
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/pizza', {}), 'Dados incorretos.');
  assert.notEqual(await salvar({ id: 'mussarela', quantidade: 1 }, 'rui'), 'ok');
  // Still mussarela and tomate, as the test before left them.
  assert.equal(vinculos('pizza').length, 2);
});

test('a recipe takes each stock item once, however many lines name it', async () => {
  const linha = { id: 'mussarela', quantidade: 0.2 };
  // The line in the middle names a product, which means nothing for a link of a product. All three
  // therefore stand for the same place and become one.
  const insumos = [linha, { ...linha, produtoId: 'x' }, linha];
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/calzone', { insumos }), 'ok');
  assert.deepEqual(vinculos('calzone'), [['mussarela', 0.2, 'Usa']]);
  const produtos = insumos.map((repetida) => ({ ...repetida, id: 'calzone' }));
  // This also takes tomate out of pizza and borda, since neither is in the new lists. The next
  // test counts on that.
  assert.equal(await enviar('insumos/vincular-insumo/tomate', { produtos, itens: [] }), 'ok');
  assert.equal(vinculos('calzone').length, 2);
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/calzone', { insumos: [] }), 'ok');
});

test('of two who edit the same links, the second learns of the first, and an answer that was lost is no quarrel', async () => {
  const daPizza = 'insumo-produtos?produtoId=pizza';
  // Both are read before anybody saves. Pizza has only mussarela by now, and the list of option
  // items with tomate is empty, which still counts as something that was read.
  const [lidos, doTomate] = [await ler(daPizza), await ler('insumo-itens?insumoId=tomate')];
  const ficha = (quantidade: number) => ({ insumos: [{ id: 'tomate', quantidade }], lidos });
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/pizza', ficha(0.1)), 'ok');
  // The same recipe with the same outdated lidos passes, because what is stored already equals
  // what is sent.
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/pizza', ficha(0.1)), 'ok');
  const recusa = 'Outra pessoa fez alterações enquanto você editava. Abra a tela novamente para vê-las.';
  assert.equal(await enviar('produtos/salvar-ficha-tecnica/pizza', ficha(0.4)), recusa);
  const vazio = { produtos: [], itens: [], lidos: doTomate };
  // Tomate was in nothing when this person began, and the sheet above has put it into pizza since.
  assert.equal(await enviar('insumos/vincular-insumo/tomate', vazio), recusa);
  assert.deepEqual(vinculos('pizza'), [['tomate', 0.1, 'Usa']]);
  // The screen of a stock item shows products and option items, so its lidos hold both kinds in
  // one list.
  const lidosAgora = [...((await ler('insumo-produtos?insumoId=tomate')) as object[]), ...(doTomate as object[])];
  assert.equal(await enviar('insumos/vincular-insumo/tomate', { ...vazio, lidos: lidosAgora }), 'ok');
  assert.deepEqual(vinculos('pizza'), []);
});

test('whoever has another recipe for an evening stands at the dish and at the stock item, with what it was', async () => {
  const { clock, documents } = server.platform;
  addManager(server, 'centro', 'bruno');
  // Of the menu he has Produtos alone, and that is enough to save a sheet.
  documents.update('locais/centro/usuarios/bruno', {
    nome: 'Bruno',
    tipo: 'Atendimento',
    'permissoes.menu': ['Produtos'],
  });
  documents.set('locais/centro/produtos/cafe', { nome: 'Café' });
  const cheia = [{ id: 'mussarela', quantidade: 1 }];
  // An answer that was lost changes nothing more.
  for (const insumos of [cheia, cheia, []]) {
    // A minute between the saves gives each its own time, so that the order by data is certain.
    clock.set(new Date(clock.now().getTime() + 60_000));
    assert.equal(await enviar('produtos/salvar-ficha-tecnica/cafe', { insumos }, 'bruno'), 'ok');
  }
  const usa = '1,000 Quilograma de mussarela na ficha técnica de Café';
  // One change is noted in two places, and both must tell the same: three saves, but two notes,
  // since the second save changed nothing.
  for (const registro of ['produtos/cafe', 'insumos/mussarela']) {
    const notas = documents.find<Alteracao>(`locais/centro/${registro}/alteracoes`, { orderBy: 'data' });
    const dele = notas.filter(({ nome }) => nome === 'Bruno').map(({ era, agora }) => [era, agora]);
    assert.deepEqual(
      dele,
      [
        [[], [usa]],
        [[usa], []],
      ],
      registro,
    );
  }
});
