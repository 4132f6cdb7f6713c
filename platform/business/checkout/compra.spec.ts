/*
 * Places orders as one customer against a running test platform, and checks which are accepted,
 * what gets stored, and with which words the others are refused. Lines are built by the app's own
 * functions from the menu as it is stored at that moment, saved as a draft, and then moved on to a
 * status, so the app's prices and the platform's are held against each other. One server, its
 * clock and its menu serve all tests, which therefore depend on their order: some put back what
 * they change, but prices that were raised and hours that have passed remain for those that
 * follow.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import {
  comAdicionais,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
  type Escolhas,
} from '../../../app/catalog/choices/escolhas';
import { recalcularLinha } from '../../../app/catalog/choices/recalcular-linha';
import { copiarParaProduto, type Ingrediente } from '../../../app/catalog/ingrediente';
import type { Produto } from '../../../app/catalog/produto';
import { montarLinha } from '../../../app/checkout/montar-linha';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { decimal } from '../../../app/core/dinheiro';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { Local } from '../../../app/core/business-document/local';
import type { Pedido } from '../../../app/orders/record/pedido';
import { novaLinha, type OpcaoPedido, type ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { LIMITS } from '../../limits';
import { chaveDaConfiguracao } from '../../stock/configuracao-guardada';
import { ultimoTurno } from '../hours/turno';
import { eventually } from '../../test/eventually';
import { askForPix } from '../../test/orders';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

let server: TestPlatform;
let maria: string;

before(async () => {
  // Maria orders everything that there is.
  LIMITS.waitingOrders.ofOneAccount = Infinity;
  server = await TestPlatform.start({ demo: true });
  const { accounts, clock, memory, timetable } = server.platform;
  maria = accounts.find('email', 'maria@cantina.com')!.uid;
  // The menu has been like this for a while.
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
  // The timetable starts only once the clock has been moved, so the jump of two hours isn't seen
  // by jobs that are already running. The test about another day stops it for the same reason
  // before it moves the clock by hours.
  timetable.start();
  // And there is enough of everything.
  memory.remove(chaveDaConfiguracao('centro'));
});
after(() => server.stop());

/**
 * Both of these read from `centro` alone; what concerns `norte` goes through `documents` with its
 * full path. The `!` hides a missing document from the compiler only, so a wrong id shows up as an
 * error where the result is first used.
 */
const ler = <Tipo>(caminho: string) => server.platform.documents.get<Tipo>(`locais/centro/${caminho}`)!;
const listar = <Tipo>(colecao: string) => server.platform.documents.find<Tipo>(`locais/centro/${colecao}`);

/** Answers every group with its items from the given one on, as far as it takes them. */
function responder(escolhas: Escolhas, vez: number): Escolhas {
  // Serves ordinary groups and flavours alike, since both are found by id among `grupos`. A choice
  // without its group, or a group without items, would throw here rather than yield an incomplete
  // line.
  const escolher = (opcao: OpcaoPedido): OpcaoPedido => {
    const itens = escolhas.grupos.find(({ id }) => id === opcao.id)!.itens!;
    // The remainder lets `vez` go beyond the end of a group: with three items, 0, 1 and 2 take
    // each of them once, and 4 takes the second again. Only id, name and price are copied, so
    // whatever else the menu keeps with an item is left out of the order.
    const { id, nome, preco } = itens[vez % itens.length]!;
    const escolhido = { id, nome, preco };
    // A choice with a list gets one item, as often as the group demands but at least once: a
    // `qntMin` of 2 gives 2, while 0 or none gives 1. A choice without a list takes a single
    // `item` and no quantity.
    return opcao.itens
      ? { ...opcao, itens: [{ ...escolhido, qnt: Math.max(opcao.qntMin ?? 1, 1) }] }
      : { ...opcao, item: escolhido };
  };
  return { ...escolhas, opcoes: escolhas.opcoes.map(escolher), sabores: escolhas.sabores.map(escolher) };
}

/**
 * Goes the way of somebody who orders in the app: open the product, answer its groups, add extras,
 * and let `montarLinha` work out the line. `vez` varies everything at once, from the items to the
 * quantities, so a few numbers yield quite different lines of the same dish. The product is taken
 * as given, which lets a caller pass a version with the prices of the tables.
 */
function linhaDe(produto: Produto, vez = 0, quantidade: Partial<ProdutoPedido> = {}): ProdutoPedido {
  const daCategoria = listar<Ingrediente>('ingredientes').filter(({ categorias }) =>
    categorias.some(({ id }) => id === produto.categoria?.id),
  );
  // Extras are offered by category: an ingredient counts when one of its categories is that of the
  // product. A product that takes none gets an empty list, whatever its category has.
  const extras = produto.aceitaAdicionais ? daCategoria.map(copiarParaProduto) : [];
  const escolhas = comAdicionais(responder(novasEscolhas(produto, 'maisCaro'), vez), extras);
  // The quantities go round through 0, 1 and 2, shifted by `vez`. With `vez` 0 the first three
  // extras get 0, 1 and 2; with 1 they get 1, 2 and 0. So the first extra is really chosen only
  // when `vez` is no multiple of three.
  const adicionais = escolhas.adicionais.map((adicional, i) => ({ ...adicional, qnt: (i + vez) % 3 }));
  const todas = { ...escolhas, adicionais };
  const pronto = { produto: produtoEscolhido(produto, todas), opcoes: opcoesEscolhidas(todas) };
  // What the caller gives comes last and wins. Without it, a `vez` of 2 means three units and a
  // weight of 2.35.
  const linha = { qnt: vez + 1, peso: 0.35 + vez, ...quantidade };
  // Each call draws a new id, so two lines of the same dish are different lines to the platform. A
  // test that means the same line again has to keep the object, or copy its id.
  return montarLinha({ ...pronto, ...linha }, { ...novaLinha(), id: crypto.randomUUID() });
}

/**
 * The default is replaced as a whole and not merged. `prato(id, 2)` is one unit, but with `{ peso:
 * 0.3 }` the quantity falls back to `vez + 1`. The product is read anew at each call, so the line
 * has the price that the menu has at that moment.
 */
const prato = (id: string, vez = 0, quantidade: Partial<ProdutoPedido> = { qnt: 1 }) =>
  linhaDe(ler<Produto>(`produtos/${id}`), vez, quantidade);

interface Compra {
  produtos: ProdutoPedido[];
  /** What the coupon takes off. */
  reducao?: number;
}

/**
 * Counts through all tests and both businesses, so no path is used twice. The tests also read the
 * latest order back as `p${pedidos}`, which holds only until the next one is begun.
 */
let pedidos = 0;

/** Begins an order as Maria's app does, with the total that follows from the rest. Answers its path and the reply. */
async function comecar(compra: Compra & Data, local = 'centro'): Promise<[caminho: string, resposta: string]> {
  // Neither of these two is saved with the draft. The reduction only enters the total, as the app
  // would have worked it out, and the status is left to `colocar`, because every order begins as
  // 'Em cadastro'.
  const { produtos, reducao = 0, status, ...outros } = compra;
  const caminho = `locais/${local}/pedidos/p${++pedidos}`;
  const fixos = { tipo: 'Levar', valor_entrega: 0, forma_pagamento: 'Dinheiro', cliente: { uid: maria } };
  // The purchase overrides the fixed values, so an address replaces 'Levar' by 'Entregar'. The fee
  // isn't derived from it: it stays 0 unless the test names one, which is how delivery for nothing
  // gets asked for.
  const pedido = { ...fixos, produtos, ...outros };
  // A total that the test names is sent as it is, even a wrong one. It is the presence of the key
  // that counts and not its value. Otherwise the total follows from the lines, the fee and the
  // reduction, so that an order refused for one reason doesn't also fail for its sum.
  const total = 'valor_total' in outros ? {} : { valor_total: totalDoPedido(pedido, reducao).valor_total };
  const rascunho = { cliente_solicitou: true, status: 'Em cadastro', ...pedido, ...total };
  return [caminho, await server.set(maria, caminho, rascunho)];
}

/**
 * Places an order in two steps, as a draft and then with its status. If the draft is turned down
 * already, that answer is returned and nothing more is sent, so a test can match the refusal
 * without knowing at which step it came.
 */
async function colocar(compra: Compra & Data, local?: string): Promise<string> {
  const [caminho, resposta] = await comecar(compra, local);
  return resposta === 'ok' ? server.update(maria, caminho, { status: compra['status'] ?? 'Novo' }) : resposta;
}

/** Asks the acquirer for the code that pays the order. Answers the status of the reply. */
async function pedirPix(caminho: string): Promise<number> {
  // The path alternates collections and ids, so 'locais/centro/pedidos/p7' gives 'centro' and
  // 'p7'; the holes skip the names between them.
  const [, localId, , pedidoId] = caminho.split('/');
  const corpo = { localId, pedidoId, metodoPagamento: 'pix' };
  return (await server.call('POST', '/api/pagamento-online/pagar', corpo, maria)).status;
}

const salada = (qnt = 1) => prato('salada-da-casa', 0, { qnt });

/** Between three and four kilometres away. */
const PERTO_DO_NORTE = { logradouro: 'Rua dos Pintassilgos' };

/**
 * Meant to be spread into a purchase, where its `tipo` takes the place of the default. `outros`
 * comes last and can replace the street or the number as well as add a distance; the neighbourhood
 * is the part each caller has to name.
 */
const endereco = (bairro: string, outros: Data = {}) => ({
  tipo: 'Entregar',
  endereco_entrega: { logradouro: 'Rua das Flores', numero: '45', bairro, cidade: 'Curitiba', ...outros },
});

test('whatever a customer can choose from the menu is accepted at its price', async () => {
  const ingredientes = new Map(listar<Ingrediente>('ingredientes').map((ingrediente) => [ingrediente.id, ingrediente]));
  // What is sold by the staff alone is left out, since a customer is refused it; a later test
  // expects just that of such a product.
  const produtos = listar<Produto>('produtos').filter(({ vendaInterna }) => !vendaInterna);
  for (const produto of produtos) {
    // Whatever the demo has switched off is put on sale first, or its order would be refused for
    // that and say nothing of its price.
    server.platform.documents.update(`locais/centro/produtos/${produto.id}`, { on: true });
    // At home and at the table; as it was chosen, and as the cart prices it anew.
    const linhas = [produto, comPrecosDeConsumo(produto)].flatMap((versao) =>
      [0, 1, 2].flatMap((vez) => {
        // Two versions of the product, three ways to answer and two ways to price make twelve
        // lines, all in one order. The second of each pair is priced by `recalcularLinha`, and
        // gets an id of its own so that it isn't the same line twice. A difference between the
        // app's two ways of pricing and the platform's would refuse the whole order, and the
        // message names the dish.
        const linha = linhaDe(versao, vez);
        return [linha, { ...recalcularLinha(linha, versao, ingredientes, 'maisCaro'), id: `${linha.id}-2` }];
      }),
    );
    assert.equal(await colocar({ produtos: linhas }), 'ok', produto.nome);
  }
  // The loop would also pass with nothing to go through. This makes sure that the menu was really
  // there.
  assert.ok(produtos.length > 30);
});

test('a party orders twenty pizzas, each with its own of sixty flavours', async () => {
  const pizza = listar<Produto>('produtos').find(({ qntSabores }) => qntSabores)!;
  const imagem = `https://cantina.example/${'x'.repeat(150)}.jpg`;
  const opcoes = pizza.opcoes!.map((grupo) => {
    // Sixty copies of the first flavour, told apart by their id and each with a picture address of
    // 178 characters, so that the menu entry becomes long as well as varied. Groups that aren't
    // flavours stay as they are.
    const itens = Array.from({ length: 60 }, (_, i) => ({ ...grupo.itens![0]!, id: `sabor-${i}`, imagem }));
    return grupo.sabor ? { ...grupo, itens } : grupo;
  });
  server.platform.documents.update(`locais/centro/produtos/${pizza.id}`, { opcoes });
  // Built only after the menu has been saved, because `prato` reads the product from there. `vez`
  // runs from 0 to 19 and stays below sixty, so no flavour comes round again: the eighth pizza
  // takes 'sabor-7'. The default quantity keeps each line at one pizza instead of `vez + 1`.
  const pizzas = Array.from({ length: 20 }, (_, vez) => prato(pizza.id, vez));
  assert.equal(await colocar({ produtos: pizzas }), 'ok');
});

test('an honest order is accepted, however it is delivered and whatever makes it cheaper', async () => {
  const { clock, documents } = server.platform;
  const km = { ...PERTO_DO_NORTE, distancia: 3.5, latitude: -25.4, longitude: -49.25 };
  const amanha = somarDias(diaEm(clock.now()), 1);
  const agendamento = { inicio: momentoDe(amanha, '19:00'), termino: momentoDe(amanha, '20:00') };
  // Each entry is an order that has to go through with exactly these amounts. The scheduled one
  // must stay the last, because it is picked by its position further down.
  const honestos: [porque: string, compra: Compra & Data, local?: string][] = [
    ['the fee of a neighbourhood', { produtos: [salada()], valor_entrega: 8, ...endereco('batel ') }],
    ['free delivery from an amount on', { produtos: [salada(7)], ...endereco('Centro') }],
    ['the fee of a route', { produtos: [salada()], valor_entrega: 8, ...endereco('Ahú', km) }, 'norte'],
    ['a route that nobody could measure', { produtos: [salada()], ...endereco('Cabral') }, 'norte'],
    ['a coupon', { produtos: [salada(2)], cupomId: 'bem-vindo', cupom: 4.4, reducao: 4.4 }],
    ['points', { produtos: [salada(2)], desc: 6 }, 'norte'],
    ['a reward', { produtos: [{ ...prato('pao-de-alho'), qntResgatado: 1, valor: 0 }] }],
    ['a reward and more', { produtos: [{ ...prato('pao-de-alho'), qntResgatado: 1, valor: 0 }, salada()] }],
    [
      'a phone that his account has as a number',
      { produtos: [salada()], cliente: { uid: maria, celular: 41988880000 } },
    ],
    ['another day', { produtos: [salada()], agendado: true, agendamento, status: 'Agendado' }],
  ];
  documents.update(`locais/centro/usuarios/${maria}`, { scoreProdutos: 24 });
  // Where the business wants to decide on such orders.
  documents.update('locais/norte', { 'config.permitePedidoSemBairroOuKm': true });
  for (const [porque, compra, local = 'centro'] of honestos) {
    assert.equal(await colocar(compra, local), 'ok', porque);
    const { pago, valor_total } = documents.get<Pedido>(`locais/${local}/pedidos/p${pedidos}`)!;
    // An order that costs nothing counts as paid as soon as it is placed. The reward alone has a
    // total of 0 and is stored with `pago` true; with a salad beside it the total is above 0 and
    // `pago` is false. The comparison is strict, so the field has to be there as a boolean in
    // either case.
    assert.equal(pago, !valor_total, porque);
  }
  // The next test needs this off again: there `norte` has to turn down an address that comes
  // without a distance, which it has just accepted.
  documents.update('locais/norte', { 'config.permitePedidoSemBairroOuKm': false });

  // The checkout offers this where an order has to be for a certain time.
  documents.update('locais/centro', { 'config.retirar': false });
  // Without pickup, the default 'Levar' is refused for now but accepted for a set time. The
  // scheduled order from the list shows the second half with the same setting.
  assert.match(await colocar({ produtos: [salada()] }), /entregar ou retirar/);
  assert.equal(await colocar(honestos.at(-1)![1]), 'ok');
  documents.update('locais/centro', { 'config.retirar': true });
});

test('no address costs less for being said to lie nearer, and where nobody knows it the business decides', async () => {
  const { documents } = server.platform;
  // Each is said to lie at the door of the business, also by its postal code, which nobody reads who goes there.
  const { latitude, longitude, cep } = documents.get<Local>('locais/norte')!.endereco!;
  for (const [logradouro, bairro, distancia, valor_entrega, st_entrega] of [
    ['Rua dos Pintassilgos', 'Ahú', 3.5, 8, null],
    ['Viela sem placa', 'Ahú', 0.4, 5, 'distanciaMaior'],
    ['Viela sem placa', 'Ahú', 0.4, 0, 'novoBairro'],
    ['Viela sem placa', 'Vila sem mapa', 0.4, 5, 'distanciaMaior'],
  ] as const) {
    // The position and postal code are those of the business itself, whatever distance is claimed
    // beside them. Only the first row, a known street at 3.5, is confirmed; the others are
    // accepted with a mark in `st_entrega` for the business to decide on.
    const dito = { logradouro, distancia, latitude, longitude, cep };
    // From an amount on delivery is free.
    const produtos = [salada(valor_entrega ? 1 : 7)];
    const compra = { produtos, valor_entrega, ...endereco(bairro, dito) };
    const [caminho] = await comecar(compra, 'norte');
    assert.equal(await server.update(maria, caminho, { status: 'Novo' }), 'ok');
    // Nor is it told how near it is said to lie, also when the customer says so later.
    const complemento = { ...documents.get<Pedido>(caminho)!.endereco_entrega, complemento: 'Fundos', distancia: 0.1 };
    // The first round saves nothing new, the second claims a distance of 0.1, and both must leave
    // the same behind. Where the order is marked, the distance stays null; where the street was
    // confirmed it stays 3.5. So a later change of the address gets no more belief than the first
    // one.
    for (const mudanca of [{}, { endereco_entrega: complemento }]) {
      assert.equal(await server.update(maria, caminho, mudanca), 'ok');
      const { endereco_entrega, ...pedido } = documents.get<Pedido>(caminho)!;
      assert.deepEqual([pedido.st_entrega, endereco_entrega!.distancia], [st_entrega, st_entrega ? null : distancia]);
    }
  }
  // With nothing to confirm, it would be delivered free.
  const semDistancia = { produtos: [salada()], ...endereco('Ahú', PERTO_DO_NORTE) };
  // What is delivered free goes no farther than otherwise.
  const longe = {
    produtos: [salada(7)],
    ...endereco('Ahú', { ...PERTO_DO_NORTE, distancia: 6.1, latitude, longitude }),
  };
  // The first has no distance at all, the second 6.1 and enough salads for free delivery. Both are
  // refused as places that aren't delivered to, and not for the fee.
  for (const compra of [semDistancia, longe]) assert.match(await colocar(compra, 'norte'), /não fazemos entrega/);
  // However its name is written, also beside the postal code of a nearer street in the same neighbourhood.
  for (const [logradouro, codigo, distancia, valor_entrega] of [
    ['Rua dos Pintassilgos', cep, 0.4, 5],
    ['R dos Pintasilgos', cep, 0.4, 5],
    ['Sabiás (fundos)', '80540300', 2.4, 8],
  ] as const) {
    // Here the street can be recognised, so the fee that would fit the claimed distance is refused
    // instead of being left to the business. The shortened, misspelt and extended names must all
    // lead to the same answer as the plain one.
    const perto = endereco('Ahú', { logradouro, distancia, latitude, longitude, cep: codigo });
    assert.match(await colocar({ produtos: [salada()], valor_entrega, ...perto }, 'norte'), /A taxa de entrega mudou/);
  }
});

test('whoever names a cheaper neighbourhood than that of his street gets his order once the business agrees', async () => {
  // The mark depends on street and neighbourhood together. Rua das Acácias is marked when 'Centro'
  // is named with its fee of 5, also in its abbreviated form, but not with 'Água Verde' and 10.
  // Another street in 'Centro' isn't marked, nor is one that nobody knows, so the cheaper fee
  // alone raises no doubt.
  for (const [logradouro, bairro, valor_entrega, st_entrega] of [
    ['Rua das Acácias', 'Centro', 5, 'distanciaMaior'],
    ['R. das Acácias', 'Centro', 5, 'distanciaMaior'],
    ['Rua das Acácias', 'Água Verde', 10, null],
    ['Rua das Palmeiras', 'Centro', 5, null],
    ['Viela sem placa', 'Centro', 5, null],
  ] as const) {
    const compra = { produtos: [salada()], valor_entrega, ...endereco(bairro, { logradouro }) };
    assert.equal(await colocar(compra), 'ok', logradouro);
    assert.equal(ler<Pedido>(`pedidos/p${pedidos}`).st_entrega, st_entrega, logradouro);
  }
});

/** What a dishonest customer has tried with the tools of his browser, and what he is told. */
test('nobody names his own price', async () => {
  const batata = prato('batata-frita');
  const grande = { id: 'grande', nome: 'Grande', preco: '0,00' };
  // Replaces all the choices of the line and leaves its value alone. The price therefore stays
  // that of the honest line, and what gets refused is the change in the choices.
  const comOpcoes = (opcoes: object[]) => ({ ...batata, opcoes: opcoes as OpcaoPedido[] });
  // Relies on the order of the groups: the first has a single `item`, the second a list of
  // `itens`. The attempts below copy these two and alter one thing in each.
  const [tamanho, molhos] = batata.opcoes;
  const [maionese] = molhos!.itens!;
  const comExtras = { aceitaIngredientes: true, aceitaAdicionais: true };
  const { categoria } = ler<Produto>('produtos/lasanha-no-quilo');
  // The cheese joins the category of the lasagne, and the lasagne is opened for extras. Both have
  // to be stored before the line is built, since `linhaDe` looks for extras by category and only
  // where the product takes them.
  server.platform.documents.update('locais/centro/ingredientes/queijo', { categorias: [categoria] });
  server.platform.documents.update('locais/centro/produtos/lasanha-no-quilo', comExtras);
  // With a `vez` of 1 the first extra gets a quantity of 1; with 0 it would be there without being
  // chosen. That makes 0.3 times the price of a kilo too little, as it leaves the extra out.
  const lasanha = prato('lasanha-no-quilo', 1, { peso: 0.3 });
  const [queijo] = lasanha.produto.adicionais!;
  const velho = { on: true, tipoValor: 'Reais', valorDesconto: 5, validade: '2020-12-31' };
  server.platform.documents.set('locais/centro/cupons_desconto/velho', velho);
  const tentativas: [oQue: string, compra: Compra & Data, recusa: RegExp][] = [
    ['a price of his own', { produtos: [{ ...salada(), valor: 1 }] }, /O preço de Salada da casa mudou/],
    [
      'what comes with a weight by the kilo',
      { produtos: [{ ...lasanha, valor: decimal(0.3 * lasanha.produto.preco) }] },
      /O preço de Lasanha no quilo mudou/,
    ],
    ['a total of his own', { produtos: [salada()], valor_total: 5 }, /O total do pedido mudou/],
    ['a total without end', { produtos: [salada()], valor_total: 1e308 }, /O pedido está incompleto/],
    [
      'a large portion for a small price',
      { produtos: [comOpcoes([{ ...tamanho, item: grande }])] },
      /O preço de Batata frita mudou/,
    ],
    [
      'a group that does not exist',
      { produtos: [comOpcoes([...batata.opcoes, { ...tamanho, id: 'x' }])] },
      /mudou no cardápio/,
    ],
    ['nothing where something has to be chosen', { produtos: [comOpcoes([])] }, /mudou no cardápio/],
    ...[0, 0.01, 10_000].map((qnt): (typeof tentativas)[0] => [
      `${qnt} units`,
      { produtos: [{ ...salada(), qnt }] },
      /quantidade de Salada/,
    ]),
    ['a text for a number', { produtos: [{ ...salada(), qnt: 'x' as never }] }, /incompleto/],
    [
      'half a reward',
      { produtos: [{ ...prato('pao-de-alho'), qntResgatado: 0.5, valor: 7 }] },
      /quantidade de Pão de alho/,
    ],
    [
      'five of what comes once',
      { produtos: [comOpcoes([{ ...tamanho, item: { ...tamanho!.item, qnt: 5 } }])] },
      /mudou no cardápio/,
    ],
    [
      'the dearest item of a group twice',
      { produtos: [comOpcoes([tamanho!, { ...molhos, itens: [maionese, maionese] }])] },
      /mudou no cardápio/,
    ],
    [
      'as much of an extra as there may be, twice',
      { produtos: [{ ...lasanha, produto: { ...lasanha.produto, adicionais: [queijo, queijo] } }] },
      /mudou no cardápio/,
    ],
    ['a payment of his own', { produtos: [salada()], forma_pagamento: 'Já pago' }, /incompleto/],
    ['a discount without a coupon', { produtos: [salada()], cupom: 1, valor_total: 21 }, /O total do pedido mudou/],
    ['a bill beyond what the staff can write', { produtos: [salada(9999)] }, /incompleto/],
    ['no way to pay', { produtos: [salada()], forma_pagamento: null }, /outra forma de pagamento/],
    ['no lines', { produtos: null as never, valor_total: 5 }, /incompleto/],
    ['a table, among those of the staff', { produtos: [salada()], tipo: 'Consumir' }, /incompleto/],
    ['a cent less than nothing', { produtos: [salada()], desc: 0.001 }, /incompleto/],
    ['an empty order', { produtos: [] }, /escolhido os produtos/],
    ['what only the staff sells', { produtos: [prato('bolo-de-aniversario')] }, /não está disponível/],
    [
      'a product that is none',
      { produtos: [{ ...salada(), produto: { ...salada().produto, id: 'x' } }] },
      /não está disponível/,
    ],
    ['delivery for nothing', { produtos: [salada()], ...endereco('Batel') }, /A taxa de entrega mudou/],
    ['the same with a blank more', { produtos: [salada()], ...endereco('Água  Verde') }, /não fazemos entrega/],
    ['a neighbourhood that does not exist', { produtos: [salada()], ...endereco('Lua') }, /não fazemos entrega/],
    ['a reward that is none', { produtos: [{ ...salada(), qntResgatado: 1, valor: 0 }] }, /não pode ser resgatado/],
    ['points that he does not have', { produtos: [salada()], desc: 10 }, /desconto da fidelidade mudou/],
    [
      'a coupon below its minimum',
      { produtos: [salada()], cupomId: 'bem-vindo', cupom: 2.2, reducao: 2.2 },
      /precisa comprar no mínimo/,
    ],
    [
      'a reward of fifty kilos',
      { produtos: [{ ...lasanha, qntResgatado: 1, peso: 50, valor: 0 }] },
      /quantidade de Lasanha no quilo/,
    ],
    ['a coupon of years ago', { produtos: [salada()], cupomId: 'velho', reducao: 5 }, /O cupom expirou/],
    [
      'a part of his coupon, so that delivery is free',
      { produtos: [salada(7)], cupomId: 'bem-vindo', cupom: 4, reducao: 4, ...endereco('Centro') },
      /O total do pedido mudou/,
    ],
    ['credit', { produtos: [salada()], forma_pagamento: 'A prazo' }, /outra forma de pagamento/],
    ['a PIX that nobody confirms', { produtos: [salada()], forma_pagamento: 'Pix' }, /outra forma de pagamento/],
    [
      'a payment that he does not make',
      { produtos: [salada()], forma_pagamento: 'Pagamento online no celular' },
      /ainda não foi confirmado/,
    ],
  ];
  // Each attempt becomes an order of its own, and the expected words matter as much as the
  // refusal: they show that it failed for the reason tried and not for some other flaw in the
  // data.
  for (const [oQue, compra, recusa] of tentativas) assert.match(await colocar(compra), recusa, oQue);
});

test('what a customer says of an order beside his choices does not get there', async () => {
  const agua = prato('agua-mineral-500-ml');
  const bolo = {
    ...agua,
    produto: { ...agua.produto, nome: 'Bolo', detalhes: {}, novidade: 1 },
    statusProduto: 'Pronto',
  };
  server.platform.documents.update('locais/centro', { 'config.usarTaxaConsumo': true, 'config.taxaConsumo': 10 });
  const [caminho] = await comecar({
    produtos: [bolo as never, { ...agua, id: bolo.id }, salada()],
    forma_pagamento: 'Dinheiro',
    valorAcrescimo: 0,
    troco: '50,00',
    troco_do_cliente: 450,
    pontos: 900,
    cupom: 80,
    cliente: { uid: maria, nome: 'Fulana' },
    // Opens the drawer of many a cash desk.
    observacoes: 'Sem gelo\n\u001bp',
    // The fee is that of Curitiba, and the ticket would name both towns.
    ...endereco('Batel', { numero: '45\n\u001bp', referencia: 'Praça\n(3) Nhoque', uf: 'Araucária PR' }),
    valor_entrega: 8,
  });
  // An object whose `toString` is no function throws as soon as it is made into text. The order
  // must still be placed, and the field is stored as null below.
  const cartaoPagamento = { id: 'x', tipo: { toString: 5 } };
  assert.equal(await server.update(maria, caminho, { status: 'Novo', cartaoPagamento }), 'ok');
  const pedido = server.platform.documents.get<Pedido & Data>(caminho)!;
  const [linha, outra] = pedido.produtos;
  // Whoever took one of them off the bill would take the other.
  assert.notEqual(linha!.id, outra!.id);
  assert.partialDeepStrictEqual(linha, { produto: { nome: 'Água mineral 500 ml' }, statusProduto: 'A preparar' });
  assert.equal('novidade' in linha!.produto, false);
  // Without a time it would be on every ticket of the table that it is taken to, and be made again.
  assert.equal(linha!.ps.length, 1);
  const { troco_do_cliente, valor_total } = pedido;
  const { numero, referencia, uf } = pedido.endereco_entrega!;
  const textos = [pedido.cliente?.nome, numero, referencia, uf, pedido.observacoes];
  assert.deepEqual(textos, ['Maria Souza', '45 p', 'Praça (3) Nhoque', null, 'Sem gelo\n p']);
  assert.partialDeepStrictEqual(pedido, { cartaoPagamento: null, cupom: null, pontos: null, valorAcrescimo: 10 });
  // Of the two amounts sent, only the banknote of 50 counts. The change is worked out from it and
  // the total, and the 450 that the customer claimed is dropped.
  assert.equal(troco_do_cliente, 50 - valor_total);

  // The deliverer reads there how he is paid.
  for (const [tipoCartao, fica] of [
    ['Crédito Visa', 'Crédito Visa'],
    ['Já pago no app', null],
  ]) {
    // A card that the business knows is kept; an invented text is replaced by null while the order
    // itself still goes through.
    const [naPorta] = await comecar({ produtos: [agua], forma_pagamento: 'Maquininha de cartão', tipoCartao });
    assert.equal(await server.update(maria, naPorta, { status: 'Novo' }), 'ok');
    assert.equal(server.platform.documents.get<Pedido>(naPorta)!.tipoCartao, fica);
  }
});

test('what is off, closed or brand new is not to be had by whoever asks directly', async () => {
  const { documents, memory } = server.platform;
  const [turno] = listar('horarios_caixa');
  const caminho = (colecao: string, id: string) => `locais/centro/${colecao}/${id}`;
  // Each change is spread over the document as it stands, one level deep. That is why the case of
  // the minimum carries the whole `config`: given alone, `valorMinimoVenda` would wipe out the
  // other settings.
  const casos: [oQue: string, documento: string, mudanca: Data, compra: Compra & Data, recusa: RegExp][] = [
    [
      'a product',
      caminho('produtos', 'salada-da-casa'),
      { on: false },
      { produtos: [salada()] },
      /não está disponível/,
    ],
    [
      'a category',
      caminho('categorias', 'saladas-e-sopas'),
      { status: 'Desativado' },
      { produtos: [salada()] },
      /não está disponível/,
    ],
    [
      'the shop',
      caminho('horarios_caixa', turno!.id),
      { status: 'Fechado' },
      { produtos: [salada()] },
      /Estamos fechados/,
    ],
    [
      'a neighbourhood',
      caminho('taxas_entrega', 'nova'),
      { bairro: 'Cabral', valor: '9,00', outraCidade: false },
      { produtos: [salada()], ...endereco('Cabral') },
      /A taxa de entrega mudou/,
    ],
    [
      'a delivery that does not pay',
      'locais/centro',
      { config: { ...documents.get<Local>('locais/centro')!.config, valorMinimoVenda: '50,00' } },
      { produtos: [salada()], valor_entrega: 8, ...endereco('Batel') },
      /comprar no mínimo/,
    ],
  ];
  for (const [oQue, documento, mudanca, compra, recusa] of casos) {
    // Undefined for the neighbourhood, which is only created by the change. Its refusal speaks of
    // the fee and not of a place without delivery, so the new entry counts at once.
    const antes = documents.get<Data>(documento);
    documents.set(documento, { ...antes, ...mudanca });
    assert.match(await colocar(compra), recusa, oQue);
    // Each document is put back before the next case, or the closed shop would refuse everything
    // after it.
    if (antes) documents.set(documento, antes);
    // Products follow their category a moment later.
    await eventually(() => assert.ok(!memory.get<unknown[]>('sweeps')?.length));
  }
});

test('credit is to be had as long as the shop gives any, and gives it to this customer', async () => {
  const { documents } = server.platform;
  // Two switches, the customer's and the shop's, and credit needs both. The draft is begun with
  // both on and then tried with either of them off.
  const credito = (permiteVendaPrazo: boolean, vendaPrazo = true) => {
    documents.update(`locais/centro/usuarios/${maria}`, { permiteVendaPrazo });
    documents.update('locais/centro', { 'config.vendaPrazo': vendaPrazo });
  };
  credito(true);
  const [fiado] = await comecar({ produtos: [salada()], forma_pagamento: 'A prazo' });
  for (const [dela, daLoja] of [
    [false, true],
    [true, false],
  ]) {
    credito(dela!, daLoja);
    assert.match(await server.update(maria, fiado, { status: 'Novo' }), /outra forma de pagamento/);
  }
  credito(true);
  // The same draft as before: a refused update leaves it as it was, so it can still be placed once
  // credit is back.
  assert.equal(await server.update(maria, fiado, { status: 'Novo' }), 'ok');
  credito(false);
  // The order was placed on credit, which has been withdrawn since. Growing to nine salads is
  // checked like a new purchase on credit and refused, although the total is right.
  const mais = { produtos: [salada(9)], valor_total: salada(9).valor };
  assert.match(await server.update(maria, fiado, mais), /outra forma de pagamento/);
});

test('a price of the last hour is good for what it was the price of', async () => {
  const { documents } = server.platform;
  const semPromocao = { on: true, tipoValor: 'Reais', valorDesconto: 1, aceitaPromocao: false };
  documents.set('locais/centro/cupons_desconto/sem-promocao', semPromocao);
  const { opcoes } = ler<Produto>('produtos/batata-frita');
  const categoria = { id: 'tortas' };
  const trufa = {
    id: 'trufa',
    nome: 'Trufa',
    on: true,
    preco: '0,00',
    permiteAdicional: false,
    categorias: [categoria],
  };
  documents.set('locais/centro/ingredientes/trufa', trufa);
  // The truffle now has two versions within the same hour: free but not to be added, and to be
  // added for 40,00. The order may not combine the price of the one with the permission of the
  // other. Sugar may be added too, but has no category and so belongs to no dish here.
  documents.update('locais/centro/ingredientes/trufa', { preco: '40,00', permiteAdicional: true });
  documents.set('locais/centro/ingredientes/acucar', {
    ...trufa,
    id: 'acucar',
    permiteAdicional: true,
    categorias: [],
  });
  const com = (id: string) => ({ adicionais: [{ ingrediente: { id }, qnt: 1 }] });
  const extras = { aceitaIngredientes: true, aceitaAdicionais: true, ingredientes: [] };
  const comOpcoes = { aceitaOpcoes: true, opcoes };
  const semItens = { aceitaOpcoes: true, opcoes: opcoes!.map((grupo) => ({ ...grupo, itens: [] })) };
  const soNasMesas = { vendaConsumo: true, vendaDelivery: false, precoConsumo: '30,00' };
  const casos: [quando: string, antes: Data, escolhido: Data, compra: Data, resposta: RegExp][] = [
    ['it was for sale', {}, {}, {}, /ok/],
    ['it was off', { on: false }, {}, {}, /O preço de Torta mudou/],
    ['something had to be chosen with it', comOpcoes, {}, {}, /O preço de Torta mudou/],
    ['there was nothing to choose with it', semItens, {}, {}, /O preço de Torta mudou/],
    ['only tables had it', soNasMesas, {}, {}, /O preço de Torta mudou/],
    ['only the staff sold it', { vendaInterna: true }, {}, {}, /O preço de Torta mudou/],
    ['nobody could add this to it', extras, com('trufa'), {}, /O preço de Torta mudou/],
    ['this was never for dishes like it', extras, com('acucar'), {}, /Torta mudou no cardápio/],
    ['it took no coupons', { isPromocao: true }, {}, { cupomId: 'sem-promocao', reducao: 1 }, /com promoções/],
  ];
  for (const [i, [quando, antes, escolhido, compra, resposta]] of casos.entries()) {
    const torta = { id: `torta-${i}`, nome: 'Torta', on: true, categoria, medida: 'Unidade', preco: '1,00' };
    documents.set(`locais/centro/produtos/${torta.id}`, { ...torta, ...antes });
    const aberto = { on: true, vendaInterna: false, vendaDelivery: true };
    // Undoes what the cases had put in the way, so the cake can be ordered plainly now, but for
    // 50,00. A line at 1,00 can then be justified only by the version before, and is refused when
    // that version couldn't have been sold like this. In the coupon case the old price does hold,
    // and with it the promotion that excludes the coupon.
    const agora = { ...aberto, preco: '50,00', aceitaOpcoes: false, isPromocao: false };
    documents.update(`locais/centro/produtos/${torta.id}`, agora);
    const linha = { id: 'l', produto: { ...torta, ...escolhido }, qnt: 1, valor: 1, opcoes: [], ps: [] };
    assert.match(await colocar({ produtos: [linha as never], ...compra }), resposta, quando);
  }
  // Somebody of the staff makes it cheap for a minute, so that his friends have it so for an hour.
  const torta = { id: 'torta', nome: 'Torta', on: true, categoria, medida: 'Unidade', preco: '50,00' };
  documents.set('locais/centro/produtos/torta', torta);
  // Unlike in the cases above, 1,00 isn't the first price of this cake: 50,00 stands before and
  // after it, and the clock isn't moved in between. Such a price isn't honoured, though it lies
  // within the hour.
  for (const preco of ['1,00', '50,00']) documents.update('locais/centro/produtos/torta', { preco });
  const barata = { id: 'l', produto: torta, qnt: 1, valor: 1, opcoes: [], ps: [] };
  assert.match(await colocar({ produtos: [barata as never] }), /O preço de Torta mudou/);
});

test('a placed order is changed at the prices of the menu, and keeps those of what it had', async () => {
  const { clock, documents } = server.platform;
  // Sends the lines together with a total that fits them, so that a refusal concerns the prices or
  // the fee. A total that doesn't fit is tried separately, by sending the lines alone.
  const mudar = (caminho: string, { produtos, ...outros }: Compra & Data) => {
    const { valor_total } = totalDoPedido({ produtos, valor_entrega: 0, ...outros }, 0);
    return server.update(maria, caminho, { produtos, valor_total, ...outros });
  };
  const [uma, batata] = [salada(), prato('batata-frita')];
  const [lasanha, inteira] = [0.3, 3].map((peso) => prato('lasanha-no-quilo', 0, { peso }));
  const [caminho] = await comecar({ produtos: [uma, batata, lasanha!] });
  await server.update(maria, caminho, { status: 'Novo' });
  // The choices of another portion with the value of the first: the line keeps its id, but it is
  // no longer what was ordered.
  const grande = { ...batata, opcoes: prato('batata-frita', 2).opcoes };
  assert.match(await mudar(caminho, { produtos: [uma, grande] }), /O preço de Batata frita mudou/);
  assert.match(await mudar(caminho, { produtos: [uma, uma, { ...uma, qnt: 9 }] }), /O preço de Salada da casa mudou/);
  assert.match(await mudar(caminho, { produtos: [uma], ...endereco('Batel') }), /A taxa de entrega mudou/);
  assert.match(await server.update(maria, caminho, { produtos: [salada(9)] }), /O total do pedido mudou/);

  // Until the other payment has come, it is paid for as it was agreed.
  await server.update(maria, caminho, { forma_pagamento: 'Pagamento online no celular' });
  // The change of payment isn't stored before the money has come, so the order never stands as
  // paid online without a payment.
  assert.equal(documents.get<Pedido>(caminho)?.forma_pagamento, 'Dinheiro');
  for (const forma_pagamento of ['A prazo', 'Pix']) {
    assert.match(await server.update(maria, caminho, { forma_pagamento }), /outra forma de pagamento/);
  }

  // As an older app may have stored it.
  documents.update(caminho, { valor_entrega: '0,00', desc: '0' });
  documents.update(`locais/centro/usuarios/${maria}`, { cpf: 52998224725 });
  assert.equal(await server.update(maria, caminho, { observacoes: 'Sem sal' }), 'ok');
  const lugar = { latitude: '-25.44', longitude: '-49.29' };
  assert.equal(await colocar({ produtos: [uma], ...endereco('Batel', lugar), valor_entrega: 8 }), 'ok');

  for (const id of ['salada-da-casa', 'lasanha-no-quilo']) {
    documents.update(`locais/centro/produtos/${id}`, { preco: '90,00' });
  }
  const passar = (minutos: number) => clock.set(new Date(clock.now().getTime() + minutos * 60_000));
  // Fifty minutes after the change the old price is still accepted, and another twenty minutes
  // later it isn't. From here on a salad costs 90,00 to whoever calls `salada()`, in the following
  // tests too.
  passar(50);
  assert.equal(await colocar({ produtos: [uma] }), 'ok', 'The price was good a moment ago.');
  passar(20);
  assert.match(await colocar({ produtos: [uma] }), /O preço de Salada da casa mudou/);
  const nova = salada();
  // Seventy minutes later the lines of the placed order keep their old price, while the salad that
  // is added comes at 90,00, as `salada()` has just read it from the menu.
  assert.equal(await mudar(caminho, { produtos: [uma, lasanha!, { ...nova, id: 'nova' }] }), 'ok');
  // The old price covers only what the order had. A second line of the same dish, a second unit in
  // the same line, and three kilos instead of 0.3 each go beyond that and would cost the price of
  // today.
  const deMais = [[uma, { ...uma, id: 'nova' }], [{ ...uma, qnt: 2, valor: 2 * uma.valor }], [inteira!]];
  for (const produtos of deMais) assert.match(await mudar(caminho, { produtos }), /O preço de .* mudou/);
});

test('where everything is paid in the app, so is what was free when it was ordered', async () => {
  const { documents } = server.platform;
  const { fps } = documents.get<Local>('locais/centro')!;
  documents.set('locais/centro/cupons_desconto/tudo', { on: true, tipoValor: 'Porcentagem', valorDesconto: 100 });
  documents.update('locais/centro', { fps: ['Pagamento online no celular'] });
  const uma = salada();
  // With everything taken off there is nothing left to pay, so the default of cash is accepted
  // although the shop now takes online payment alone. Nothing paid also means no change, whatever
  // banknote was named.
  const [caminho] = await comecar({ produtos: [uma], cupomId: 'tudo', reducao: uma.valor, troco: '100,00' });
  assert.equal(await server.update(maria, caminho, { status: 'Novo' }), 'ok');
  assert.equal(documents.get<Pedido>(caminho)!.troco_do_cliente, null);
  // Without the coupon the order costs something again, and the way it is paid is then checked as
  // for any other.
  const semCupom = { cupomId: null, valor_total: uma.valor };
  assert.match(await server.update(maria, caminho, semCupom), /outra forma de pagamento/);
  const online = { ...semCupom, forma_pagamento: 'Pagamento online no celular' };
  assert.match(await server.update(maria, caminho, online), /ainda não foi confirmado/);
  documents.update('locais/centro', { fps });
});

test('the prices of the tables are those of a business that has some', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/produtos/salada-da-casa';
  documents.update(caminho, { precoDiferenteConsumo: true, precoConsumo: '5,00' });
  const naMesa = { produtos: [linhaDe(comPrecosDeConsumo(documents.get<Produto>(caminho)!), 0, { qnt: 1 })] };
  const [pedido] = await comecar(naMesa);
  assert.equal(await server.update(maria, pedido, { status: 'Novo' }), 'ok');
  // Nobody has it brought to him for that, also when he says so later.
  const entrega = { ...endereco('Batel'), valor_entrega: 8 };
  assert.match(await colocar({ ...naMesa, ...entrega }), /O preço de Salada da casa mudou/);
  // The total of 13 is right for 5,00 at the table and a fee of 8, so it is the price of the salad
  // that gets refused and not the sum.
  assert.match(await server.update(maria, pedido, { ...entrega, valor_total: 13 }), /O preço de Salada da casa mudou/);
  documents.update('locais/centro', { 'config.consumir': false });
  assert.match(await colocar(naMesa), /O preço de Salada da casa mudou/);
  documents.update('locais/centro', { 'config.consumir': true });
  documents.update(caminho, { precoDiferenteConsumo: false });
});

test('what was agreed for one day is not to be had for it on another', async () => {
  const { clock, documents, timetable } = server.platform;
  // The end of a shift would finish its orders as soon as the clock is set.
  timetable.stop();
  const passar = (horas: number) => clock.set(new Date(clock.now().getTime() + horas * 60 * 60_000));
  const sopa = prato('sopa-de-capeletti');
  const dia = (dias: number) => {
    const data = somarDias(diaEm(clock.now()), dias);
    return { agendado: true, agendamento: { inicio: momentoDe(data, '19:00'), termino: momentoDe(data, '20:00') } };
  };
  const [hoje] = await comecar({ produtos: [sopa] });
  const [agendado] = await comecar({ produtos: [sopa], ...dia(2) });
  for (const [caminho, status] of [
    [hoje, 'Novo'],
    [agendado, 'Agendado'],
  ] as const) {
    assert.equal(await server.update(maria, caminho, { status }), 'ok');
  }
  documents.update('locais/centro/produtos/sopa-de-capeletti', { preco: '99,00' });
  // Two hours are enough for the former price to be forgotten. What keeps the old price from now
  // on is the agreement of the order, for its day only: moving it to another day, or making it one
  // for now, asks for the 99,00.
  passar(2);
  for (const outro of [dia(3), { agendado: false, agendamento: null }]) {
    assert.match(await server.update(maria, agendado, outro), /O preço de .* mudou/);
  }
  for (const caminho of [hoje, agendado]) {
    assert.equal(await server.update(maria, caminho, { observacoes: 'Bem quente' }), 'ok');
  }

  // Nobody has taken the other one on, neither for a day nor in its shift.
  const { id, ...turno } = ultimoTurno(documents, 'centro')!;
  // Two limits are tried one after the other. With 23 hours more the order is 25 hours old, which
  // is too much. The clock then goes back, the shift is closed, and another begins twelve hours
  // later: the order is only 14 hours old but belongs to a shift that is over. Calling it off
  // remains possible.
  passar(23);
  assert.match(await server.update(maria, hoje, { observacoes: 'Bem quente' }), /é de outro dia/);
  passar(-23);
  documents.update(`locais/centro/horarios_caixa/${id}`, { status: 'Fechado', termino: clock.now() });
  passar(12);
  documents.set('locais/centro/horarios_caixa/outro', { ...turno, id: 'outro', inicio: clock.now(), termino: null });
  assert.match(await server.update(maria, hoje, { observacoes: 'Bem quente' }), /é de outro dia/);
  assert.equal(await pedirPix(hoje), 409);
  assert.equal(await server.update(maria, hoje, { status: 'Cancelado' }), 'ok');
  timetable.start();
});

test('an order is accepted as it was paid for, whatever has run out meanwhile, and not as another one', async () => {
  const { adquirente, documents, timetable, clock } = server.platform;
  // Pays as a customer would: ask for the code, let the acquirer mark the charge as paid, then let
  // its notice reach the platform. The first charge in the list is taken for the one just asked
  // for, so nothing else may ask for one in between.
  const pagar = async (caminho: string) => {
    assert.equal(await pedirPix(caminho), 200);
    const [{ id }] = adquirente.cobrancas();
    adquirente.pagarPix(id);
    await server.call('POST', '/api/pagamento-online/webhook/pix/centro', { id });
  };
  const compra = { produtos: [prato('cannoli', 0, { qnt: 5 })], forma_pagamento: 'Pagamento automático via PIX' };
  const [comCupom] = await comecar({ ...compra, cupomId: 'bem-vindo', cupom: 6, reducao: 6 });
  await pagar(comCupom);
  documents.update('locais/centro/cupons_desconto/bem-vindo', { on: false });
  // Apps write their lines again, in their own form.
  const produtos = compra.produtos.map((linha) => ({ ...linha, exibirOpcoes: true }));
  assert.equal(await server.update(maria, comCupom, { status: 'Novo', produtos }), 'ok');
  // Five cannoli at 60 less the coupon of 6 make the 54 that were paid. The salad on top would
  // have to be paid separately, so a paid order doesn't grow, even with a correct total.
  const mais = { produtos: [...produtos, salada()], valor_total: 54 + salada().valor, forma_pagamento: 'Dinheiro' };
  assert.match(await server.update(maria, comCupom, mais), /já foi pago/);

  // What was paid would be the price of the order.
  const [barato] = await comecar({ ...compra, produtos: [{ ...compra.produtos[0]!, valor: 1 }] });
  assert.equal(await pedirPix(barato), 409);

  const [trocado] = await comecar(compra);
  await pagar(trocado);
  // Five hundred pieces with the value of five: the total still equals what was paid, so comparing
  // sums alone wouldn't notice it. Each way of saving it has to check the line, as a draft, with
  // `pendenteNovo`, and when it is placed.
  const muitos = { produtos: [{ ...prato('cannoli', 0, { qnt: 500 }), valor: 60 }] };
  for (const mudanca of [muitos, { ...muitos, pendenteNovo: true }, { ...muitos, status: 'Novo' }]) {
    assert.match(await server.update(maria, trocado, mudanca), /O preço de Cannoli mudou/);
  }
  clock.set(new Date(clock.now().getTime() + 3 * 60_000));
  // The customer has never managed to place this order. Three minutes later the timetable does it,
  // with the lines that were paid for and the total of 60.
  timetable.runAll();
  assert.partialDeepStrictEqual(documents.get(trocado), { status: 'Novo', pago: true, valor_total: 60 });
});

test('what the staff has had a hand in, its customer neither changes nor calls off', async () => {
  const { documents } = server.platform;
  const daLoja: [mudanca: Data, recusa: RegExp][] = [
    [{ atendente: { uid: 'ana', nome: 'Ana' } }, /A equipe já mexeu neste pedido/],
    [{ pago: true, forma_pagamento: 'Dinheiro' }, /você já pagou na loja/],
    [{ notaFiscal: { id: 'n', emitida: true, cancelada: false } }, /já emitimos a NFC-e/],
  ];
  for (const [mudanca, recusa] of daLoja) {
    for (const status of ['Novo', 'Aguardando pagamento']) {
      const [caminho] = await comecar({ produtos: [salada(2)] });
      askForPix(server, 'centro', caminho.split('/').at(-1)!);
      assert.equal(await server.update(maria, caminho, { status }), 'ok');
      assert.equal(documents.get<Pedido>(caminho)!.status, status);
      // Written straight to the store, as the work of the shop, and not in the name of the
      // customer.
      documents.update(caminho, mudanca);
      const menos = { produtos: [salada()], valor_total: salada().valor };
      // As a draft it would be all his again, and a PIX that he leaves unpaid would call it off.
      const para = ['Em cadastro', 'Aguardando pagamento', 'Cancelado'].map((outro) => ({ status: outro }));
      // Three marks of the shop, two states and four wishes make 24 refusals. The order stays as
      // it was after each, so one order can serve all four.
      for (const desejo of [menos, ...para]) {
        assert.match(await server.update(maria, caminho, desejo), recusa, `${status} ${JSON.stringify(desejo)}`);
      }
    }
  }
});

test('what the kitchen has on paper, its customer neither changes nor calls off', async () => {
  const [caminho] = await comecar({ produtos: [salada(2)] });
  assert.equal(await server.update(maria, caminho, { status: 'Novo' }), 'ok');
  const bruno = server.platform.accounts.find('email', 'bruno@cantina.com')!.uid;
  // A ticket for something else may become one for this.
  assert.equal(await server.set(bruno, 'locais/centro/impressoes/t', { teste: true, impressora: 'cozinha' }), 'ok');
  const pedido = caminho.split('/').at(-1)!;
  assert.equal(await server.update(bruno, 'locais/centro/impressoes/t', { pedido, teste: false }), 'ok');
  // Taking the mark of printing back doesn't free the order: once a ticket was made for it, the
  // customer is refused all the same. The ticket began as a test and was only later pointed at
  // this order, which has to count just as much.
  assert.equal(await server.update(bruno, caminho, { impresso: false }), 'ok');
  for (const mudanca of [{ produtos: [salada()], valor_total: salada().valor }, { status: 'Cancelado' }]) {
    assert.match(await server.update(maria, caminho, mudanca), /A equipe já mexeu neste pedido/);
  }
});

test('nobody keeps the staff from confirming his order by saving it without end', async () => {
  const [caminho] = await comecar({ produtos: [salada()] });
  assert.equal(await server.update(maria, caminho, { status: 'Novo' }), 'ok');
  const salvar = () => server.update(maria, caminho, { observacoes: 'Sem cebola' });
  const respostas = await Promise.all(Array.from({ length: 70 }, salvar));
  // The answers come in the order of the calls, whichever finishes first. The twenty-first save
  // still passes and the seventieth doesn't, so the limit lies somewhere between them, well above
  // what ordinary use needs.
  assert.equal(respostas[20], 'ok');
  assert.match(respostas.at(-1)!, /Muitas alterações/);
  // Calling the order off isn't held back by the limit that the saves have just reached.
  assert.equal(await server.update(maria, caminho, { status: 'Cancelado' }), 'ok');
});
