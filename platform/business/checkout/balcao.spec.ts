/*
 * Runs what the staff does with orders against one demo platform that the tests share. `linha` and
 * `daCozinha` build a line as the counter would, `registrar` places it as a new order, and the
 * assertions compare the answer and the stored order with what was sent. `server.set` and
 * `server.update` write as a user and answer with 'ok' or a refusal, while writes through
 * `documents` name no user and only prepare menu, coupons or orders. Menu, clock and order counter
 * carry over from test to test, so their order matters: the lasagne costs 69 a kilo until a later
 * test makes it 99.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import {
  comAdicionais,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
} from '../../../app/catalog/choices/escolhas';
import { copiarParaProduto, type Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { OpcaoProduto, Produto } from '../../../app/catalog/produto';
import type { Local } from '../../../app/core/business-document/local';
import { iguais } from '../../../app/core/data/mesmo-conteudo';
import { decimal } from '../../../app/core/dinheiro';
import { comMaisUnidades, comProduto, linhaDoBalcao, pesada } from '../../../app/orders/linha-do-balcao';
import { efeitoDe } from '../../../app/orders/movimentos';
import { lerPedido } from '../../../app/orders/record/ler-pedido';
import { novoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { OpcaoPedido, ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

/**
 * Started once in `before` and never reset. Whatever a test changes on the menu stays changed for
 * those after it, unless the test puts it back itself.
 */
let server: TestPlatform;
/**
 * The uid of the waiter in whose name most of the writes below are sent.
 */
let bruno: string;

before(async () => {
  server = await TestPlatform.start({ demo: true });
  bruno = server.platform.accounts.find('email', 'bruno@cantina.com')!.uid;
});
after(() => server.stop());

/**
 * Reads the stored documents directly, without a user. It also returns products that are switched
 * off, which the test about the lunch relies on.
 */
const listar = <Tipo>(colecao: string) => server.platform.documents.find<Tipo>(`locais/centro/${colecao}`);

/** A product as the picker of the counter hands it over, with the item at `vez` in each of its groups. */
function escolhido(produto: Produto, vez: number) {
  const config = server.platform.documents.get<Local>('locais/centro')!.config;
  // Only ingredients that share the product's category are offered as extras. A product without a
  // category compares with undefined and so gets those alone whose category has no id either.
  const daCategoria = listar<Ingrediente>('ingredientes').filter(({ categorias }) =>
    categorias.some(({ id }) => id === produto.categoria?.id),
  );
  const extras = produto.aceitaAdicionais ? daCategoria.map(copiarParaProduto) : [];
  // Groups and their items come from the app's own code and are not written by hand here, so a
  // change in how the menu becomes choices reaches these tests too.
  const escolhas = comAdicionais(novasEscolhas(produto, regraDosSabores(produto, config)), extras);
  // Answers one group with one item. `vez` wraps around by the length of the group: with `vez` 1,
  // a group of three gives its second item, and a group of one gives its only item again.
  const responder = (opcao: OpcaoPedido): OpcaoPedido => {
    const itens = escolhas.grupos.find(({ id }) => id === opcao.id)!.itens!;
    const { id, nome, preco, detalhes } = itens[vez % itens.length]!;
    const item = { id, nome, preco, detalhes };
    // A group that already has a list of items is answered with a list, the others with a single
    // `item`. The quantity is set only where an item may be repeated, because the lines are later
    // compared with what is stored, field by field.
    return opcao.itens
      ? { ...opcao, itens: [opcao.permiteRepetirItem ? { ...item, qnt: 1 } : item] }
      : { ...opcao, item };
  };
  const [sabores, opcoes] = [escolhas.sabores.map(responder), escolhas.opcoes.map(responder)];
  // Extras alternate between none and ten. With `vez` 0 they get 0, 10, 0 and so on, with `vez` 1
  // they get 10, 0, 10, so the two picks of a product with extras differ even if its groups have
  // one item each.
  const adicionais = escolhas.adicionais.map((adicional, i) => ({ ...adicional, qnt: ((i + vez) % 2) * 10 }));
  const todas = { ...escolhas, sabores, opcoes, adicionais };
  return { produto: produtoEscolhido(produto, todas), opcoesDoProduto: opcoesEscolhidas(todas) };
}

/**
 * A weighed product becomes a line of 0.35, any other one gets a unit more than the counter starts
 * with and ends as two. Expected values below therefore count double: a coffee at 7,00 makes 14.
 */
const linha = (produto: Produto, vez = 0): ProdutoPedido => {
  const nova = { ...linhaDoBalcao(escolhido(produto, vez), new Date()), id: crypto.randomUUID() };
  return nova.peso ? pesada(nova, 0.35) : comMaisUnidades(nova, 1, new Date());
};

/**
 * Takes the product as the menu has it at the moment of the call. A line built before a price
 * changes keeps the old price, and one built afterwards has the new one. An id that is not there
 * makes the test throw.
 */
const daCozinha = (id: string, vez = 0) =>
  linha(
    listar<Produto & { id: string }>('produtos').find((um) => um.id === id)!,
    vez,
  );

/**
 * Numbers the orders of `registrar`. Right after a call, `b${pedidos}` is the order just placed,
 * so a test that needs its path must read it before it registers another one.
 */
let pedidos = 0;

/**
 * Places an order as bruno. `outros` is spread last and so overrides any default, the total
 * included. Each call writes to a new path, hence a refused order comes back as undefined, and not
 * as something that was stored earlier.
 */
async function registrar(produtos: ProdutoPedido[], outros: Data = {}): Promise<[resposta: string, pedido?: Pedido]> {
  const caminho = `locais/centro/pedidos/b${++pedidos}`;
  // The total is the plain sum of what the lines claim to cost. If a line claims too little, so
  // does the total, and the gap is what the tests look for in `descontoEquipe`.
  const valor_total = produtos.reduce((soma, { valor }) => soma + valor, 0);
  const pedido = { ...novoPedido(), status: 'Novo', tipo: 'Levar', produtos, valor_total, ...outros };
  return [await server.set(bruno, caminho, { ...pedido }), server.platform.documents.get<Pedido>(caminho)];
}

test('whatever the staff picks from the menu is stored as it was entered', async () => {
  const tipos = [{ tipo: 'Levar' }, { tipo: 'Consumir', numero_mesa: 1 }];
  // Each product is tried twice, to take away and at a table, and each time with two different
  // picks in one order.
  for (const [produto, onde] of listar<Produto>('produtos').flatMap((um) => tipos.map((onde) => [um, onde] as const))) {
    // At a table the screen shows other prices, so the line has to be built from that version.
    // Built from the plain product it would count as too cheap wherever the two prices differ.
    const versao = onde.numero_mesa ? comPrecosDeConsumo(produto) : produto;
    const linhas = [0, 1].map((vez) => linha(versao, vez));
    const [resposta, pedido] = await registrar(linhas, onde);
    assert.equal(resposta, 'ok', produto.nome);
    for (const [i, entrada] of linhas.entries()) {
      // `iguais` decides, and the strict comparison only runs once it has found a difference, to
      // show which field it is. A line fails only if both of them see one.
      if (!iguais(pedido!.produtos[i], entrada)) assert.deepEqual(pedido!.produtos[i], entrada, produto.nome);
    }
    // A missing discount and one that is null mean the same here, and `??` makes them equal for
    // the strict comparison. Other tests do likewise.
    assert.equal(pedido!.descontoEquipe ?? null, null, produto.nome);
  }
});

test('no two lines have one id, by which a colleague would take the one out for the other', async () => {
  // Both lines get the id 'a' on purpose. The order must be stored all the same, with ids that
  // differ.
  const batata = { ...daCozinha('batata-frita'), id: 'a' };
  const [, pedido] = await registrar([batata, batata]);
  assert.equal(new Set(pedido!.produtos.map(({ id }) => id)).size, 2);
});

test('what is eaten at a table costs what the tables pay, also when it comes there later', async () => {
  const { documents } = server.platform;
  // A copy of the coffee with two prices: 30,00 to take away and 45,00 at a table. With two units
  // per line that is 60 against 90.
  documents.set('locais/centro/produtos/bife', {
    ...documents.get('locais/centro/produtos/cafe-expresso'),
    id: 'bife',
    nome: 'Bife',
    preco: '30,00',
    precoConsumo: '45,00',
    precoDiferenteConsumo: true,
  });
  const bife = daCozinha('bife');
  const naMesa = { tipo: 'Consumir', numero_mesa: 3 };
  const [, mesa] = await registrar([bife], naMesa);
  const [, paraLevar] = await registrar([bife]);
  // The line was built at 60. At the table it should cost 90, so 30 is noted as a discount, while
  // the same line to take away has none.
  assert.deepEqual([mesa!.descontoEquipe, paraLevar!.descontoEquipe ?? null], [30, null]);
  // The order to take away was the last one registered, so this is its path and not that of the
  // table.
  const caminho = `locais/centro/pedidos/b${pedidos}`;
  // In one call he may want it without salt.
  const sentado = { ...naMesa, produtos: [{ ...bife, observacoes: 'Sem sal' }] };
  // First the order sits down, then it leaves the table again. Both times line and total must be
  // 90: moving to the table raises 60 to 90, and going back does not lower it.
  for (const mudanca of [sentado, { tipo: 'Levar', numero_mesa: null }]) {
    assert.equal(await server.update(bruno, caminho, mudanca), 'ok');
    const { descontoEquipe, produtos, valor_total } = documents.get<Pedido>(caminho)!;
    assert.deepEqual([descontoEquipe ?? null, produtos[0]!.valor, valor_total], [null, 90, 90]);
  }
  // Nor does anybody take the price of the tables home with him.
  documents.update('locais/centro/produtos/bife', { precoConsumo: '20,00' });
  // Now the table is the cheaper place, with 2 × 20 = 40. The order is stored as one to take away
  // at that price, and the change of `tipo` alone has to price its lines again, though no lines
  // are sent: 2 × 30 = 60.
  documents.set(caminho, { ...paraLevar, produtos: [{ ...bife, valor: 40 }], valor_total: 40 });
  assert.equal(await server.update(bruno, caminho, { tipo: 'Entregar' }), 'ok');
  assert.equal(documents.get<Pedido>(caminho)!.valor_total, 60);
  // Taken off again, as the tests share one menu.
  documents.remove('locais/centro/produtos/bife');
});

test('what is sold at tables alone has no other price than that of the tables', async () => {
  const { documents } = server.platform;
  const cafe = documents.get<Produto>('locais/centro/produtos/cafe-expresso')!;
  // The price for taking away is zero because nobody is meant to use it. The order below is one to
  // take away nevertheless.
  const naMesa = { vendaConsumo: true, vendaDelivery: false, preco: '0,00', precoConsumo: '7,00' };
  documents.set('locais/centro/produtos/chope', { ...cafe, id: 'chope', nome: 'Chope', ...naMesa });
  const [, pedido] = await registrar([daCozinha('chope')]);
  documents.remove('locais/centro/produtos/chope');
  // The line was sent for nothing. It is stored at the price of the tables, 2 × 7 = 14, and the
  // whole 14 is the discount.
  assert.deepEqual([pedido!.produtos[0]!.valor, pedido!.descontoEquipe], [14, 14], 'Two of them');
});

/** What a dishonest waiter has tried. The total is the one that he has told the customer. */
test('what the staff charges less than the menu says is a discount, and what is not on the menu is not sold', async () => {
  const [batata, pizza] = [daCozinha('batata-frita'), daCozinha('pizza-grande')];
  // The pizza with other answers and a value of zero, so that letting it through would mean giving
  // it away.
  const sem = (opcoes: OpcaoPedido[]) => ({ ...pizza, opcoes, valor: 0 });
  const inventado = { id: 'x', nome: 'Portuguesa', preco: '0,00' };
  // Each case is a line, the answer expected, and the discount if there is one. A hundredth of a
  // portion is charged as a whole one: the line of two is worth `batata.valor`, one portion half
  // of it, and he asked for 1, which leaves `batata.valor / 2 - 1`.
  const casos: [oQue: string, linha: ProdutoPedido, resposta: RegExp, desconto?: number][] = [
    ['the price of the menu', batata, /ok/],
    ['a price of his own', { ...batata, valor: 1 }, /ok/, batata.valor - 1],
    ['a part of one', { ...batata, qnt: 0.01, valor: 1 }, /ok/, batata.valor / 2 - 1],
    ['a reward for a friend', { ...batata, valor: 0, qntResgatado: 2 }, /ok/, batata.valor],
    ['one that is called off before anybody makes it', { ...batata, statusProduto: 'Cancelado' }, /ok/],
    ['cake that is called water', { ...batata, produto: { ...batata.produto, nome: 'Água', preco: 1 } }, /ok/],
    ['a product that is none', { ...batata, produto: { ...batata.produto, id: 'x' } }, /não está mais à venda/],
    ['a pizza without flavours', sem([]), /mudou no cardápio/],
    ['flavours that are none', sem(pizza.opcoes.map((opcao) => ({ ...opcao, item: inventado }))), /mudou no cardápio/],
  ];
  for (const [oQue, produto, esperada, desconto = null] of casos) {
    const [resposta, pedido] = await registrar([produto]);
    assert.match(resposta, esperada, oQue);
    // A refused order was not stored, so there is nothing more to look at.
    if (!pedido) continue;
    // The total stays as sent even if the line is worth more. The difference goes into the
    // discount and not onto the customer's bill.
    assert.equal(pedido.valor_total, produto.valor, oQue);
    assert.equal(pedido.descontoEquipe ?? null, desconto, oQue);
    const { produto: vendido, statusProduto } = pedido.produtos[0]!;
    // Name and state come from the business: the potatoes are not stored as water, and a line sent
    // as cancelled is still to be prepared.
    assert.deepEqual([vendido.nome, statusProduto], ['Batata frita', 'A preparar'], oQue);
  }
});

test('a dish whose sizes make its price is not given away while they are off', async () => {
  // The size is mandatory and its only item is off, so there is nothing left to choose. The price
  // of the dish itself is 0,00, and without the refusal it would be sold for that.
  const itens = [{ id: 'g', nome: 'Grande', preco: '60,00', on: false }];
  const tamanho = { id: 't', nome: 'Tamanho', obrigatorio: true, qnt: 1, itens };
  const massa = { id: 'massa', nome: 'Massa', preco: '0,00', on: true, aceitaOpcoes: true, opcoes: [tamanho] };
  server.platform.documents.set('locais/centro/produtos/massa', massa);
  const semTamanho = { ...daCozinha('batata-frita'), produto: { ...massa, preco: 0 }, opcoes: [], valor: 0 };
  assert.match((await registrar([semTamanho as never]))[0], /mudou no cardápio/);
});

test('nobody enters an order without a status, nor his own one as its customer', async () => {
  const batata = daCozinha('batata-frita');
  // It would be in the kitchen, and in nobody's books.
  const [, semStatus] = await registrar([batata], { status: null });
  // An order without a status is kept as a draft. It is not refused.
  assert.equal(semStatus!.status, 'Em cadastro');
  // Nobody would have signed the discount.
  const dele = { status: null, cliente: { uid: bruno }, cliente_solicitou: true, descontoEquipe: batata.valor - 1 };
  // He names himself as the customer, says that the customer has asked for the order, and writes
  // the discount down himself. None of that may leave a discount on the stored order.
  const [, comDesconto] = await registrar([batata], { ...dele, valor_total: 1 });
  assert.equal(comDesconto!.descontoEquipe, undefined);
});

test('nothing that the staff types looks like another dish on the ticket', async () => {
  // The line breaks would begin a new line on the ticket, where '(3) Nhoque' reads like three
  // portions of another dish. They become spaces, and so does the control character in the
  // remarks.
  const cliente = { nome: 'Rui\n(3) Nhoque', celular: '9\n(2) Suco' };
  const [, pedido] = await registrar([daCozinha('batata-frita')], { cliente, observacoes: 'Sem sal\x1b!' });
  const { nome, celular } = pedido!.cliente!;
  assert.deepEqual([nome, celular, pedido!.observacoes], ['Rui (3) Nhoque', '9 (2) Suco', 'Sem sal !']);
  // A table number that is a text like this one is not tidied up but refused.
  const [resposta] = await registrar([daCozinha('batata-frita')], { numero_mesa: '5 (1) Pizza' });
  assert.match(resposta, /incompleto/);
});

test('also who pays a part of the bill pays the business', async () => {
  const batata = daCozinha('batata-frita');
  // Both texts name a way to pay that is not one of the business. The part of the bill stays with
  // its amount, and only these two fields become null.
  const parte = { fp: 'Pix', valor: batata.valor, chavePix: 'bruno@pix', tipoCartao: 'Pix 41 99999-0000' };
  const [, pedido] = await registrar([batata], { formasPagamento: [parte] });
  assert.partialDeepStrictEqual(pedido!.formasPagamento, [{ ...parte, chavePix: null, tipoCartao: null }]);
});

test('what stands on a table is being served, wherever it stood before', async () => {
  const { documents } = server.platform;
  const produtos = [daCozinha('batata-frita')];
  // Its customer would call it off after the meal, or nobody would ever see it again.
  for (const status of ['Em cadastro', 'Aguardando pagamento', 'Agendado', 'Novo']) {
    const caminho = `locais/centro/pedidos/${documents.newId()}`;
    // Only the draft is an order that the staff has begun. The other three come from a customer,
    // who must not be able to withdraw them once they are at a table.
    const cliente_solicitou = status !== 'Em cadastro';
    documents.set(caminho, { status, tipo: 'Levar', cliente: { uid: 'rui' }, cliente_solicitou, produtos });
    assert.equal(await server.update(bruno, caminho, { tipo: 'Consumir', numero_mesa: 7 }), 'ok');
    assert.equal(documents.get<Pedido>(caminho)!.status, 'Em andamento', status);
  }
});

test('what is taken off a bill cent by cent is a discount, in the name of whoever gives it', async () => {
  const { documents } = server.platform;
  const [, pedido] = await registrar([daCozinha('batata-frita')]);
  const caminho = `locais/centro/pedidos/b${pedidos}`;
  const ler = () => documents.get<Pedido>(caminho)!;
  for (const centavos of [1, 2, 3]) {
    // Each total counts from the first one, so the three steps end 0.03 below it and not 0.06. The
    // discount expected after them is 0.02.
    assert.equal(await server.update(bruno, caminho, { valor_total: pedido!.valor_total - centavos / 100 }), 'ok');
  }
  assert.equal(ler().descontoEquipe, 0.02);
  const carla = server.platform.accounts.find('email', 'carla@cantina.com')!.uid;
  assert.equal(await server.update(carla, caminho, { valor_total: 1 }), 'ok');
  // The order bears the name of whoever took the money off last. Carla replaces bruno here,
  // although he began the discount.
  assert.equal(ler().atendente!.uid, carla);
  // Whoever has only written one down before takes it off now.
  documents.update(caminho, { descontoEquipe: 5, valor_total: pedido!.valor_total });
  assert.equal(await server.update(bruno, caminho, { valor_total: pedido!.valor_total - 5 }), 'ok');
  assert.equal(ler().atendente!.uid, bruno);
});

test('the stock and the kitchen can reckon with every line', async () => {
  const batata = daCozinha('batata-frita');
  // As a text, the quantity would take nothing from the stock. At a table the kitchen would make with each ticket what has no time.
  const [, pedido] = await registrar([{ ...batata, qnt: '2,0', ps: [] } as never]);
  const [{ qnt, ps }] = pedido!.produtos as [ProdutoPedido];
  // The quantity is a number again, and `ps`, which was sent empty, has one entry.
  assert.deepEqual([qnt, ps.length], [2, 1]);
});

test('where no screen offers discounts or surcharges, an order costs what is on it', async (t) => {
  const { documents } = server.platform;
  const { config } = documents.get<Local>('locais/centro')!;
  // Without this permission the bill also passes through `contaSemAjustes`, which the other tests
  // with the demo settings need not reach. The whole `config` is put back after the test, even if
  // it fails.
  documents.update('locais/centro', { 'config.permiteAcrescimoJuros': false });
  t.after(() => documents.update('locais/centro', { config }));
  const [batata, pizza, cafe] = ['batata-frita', 'pizza-grande', 'cafe-expresso'].map((id) => daCozinha(id));
  const valor_total = batata!.valor - 5;
  // What the order must look like after each of the three attempts. The discount of 5 that it had
  // stays, a larger one or a surcharge is undone, and the change for 100,00 is counted from the
  // total that stands, not from the 1 that was sent.
  const comDesconto = { valor_total, descontoEquipe: 5, troco_do_cliente: 100 - valor_total };
  // The steps of a case run one after the other on the same order. In the second case the coffee
  // costs less than the 50 taken off, so its total stops at 0, and once the pizza is back the full
  // 50 count again.
  const casos: [guardado: Data, passos: [mudanca: Data, fica: Data][]][] = [
    [
      { produtos: [batata], valor_total, descontoEquipe: 5 },
      [
        [{ valor_total: 1, forma_pagamento: 'Dinheiro', troco: '100,00' }, comDesconto],
        [{ descontoEquipe: 9, valor_total: valor_total - 4 }, comDesconto],
        [{ acrescimo: 3, valor_total: valor_total + 3 }, comDesconto],
      ],
    ],
    // Points that were worth more than what is left give no money back.
    [
      { produtos: [pizza], desc: 50, valor_total: pizza!.valor - 50 },
      [
        [{ produtos: [cafe] }, { valor_total: 0 }],
        [{ produtos: [pizza] }, { valor_total: pizza!.valor - 50 }],
      ],
    ],
  ];
  for (const [guardado, passos] of casos) {
    const caminho = `locais/centro/pedidos/${documents.newId()}`;
    documents.set(caminho, { status: 'Confirmado', ...guardado });
    for (const [mudanca, fica] of passos) {
      assert.equal(await server.update(bruno, caminho, mudanca), 'ok');
      // Compares only the fields that the case names. The rest of the order may be as it is.
      assert.partialDeepStrictEqual(documents.get(caminho), fica);
    }
  }
});

test('what the customer was promised for all of his order is a discount for less of it', async () => {
  const { documents } = server.platform;
  const batata = daCozinha('batata-frita');
  const lasanha = daCozinha('lasanha-no-quilo');
  const metade = { on: true, tipoValor: 'Porcentagem', valorDesconto: 50 };
  documents.set('locais/centro/cupons_desconto/metade', metade);
  // Needs two of these lines. As soon as one is left, the minimum is missed and the coupon pays
  // nothing, where 'metade' would still pay half.
  documents.set('locais/centro/cupons_desconto/de-muito', { ...metade, valorMinimo: batata.valor * 2 });
  documents.set('locais/centro/cupons_desconto/sem-promocao', { ...metade, aceitaPromocao: false });
  // The same potatoes as a promotion, which the coupon 'sem-promocao' does not pay for.
  const doDia = { ...documents.get('locais/centro/produtos/batata-frita'), id: 'batata-do-dia', isPromocao: true };
  documents.set('locais/centro/produtos/batata-do-dia', doDia);
  // With V for one line of potatoes, the half coupon has paid V of 2V. When one line is left it
  // pays V / 2, and as the total sent is 0, the other V / 2 is the staff's discount. The lasagne
  // costs 69 a kilo: 0.35 makes 24.15, a weight of 3 makes 207, and if the total stays, 182.85 is
  // the discount.
  const casos: [oQue: string, guardado: Data, mudancas: Data[], fica: Data][] = [
    [
      'the fee of a delivery that has left',
      { status: 'Saiu para entrega', tipo: 'Entregar', valor_entrega: 8, valor_total: batata.valor + 8 },
      [
        { status: 'Pronto para retirar' },
        { status: 'Finalizado', tipo: 'Levar', valor_entrega: 0, valor_total: batata.valor },
      ],
      { descontoEquipe: 8 },
    ],
    [
      'the fee of one that arrives',
      { status: 'Saiu para entrega', tipo: 'Entregar', valor_entrega: 8, valor_total: batata.valor + 8 },
      [{ data_entrega: null }, { status: 'Finalizado', valor_entrega: 0, valor_total: batata.valor }],
      { descontoEquipe: 8 },
    ],
    [
      'the half that a coupon has paid of twice as much',
      { produtos: [batata, { ...batata, id: 'outra' }], cupomId: 'metade', cupom: batata.valor },
      [{ produtos: [batata], valor_total: 0 }],
      { cupom: batata.valor / 2, descontoEquipe: batata.valor / 2 },
    ],
    [
      'all that a coupon has paid of more than is left',
      { produtos: [batata, { ...batata, id: 'outra' }], cupomId: 'de-muito', cupom: batata.valor },
      [{ produtos: [batata], valor_total: 0 }],
      { cupom: 0, descontoEquipe: batata.valor },
    ],
    [
      'all of a coupon for more than there is to pay once it is fetched',
      { tipo: 'Entregar', valor_entrega: batata.valor, cupomId: 'de-muito', cupom: batata.valor },
      [{ tipo: 'Levar', valor_entrega: 0, valor_total: 0 }],
      { cupom: 0, descontoEquipe: batata.valor },
    ],
    [
      'the half that a coupon has paid which is gone by now',
      { produtos: [batata, { ...batata, id: 'outra' }], cupomId: 'apagado', cupom: batata.valor },
      [{ produtos: [batata], valor_total: 0 }],
      { cupom: batata.valor / 2, descontoEquipe: batata.valor / 2 },
    ],
    [
      'what a coupon does not pay of a promotion',
      { cupomId: 'sem-promocao', cupom: batata.valor / 2 },
      [{ produtos: [daCozinha('batata-do-dia')], valor_total: 0 }],
      { cupom: 0, descontoEquipe: batata.valor },
    ],
    [
      'nothing, once a dish that was added is off again',
      { cupomId: 'metade', cupom: batata.valor / 2, valor_total: batata.valor / 2 },
      [
        { produtos: [batata, { ...batata, id: 'outra' }], valor_total: batata.valor * 1.5 },
        { produtos: [batata], valor_total: batata.valor / 2 },
      ],
      { cupom: batata.valor / 2, descontoEquipe: undefined },
    ],
    [
      'a dish that turns out to weigh more',
      { produtos: [lasanha], valor_total: lasanha.valor },
      [{ produtos: [{ ...lasanha, peso: 3 }], valor_total: lasanha.valor }],
      { descontoEquipe: 207 - lasanha.valor },
    ],
    [
      'a reward that is weighed anew',
      { status: 'Novo', produtos: [{ ...lasanha, valor: 0, qntResgatado: 1 }], valor_total: 0 },
      [{ produtos: [{ ...lasanha, valor: 0, qntResgatado: 1, peso: 3 }] }],
      { descontoEquipe: 207 },
    ],
  ];
  for (const [oQue, guardado, mudancas, fica] of casos) {
    const caminho = `locais/centro/pedidos/${documents.newId()}`;
    // Every case starts from a confirmed order with one line of potatoes at its full price, and
    // `guardado` replaces what differs.
    documents.set(caminho, { status: 'Confirmado', produtos: [batata], valor_total: batata.valor, ...guardado });
    for (const mudanca of mudancas) assert.equal(await server.update(bruno, caminho, mudanca), 'ok', oQue);
    const { cupom, descontoEquipe } = documents.get<Pedido>(caminho)!;
    // `cupom` is compared only where the case names it. The discount is always read, so a case
    // without one must say `undefined`: the strict comparison tells a missing key from an
    // undefined one.
    assert.deepEqual({ ...('cupom' in fica && { cupom }), descontoEquipe }, fica, oQue);
  }
});

test('what an order has keeps the menu by which it was sold, also when something else is chosen of it', async () => {
  const { clock, documents } = server.platform;
  const vendida = daCozinha('pizza-grande');
  const batata = daCozinha('batata-frita');
  // A draft with two dishes, of which one will become dearer and the other will leave the menu.
  // Its path is kept at once, since the next `registrar` moves the counter on.
  await registrar([batata, daCozinha('brusqueta')], { status: 'Em cadastro' });
  const rascunho = `locais/centro/pedidos/b${pedidos}`;
  const [, pedido] = await registrar([vendida]);
  // Every item now costs 99,00 and the first one, which the line sold has chosen, is off.
  const maisCaros = (opcao: OpcaoProduto) => {
    return { ...opcao, itens: opcao.itens!.map((item, i) => ({ ...item, preco: '99,00', on: i > 0 })) };
  };
  // Read before the menu changes, so that the other flavours below are chosen at the old prices.
  const pizza = documents.get<Produto>('locais/centro/produtos/pizza-grande')!;
  documents.update('locais/centro/produtos/pizza-grande', { opcoes: pizza.opcoes!.map(maisCaros) });
  documents.update('locais/centro/produtos/batata-frita', { preco: '99,00' });
  documents.remove('locais/centro/produtos/brusqueta');
  // Two hours later the old menu no longer counts as one that was valid a moment ago. What still
  // holds the price is the order itself.
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
  const caminho = `locais/centro/pedidos/b${pedidos}`;
  const daLinha = pedido!.produtos[0]!;
  // First other items of the same pizza, then the first ones again. Both must be accepted at the
  // old price without a discount, though today's menu asks 99,00 for one and has switched the
  // other off.
  for (const produto of [comProduto(daLinha, escolhido(pizza, 1)), daLinha]) {
    assert.equal(await server.update(bruno, caminho, { produtos: [{ ...produto }], valor_total: produto.valor }), 'ok');
    const { descontoEquipe, produtos } = documents.get<Pedido>(caminho)!;
    assert.deepEqual([descontoEquipe ?? null, produtos[0]!.valor], [null, produto.valor]);
  }
  // What is there for other dishes may cost nothing.
  const hamburguer = { ...daLinha.produto, adicionais: [{ ingrediente: { id: 'hamburguer' }, qnt: 9 }] };
  const comHamburguer = { produtos: [{ ...daLinha, produto: hamburguer }] };
  assert.match(await server.update(bruno, caminho, comHamburguer), /mudou no cardápio/);
  // Adds one unit to the potatoes of the draft as the screen does, and returns the values of all
  // lines of potatoes, and by how much the total falls short of the sum of the lines.
  const umaMais = async (outros: Data = {}): Promise<[valores: number[], aMenos: number]> => {
    const { produtos, valor_total } = documents.get<Pedido>(rascunho)!;
    const [batatas, ...outras] = produtos;
    const maior = comMaisUnidades(batatas!, 1, new Date());
    // The total moves only by what the larger line adds at its old price. If the server raises a
    // line, it has to raise the total as well, or the second number returned is not 0.
    const conta = { produtos: [{ ...maior }, ...outras], valor_total: valor_total + maior.valor - batatas!.valor };
    assert.equal(await server.update(bruno, rascunho, { ...conta, ...outros } as Data), 'ok');
    const depois = documents.get<Pedido>(rascunho)!;
    const daBatata = depois.produtos.filter(({ produto }) => produto.id === 'batata-frita');
    return [daBatata.map(({ valor }) => valor), somaDasLinhas(depois.produtos) - depois.valor_total];
  };
  // He has kept a draft for the day on which everything is dearer, or no longer sold.
  assert.deepEqual(await umaMais({ status: 'Em andamento' }), [[3 * 102], 0]);
  // Nor is a bill kept open for them: one more costs what it costs today, and no less than the others.
  for (const [preco, valores] of [
    ['109,00', [3 * 102, 112]],
    ['10,00', [4 * 102, 112]],
  ] as const) {
    // The picks add 3 to each portion. At 109,00 the extra portion costs 112 and gets a line of
    // its own, beside three at 102. At 10,00 it would cost 13, less than those before it, so it
    // joins them as the fourth at 102.
    documents.update('locais/centro/produtos/batata-frita', { preco });
    clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
    assert.deepEqual(await umaMais(), [valores, 0]);
  }
});

test('a plate that is weighed anew is the same one, at the price that its customer was told', async () => {
  const { clock, documents } = server.platform;
  await registrar([daCozinha('lasanha-no-quilo')]);
  // The plate was sold at 69 a kilo. This price stays on the menu for the tests after this one.
  documents.update('locais/centro/produtos/lasanha-no-quilo', { preco: '99,00' });
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
  const caminho = `locais/centro/pedidos/b${pedidos}`;
  // But no crumb of lunch makes a dinner, neither at once nor bit by bit.
  for (const [peso, preco] of [
    [0.5, 69],
    [0.7, 69],
    [0.8, 99],
  ] as const) {
    const { produtos, valor_total } = documents.get<Pedido>(caminho)!;
    // Each weighing starts from the stored line, so the last step is only from 0.7 to 0.8. It must
    // still cost 99 a kilo, as the plate began with 0.35: up to twice that it keeps its price
    // here, and small steps do not carry it further.
    const [antes, linha] = [produtos[0]!, pesada(produtos[0]!, peso)];
    const conta = { produtos: [{ ...linha }], valor_total: valor_total + linha.valor - antes.valor };
    assert.equal(await server.update(bruno, caminho, conta), 'ok');
    const depois = documents.get<Pedido>(caminho)!;
    // 0.5 makes 34.50, 0.7 makes 48.30, and 0.8 at the new price makes 79.20. Line and total must
    // both follow, and `decimal` is used because such products are seldom exact in floating point.
    const valor = decimal(peso * preco);
    assert.deepEqual([depois.produtos.map((uma) => uma.valor), decimal(depois.valor_total)], [[valor], valor]);
  }
});

test('the staff sells what is on the menu, or was a moment ago', async () => {
  const { clock, documents } = server.platform;
  const almoco = 'locais/centro/produtos/almoco';
  documents.set(almoco, { ...documents.get('locais/centro/produtos/batata-frita'), id: 'almoco', preco: '25,00' });
  // Switched off before the order is placed, but with the clock standing still. A waiter who has
  // just read the menu can still sell it, three hours later he cannot.
  documents.update(almoco, { on: false });
  assert.equal((await registrar([daCozinha('almoco')]))[0], 'ok');
  clock.set(new Date(clock.now().getTime() + 3 * 60 * 60_000));
  assert.match((await registrar([daCozinha('almoco')]))[0], /não está mais à venda/);
  // Somebody has put it onto the menu before he knew its price.
  for (const preco of ['0,00', '7,00']) {
    documents.update('locais/centro/produtos/cafe-expresso', { preco });
    // Moves on after each price, so at the sale the 7,00 has been there for twenty minutes and the
    // 0,00 was replaced just as long ago. The coffee must cost 2 × 7 = 14, and not nothing.
    clock.set(new Date(clock.now().getTime() + 20 * 60_000));
  }
  assert.equal((await registrar([daCozinha('cafe-expresso')]))[1]!.produtos[0]!.valor, 14);
});

test('a draft that was kept for days brings back nothing that has left the menu', async () => {
  const { clock, documents } = server.platform;
  documents.set('locais/centro/produtos/antiga', {
    ...documents.get('locais/centro/produtos/batata-frita'),
    id: 'antiga',
  });
  await registrar([daCozinha('antiga')], { status: 'Em cadastro' });
  const rascunho = `locais/centro/pedidos/b${pedidos}`;
  documents.remove('locais/centro/produtos/antiga');
  // Just over a day. The draft of the test before the last two was two hours old when it was
  // placed, and there a dish that had left the menu still went through.
  clock.set(new Date(clock.now().getTime() + 25 * 60 * 60_000));
  // Other changes to the draft are still accepted. Only placing it is refused, as that is when it
  // would be sold.
  assert.equal(await server.update(bruno, rascunho, { observacoes: 'Sem sal' }), 'ok');
  assert.match(await server.update(bruno, rascunho, { status: 'Confirmado' }), /não está mais à venda/);
});

test('an order that an older app has stored goes on its way', async () => {
  const { documents } = server.platform;
  const davi = server.platform.accounts.find('email', 'davi@cantina.com')!.uid;
  const caminho = 'locais/centro/pedidos/velho';
  // Numbers are texts here, and id and options are null. The list below adds an empty entry and a
  // line without product or value, so whatever reads the order has to cope with all of these.
  const linha = {
    id: null,
    produto: { id: 'x', nome: 'Antigo', preco: '9,00' },
    qnt: '2',
    valor: '18,00',
    opcoes: null,
  };
  const produtos = [null, linha, { ...linha, produto: null, valor: null }];
  documents.set(caminho, { status: 'Confirmado', tipo: 'Levar', produtos, valor_total: '18,00', acrescimo: '0,00' });
  documents.set('locais/centro/produtos/x', { id: 'x', nome: 'Antigo', preco: '9,00', on: true });
  // Read as the app does it, which leaves the line of two at 18,00 as the first one.
  const pedido = lerPedido(documents.get<Pedido>(caminho) as Pedido);
  assert.equal(await server.update(davi, caminho, { ...efeitoDe('retirar', pedido) }), 'ok');
  // One more at 9,00 makes three for 27, which is what the menu asks too. The order must therefore
  // end without a discount, although its old values were texts.
  const mais = comMaisUnidades({ ...pedido.produtos[0]!, ps: [] }, 1, new Date());
  assert.equal(await server.update(bruno, caminho, { produtos: [{ ...mais }], valor_total: 27 }), 'ok');
  const { descontoEquipe, produtos: ficaram } = documents.get<Pedido>(caminho)!;
  assert.partialDeepStrictEqual([descontoEquipe ?? null, ...ficaram], [null, { qnt: 3, valor: 27 }]);
});
