/*
 * Checks the catalogue through a started platform: promotions that run out, products that follow
 * their category, notes on who changed what is paid, product codes, pictures and the import of a
 * menu. Writes go through the server as a named person, results are mostly read straight from the
 * documents, and `timetable.runAll()` sets going the work that is due later. Most tests share the
 * shop `centro` and one clock, so the time that the promotion test sets runs on in the one about
 * notes. The import has a shop of its own, since it needs one without a menu.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Produto } from '../../../app/catalog/produto';
import { textoDaAlteracao, type Alteracao } from '../../../app/core/business-document/alteracao';
import { CARDAPIO_DE_EXEMPLO } from '../../outside/ifood';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro' });
  addManager(server, 'centro', 'ana');
});

after(() => server.stop());

const ler = (caminho: string) => server.platform.documents.get(`locais/centro/${caminho}`)!;
const gravar = (caminho: string, dados: object) => server.set('ana', `locais/centro/${caminho}`, { ...dados });

test('a promotion ends after its last day, and an old form cannot bring it back', async () => {
  server.platform.clock.set(new Date('2030-01-31T15:00:00Z'));
  const item = { id: 'catupiry', preco: '7,00', precoOriginal: '9,00', promocaoDelivery: true };
  const pizza = {
    on: true,
    categoria: { id: 'pizzas' },
    preco: '40,00',
    precoOriginal: '50,00',
    isPromocao: true,
    dataTerminoPromocao: '2030-01-31',
    opcoes: [{ id: 'borda', itens: [{ ...item, dataTerminoPromocaoDelivery: '2030-01-31' }] }],
  };
  await gravar('categorias/pizzas', { descricao: 'Pizzas', status: 'Ativado' });
  await gravar('produtos/pizza', pizza);
  // Nobody has written `temPromocao`. It is derived from the products of the category, so it must
  // turn false again when the last promotion ends.
  assert.equal(ler('categorias/pizzas')['temPromocao'], true);
  // On the last day itself nothing may end yet, even when the timetable runs.
  server.platform.timetable.runAll();
  assert.equal(ler('produtos/pizza')['isPromocao'], true);

  // At UTC−3 this is the first minute of 1 February, and "2030-01-31" now lies before today.
  server.platform.clock.set(new Date('2030-02-01T03:00:00Z'));
  server.platform.timetable.runAll();
  const esperado = {
    preco: '50,00',
    precoOriginal: null,
    isPromocao: false,
    opcoes: [{ itens: [{ preco: '9,00', precoOriginal: null, promocaoDelivery: false }] }],
  };
  assert.partialDeepStrictEqual(ler('produtos/pizza'), esperado);
  assert.equal(ler('categorias/pizzas')['temPromocao'], false);
  // The form still carries the old prices and the past last day. The timetable does not run after
  // this save, so the promotion has to be ended as part of the save itself.
  await gravar('produtos/pizza', pizza);
  assert.partialDeepStrictEqual(ler('produtos/pizza'), esperado);
});

test('products follow their category, and go off and on with it unless the staff switched them itself', async () => {
  const sucos = { descricao: 'Sucos', status: 'Ativado', aceitaIngredientes: false };
  const categoria = { id: 'sucos', descricao: 'Sucos' };
  await gravar('categorias/sucos', sucos);
  const gelo = { categorias: [categoria, { id: 'doces', descricao: 'Doces' }] };
  server.platform.documents.set('locais/centro/ingredientes/gelo', gelo);
  // As older apps have stored one that belongs nowhere, and as nobody can read it.
  for (const [i, categorias] of [null, 'Sucos', [null]].entries()) {
    // A rename goes through all ingredients of the shop, so it has to get past these three shapes
    // and still reach `gelo`.
    server.platform.documents.set(`locais/centro/ingredientes/sal${i}`, { categorias });
  }
  await gravar('produtos/uva', { on: true, categoria });
  await gravar('produtos/caju', { on: false, desativado: 'permanente', categoria });
  // Saves as the form does, first the category and then the request with a reason, and tells of
  // `uva` and `caju` either "on" or why they are off.
  const salvar = async (mudancas: object, desativado: string | null) => {
    assert.equal(await server.update('ana', 'locais/centro/categorias/sucos', { ...mudancas }), 'ok');
    const path = '/api/categorias/atualizar-produtos/sucos';
    assert.equal((await server.call('POST', path, { local: 'centro', desativado }, 'ana')).status, 200);
    // Gives the sweeps that the save has started several rounds to finish before the products are
    // read.
    for (let i = 0; i < 4; i++) server.platform.timetable.runAll();
    return [ler('produtos/uva'), ler('produtos/caju')].map(({ on, desativado }) => (on ? 'on' : desativado));
  };
  const renomeada = { descricao: 'Sucos naturais', aceitaIngredientes: true };
  // The reason sent along is ignored because the category is on. The rename reaches the products
  // without switching any: `caju` was off before and keeps its own reason.
  assert.deepEqual(await salvar(renomeada, 'permanente'), ['on', 'permanente']);
  assert.deepEqual(ler('produtos/uva')['categoria'], { id: 'sucos', ...renomeada });
  // The new name is first appended beside the old one, and the sweep then drops the old one. That
  // is why Sucos, which stood alone at first place before, now comes after Doces.
  assert.deepEqual(ler('ingredientes/gelo')['categorias'], [
    { id: 'doces', descricao: 'Doces' },
    { id: 'sucos', descricao: 'Sucos naturais' },
  ]);

  // Only `uva` takes the reason of the category. `caju` was already off without a remembered
  // reason, so `tirar` notes "equipe" for it and leaves its text alone.
  assert.deepEqual(await salvar({ status: 'Desativado' }, 'temporario'), ['temporario', 'permanente']);
  // A later save sends another reason while the category is still off. One is already remembered,
  // so the first, "temporario", stands.
  assert.deepEqual(await salvar({ exibeImg: true }, 'permanente'), ['temporario', 'permanente']);
  // For `uva` the category was the only reason, so it comes back. `caju` still has "equipe" left
  // and stays off.
  assert.deepEqual(await salvar({ status: 'Ativado' }, null), ['on', 'permanente']);

  const recusa = 'Não é possível excluir uma categoria com produto(s).';
  assert.equal(await server.remove('ana', 'locais/centro/categorias/sucos'), recusa);
});

test('whoever enters a dish, or changes for a minute what is paid for it or had for that, stands beside it by name', async () => {
  const { clock, documents } = server.platform;
  addManager(server, 'centro', 'bruno');
  const atendimento = {
    nome: 'Bruno',
    tipo: 'Atendimento',
    'permissoes.menu': ['Produtos', 'Opções no Produto', 'Ingredientes'],
  };
  documents.update('locais/centro/usuarios/bruno', atendimento);
  const catupiry = (preco: string, on = true) => ({ id: 'c', nome: 'Catupiry', preco, on });
  const borda = (...item: Parameters<typeof catupiry>) => ({ id: 'borda', nome: 'Borda', itens: [catupiry(...item)] });
  documents.set('locais/centro/opcoes_produto/borda', borda('9,00'));
  const carnes = { nome: 'Carnes', obrigatorio: true, qnt: 1, itens: [] };
  documents.set('locais/centro/opcoes_produto/carnes', carnes);
  documents.set('locais/centro/itens_opcao/lata', { nome: 'Cerveja' });
  const bife = { nome: 'Bife', preco: '0,00', permiteAdicional: false };
  documents.set('locais/centro/ingredientes/bife', bife);
  const escritas: [caminho: string, dados: object][] = [
    ['produtos/prato2', { nome: 'Prato', preco: '54,00', precoConsumo: '50,00', on: true }],
    ['opcoes_produto/borda', borda('1,00')],
    ['opcoes_produto/borda', { ...borda('1,00', false), ordem: 2 }],
    ['opcoes_produto/borda', borda('9,00')],
    ['opcoes_produto/carnes', { ...carnes, qnt: 2, itens: [{ id: 'lata', nome: 'Água' }] }],
    ['ingredientes/bife', { ...bife, permiteAdicional: true }],
  ];
  for (const [caminho, dados] of escritas) {
    // Moves the time on by a minute before each save, as the notes are read back in the order of
    // `data`.
    clock.set(new Date(clock.now().getTime() + 60_000));
    assert.equal(await server.set('bruno', `locais/centro/${caminho}`, { ...dados }), 'ok');
  }
  // The money in these texts is written with non-breaking spaces, which would not equal the plain
  // ones in the expected sentences.
  const notas = (registro: string) =>
    documents
      .find<Alteracao>(`locais/centro/${registro}/alteracoes`, { orderBy: 'data' })
      .map((nota) => textoDaAlteracao(nota).replaceAll('\u00a0', ' '));
  assert.deepEqual(notas('produtos/prato2'), ['Bruno acrescentou Prato R$ 54,00 (R$ 50,00 no consumo)']);
  // Three saves leave two notes. The middle one changes only `ordem` and the `on` of an item, and
  // neither is among the fields that `DECIDEM` names for them. The short-lived price of R$ 1,00
  // stays on record although the last save restores R$ 9,00.
  assert.deepEqual(notas('opcoes_produto/borda'), [
    'Bruno mudou Catupiry R$ 9,00 para Catupiry R$ 1,00',
    'Bruno mudou Catupiry R$ 1,00 para Catupiry R$ 9,00',
  ]);
  // An order takes from the stock what the id of the item says.
  const comCerveja = 'Bruno mudou Carnes: até 1 escolha para Carnes: até 2 escolhas; Água (Cerveja) R$ 0,00';
  // `obrigatorio` is the same before and after, so the note leaves it out. The new item has no
  // `preco` and is therefore noted at R$ 0,00.
  assert.deepEqual(notas('opcoes_produto/carnes'), [comCerveja]);
  // The price of R$ 0,00 and the limit are said both before and after the save, so only the
  // permission counts as added.
  assert.deepEqual(notas('ingredientes/bife'), ['Bruno acrescentou Bife: adicional']);
});

test('so does whoever changes a dish in a way that leaves the same words, but not whoever only tidies it up', async () => {
  const { documents } = server.platform;
  const grupo = (id: string, nome: string, ...itens: object[]) => ({ id, nome, qnt: 1, itens });
  const [media, catupiry] = [
    { id: 'm', nome: 'Média', preco: '45,00' },
    { id: 'c', nome: 'Catupiry', preco: '5,00' },
  ];
  const [tamanho, borda] = [grupo('tam', 'Tamanho', media), grupo('borda', 'Borda', catupiry)];
  // Each case holds what `opcoes` becomes and the note it should leave, undefined for none. Order,
  // picture and an item's `on` decide nothing. A group entered twice counts as added even under
  // the same id, so equal decisions must be counted, not merely looked up. In the last case only
  // the item's id differs, which is a change because `ids` belongs to a decision.
  const casos: [opcoes: object[], nota: string | undefined][] = [
    [[{ ...borda, ordem: 0 }, grupo('tam', 'Tamanho', { ...media, imagem: 'a.webp', on: false })], undefined],
    [[tamanho, borda, { ...borda, id: 'copia' }], 'acrescentou Borda: até 1 escolha (Catupiry R$ 5,00)'],
    [[tamanho, borda, borda], 'acrescentou Borda: até 1 escolha (Catupiry R$ 5,00)'],
    [
      [grupo('tam', 'Tamanho', catupiry), grupo('borda', 'Borda', media)],
      'mudou Tamanho: Média R$ 45,00; Borda: Catupiry R$ 5,00 para Tamanho: Catupiry R$ 5,00; Borda: Média R$ 45,00',
    ],
    [
      [tamanho, grupo('borda', 'Borda', { ...catupiry, id: 'excluido' })],
      'trocou Borda: Catupiry R$ 5,00 por algo com o mesmo nome',
    ],
  ];
  for (const [i, [opcoes, nota]] of casos.entries()) {
    const pizza = `locais/centro/produtos/pizza${i}`;
    // Every case starts from the same two groups in a product of its own. Writing it straight to
    // the documents leaves no note, so whatever is found afterwards comes from Ana's save.
    documents.set(pizza, { nome: 'Pizza', on: true, aceitaOpcoes: true, opcoes: [tamanho, borda] });
    assert.equal(await server.update('ana', pizza, { opcoes }), 'ok');
    const notas = documents.find<Alteracao>(`${pizza}/alteracoes`).map(textoDaAlteracao);
    // Joining all notes makes a surplus one fail the comparison, too.
    assert.equal(notas.join().replaceAll('\u00a0', ' '), nota ? `Ana ${nota}` : '');
  }
});

test('a new product code is one that no product has', async () => {
  await gravar('produtos/agua', { on: true, codigoInterno: '0002' });
  const codigo = async () =>
    (await server.call('POST', '/api/produtos/gerar-codigo', { localId: 'centro' }, 'ana')).answer['codigo'];
  // 0002 belongs to a product and is skipped. 0001 is not handed out twice, although no product
  // has been saved with it in between.
  assert.deepEqual([await codigo(), await codigo()], ['0001', '0003']);
});

test('a picture can be copied from our own files only', async () => {
  const { downloadTokens } = await server.platform.files.save('b', 'foto.jpeg', 'image/jpeg', Buffer.from('abc'));
  const baixar = (url: string) => server.call('POST', '/api/produtos/baixar-imagem', { url }, 'ana');
  const caminho = `${server.url}/v0/b/b/o/foto.jpeg?alt=media&token=`;
  // "YWJj" is the stored "abc" in base64.
  assert.deepEqual((await baixar(caminho + downloadTokens)).answer, { base64: 'YWJj' });
  // The right file with a wrong token is answered like a missing one, and so is an address on our
  // own server that is no file.
  assert.equal((await baixar(`${caminho}outro`)).status, 404);
  assert.equal((await baixar(`${server.url}/saude`)).status, 404);
});

test('a business without a menu brings one along, once', async () => {
  server.platform.documents.set('locais/nova', { id: 'nova' });
  addManager(server, 'nova', 'ana');
  const importar = async (link: string) =>
    (await server.call('POST', '/api/ifood/importar', { link, localId: 'nova' }, 'ana')).status;
  // An unknown link must leave the shop without a menu, or the first import below would be refused
  // with 409.
  assert.equal(await importar('https://ifood.example/outra'), 404);
  // The calls run one after the other: the first fills the menu, and the second finds it there.
  assert.deepEqual([await importar(CARDAPIO_DE_EXEMPLO), await importar(CARDAPIO_DE_EXEMPLO)], [200, 409]);
  const [produto] = server.platform.documents.find<Produto>('locais/nova/produtos', {
    where: { nome: 'Costela na brasa' },
  });
  assert.partialDeepStrictEqual(produto, {
    preco: '34,90',
    on: true,
    categoria: { descricao: 'Hambúrgueres' },
    opcoes: [
      { nome: 'Ponto da carne', obrigatorio: true },
      { nome: 'Turbine seu lanche', qnt: 3 },
    ],
  });
  // `imagem` is a path on this server, so the picture must be served from here.
  assert.equal((await fetch(server.url + produto!.imagem!)).headers.get('Content-Type'), 'image/webp');
});
