import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { lineOf, openKitchen, orderOf } from '../../test/orders';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  addManager(server, 'centro', 'ana');
  server.platform.documents.set('locais/centro', { id: 'centro', config: { numeracaoConsumo: true } });
  openKitchen(server, 'centro');
});

after(() => server.stop());

interface Pedido {
  numero?: number;
  cliente?: object;
  pago?: boolean;
  formasPagamento?: { fp: string; valor: number }[];
  partesPagas?: { valor: number }[];
  data_insercao?: Date;
  data_confirmacao?: Date;
}

function ler(id: string): Pedido {
  return server.platform.documents.get<Pedido>(`locais/centro/pedidos/${id}`)!;
}

function pedidoDe(uid: string, status: string, outros = {}) {
  return orderOf(uid, 30, { status, ...outros });
}

test('an order is numbered when it is placed, and a later save from an old copy changes none of its stamps', async () => {
  assert.equal(await server.set('rui', 'locais/centro/pedidos/a', pedidoDe('rui', 'Em cadastro')), 'ok');
  const rascunho = ler('a');
  assert.equal(rascunho.numero, undefined);
  assert.ok(rascunho.data_insercao);

  assert.equal(await server.update('rui', 'locais/centro/pedidos/a', { status: 'Novo' }), 'ok');
  const feito = ler('a');
  assert.equal(feito.numero, 1);
  assert.ok(feito.data_insercao! > rascunho.data_insercao);

  assert.equal(await server.set('ana', 'locais/centro/pedidos/a', pedidoDe('rui', 'Confirmado')), 'ok');
  const { data_confirmacao, ...carimbos } = ler('a');
  assert.ok(data_confirmacao);
  assert.deepEqual([carimbos.numero, carimbos.data_insercao], [1, feito.data_insercao]);

  // Whoever has ordered it in the app stays its customer, with his own name.
  assert.equal(await server.update('ana', 'locais/centro/pedidos/a', { cliente: { id: 'k1', nome: 'Nina' } }), 'ok');
  assert.deepEqual(ler('a').cliente, { uid: 'rui', nome: 'rui' });
});

test('numbers start again with each shift, and orders at the table are counted on their own', async () => {
  const { documents } = server.platform;
  let data_hora: Date;
  const abrirTurno = (id: string) => {
    data_hora = new Date();
    documents.set(`locais/centro/horarios_caixa/${id}`, { id, status: 'Aberto', inicio: data_hora });
  };
  const numeroDoNovo = async (id: string, tipo: string) => {
    await server.set('ana', `locais/centro/pedidos/${id}`, pedidoDe('rui', 'Novo', { tipo, data_hora }));
    return ler(id).numero;
  };
  documents.update('locais/centro/pedidos/a', { status: 'Finalizado' });
  abrirTurno('almoco');
  assert.equal(await numeroDoNovo('b1', 'Levar'), 1);
  assert.equal(await numeroDoNovo('b2', 'Entregar'), 2);
  assert.equal(await numeroDoNovo('b3', 'Consumir'), 1);
  await server.remove('ana', 'locais/centro/pedidos/b2');
  assert.equal(await numeroDoNovo('b4', 'Levar'), 3);
  // What is still under way would come along into the next shift.
  for (const id of ['b1', 'b3', 'b4']) documents.update(`locais/centro/pedidos/${id}`, { status: 'Finalizado' });
  abrirTurno('jantar');
  assert.equal(await numeroDoNovo('b5', 'Levar'), 1);
  // An order of long ago that is used for another sale would hide that in the reports of then.
  documents.update('locais/centro/pedidos/b5', { data_hora: new Date(0) });
  await server.update('ana', 'locais/centro/pedidos/b5', { produtos: [lineOf(4)], valor_total: 40 });
  assert.deepEqual(documents.get('locais/centro/pedidos/b5')!['data_hora'], data_hora!);

  // Nor does one that somebody has kept as a draft since then.
  documents.set(
    'locais/centro/pedidos/b6',
    pedidoDe('', 'Em cadastro', { cliente_solicitou: false, data_hora: new Date(0) }),
  );
  assert.equal(await server.update('ana', 'locais/centro/pedidos/b6', { status: 'Confirmado' }), 'ok');
  assert.deepEqual(documents.get('locais/centro/pedidos/b6')!['data_hora'], data_hora!);

  // Orders that were brought along from elsewhere have their numbers.
  documents.set('locais/norte', { id: 'norte', config: { continuarNumeracao: true } });
  addManager(server, 'norte', 'ana');
  openKitchen(server, 'norte');
  documents.set('locais/norte/pedidos/antigo', pedidoDe('rui', 'Finalizado', { numero: 37 }));
  await server.set('ana', 'locais/norte/pedidos/novo', pedidoDe('rui', 'Novo'));
  assert.equal(documents.get('locais/norte/pedidos/novo')?.['numero'], 38);
});

const paga = (pedido: string) => ({ pedido, status: 'CONFIRMADO', valor: 30, dataPagamento: new Date() });

test('an order stays paid only as far as its payments cover it', async () => {
  const { documents } = server.platform;
  const mudar = async (reais: number) => {
    const { produtos, valor_total } = orderOf('rui', reais);
    assert.equal(await server.update('rui', 'locais/centro/pedidos/c', { produtos, valor_total }), 'ok');
    return ler('c').pago;
  };
  await server.set('rui', 'locais/centro/pedidos/c', pedidoDe('rui', 'Em cadastro'));
  documents.set('locais/centro/pagamentos/p', paga('c'));
  documents.update('locais/centro/pedidos/c', { pago: true });
  assert.deepEqual([await mudar(30), await mudar(40)], [true, false]);
  // Paid at the counter, it has grown and become smaller again.
  const emParte = { valor_total: 60, partesPagas: [emDinheiro(20), emDinheiro(30)] };
  const pix = { forma_pagamento: 'Pagamento automático via PIX' };
  documents.set('locais/centro/pedidos/parte', pedidoDe('rui', 'Confirmado', { ...emParte, ...pix, pago: false }));
  for (const passo of [{ valor_total: 30 }, { status: 'Finalizado' }]) {
    assert.equal(await server.update('ana', 'locais/centro/pedidos/parte', passo), 'ok');
  }
  assert.deepEqual(ler('parte').formasPagamento, [emDinheiro(20), emDinheiro(10)]);
  // Somebody has split all of it before, and now says that the rest has come.
  const dividido = { ...emParte, formasPagamento: [emDinheiro(60)], forma_pagamento: 'Pix', pago: false };
  documents.set('locais/centro/pedidos/resto', pedidoDe('rui', 'Confirmado', dividido));
  assert.equal(await server.update('ana', 'locais/centro/pedidos/resto', { pago: true }), 'ok');
  const pagas = ler('resto').partesPagas!.map(({ valor }) => valor);
  assert.deepEqual(pagas, [20, 30, 10]);
  // Whoever takes back that it was paid has it paid as it was, and not as the rest would have been.
  const porEngano = { pago: true, partesPagas: [emDinheiro(30)], forma_pagamento: 'Pix' };
  documents.set('locais/centro/pedidos/engano', pedidoDe('rui', 'Confirmado', porEngano));
  assert.equal(await server.update('ana', 'locais/centro/pedidos/engano', { pago: false }), 'ok');
  assert.partialDeepStrictEqual(ler('engano'), { pago: false, partesPagas: [], forma_pagamento: 'Dinheiro' });
  // What has gone back of a split bill is owed again when it grows.
  const pagoEmPartes = { pago: true, formasPagamento: [emDinheiro(10), emDinheiro(20)] };
  documents.set('locais/centro/pedidos/volta', pedidoDe('rui', 'Confirmado', pagoEmPartes));
  for (const valor_total of [10, 30]) await server.update('ana', 'locais/centro/pedidos/volta', { valor_total });
  assert.deepEqual(ler('volta').partesPagas, [emDinheiro(10)]);
});

test('a surcharge on what was paid in the app is paid on its own, in one way or in several', async () => {
  const pix = 'Pagamento automático via PIX';
  const acrescimo = { status: 'Finalizado', pago: true, acrescimo: 6, valor_total: 36 };
  const casos: [id: string, pagamento: object, partes: [string, number][]][] = [
    ['s1', { forma_pagamento: 'Dinheiro' }, [['Dinheiro', 6]]],
    [
      's2',
      { forma_pagamento: null, formasPagamento: [emDinheiro(2), emDinheiro(4)] },
      [
        ['Dinheiro', 2],
        ['Dinheiro', 4],
      ],
    ],
    ['s3', {}, [['Dinheiro', 6]]],
    ['s4', { formasPagamento: [{ fp: pix, valor: 6 }] }, [['Pix', 6]]],
  ];
  for (const [id, pagamento, partes] of casos) {
    const caminho = `locais/centro/pedidos/${id}`;
    server.platform.documents.set(
      caminho,
      pedidoDe('rui', 'Pronto para retirar', { pago: true, forma_pagamento: pix }),
    );
    assert.equal(await server.update('ana', caminho, { ...acrescimo, ...pagamento }), 'ok');
    const pagas = ler(id).formasPagamento!.map(({ fp, valor }) => [fp, valor]);
    assert.deepEqual(pagas, [[pix, 30], ...partes]);
  }
  // All of it once more would be in the drawer besides.
  server.platform.documents.set(
    'locais/centro/pedidos/s1',
    pedidoDe('rui', 'Confirmado', { pago: true, forma_pagamento: pix }),
  );
  const tudo = { ...acrescimo, formasPagamento: [emDinheiro(36)] };
  assert.match(await server.update('ana', 'locais/centro/pedidos/s1', tudo), /soma dos valores/);
});

test('a closed bill is in the drawer, at the bank or owed by somebody, whatever the staff calls it', async () => {
  const caminho = 'locais/centro/pedidos/fechado';
  const pix = 'Pagamento automático via PIX';
  const casos: [pagamento: object, resposta: RegExp, fica: object][] = [
    [{ forma_pagamento: pix }, /ok/, { forma_pagamento: 'Pix', pago: true }],
    [{ formasPagamento: [{ fp: pix, valor: 30 }] }, /ok/, { formasPagamento: [{ fp: 'Pix', valor: 30 }], pago: true }],
    [{ forma_pagamento: 'Pix', chavePix: 'de@ana.com' }, /ok/, { chavePix: null }],
    [{ forma_pagamento: 'A prazo', formasPagamento: [emDinheiro(30)] }, /ok/, { formasPagamento: null, pago: false }],
    [{ forma_pagamento: 'A prazo', status: 'Em andamento' }, /ok/, { pago: false }],
    [{ formasPagamento: [{ fp: 'A prazo', valor: 30 }] }, /Só a conta inteira/, { status: 'Confirmado' }],
  ];
  for (const [pagamento, resposta, fica] of casos) {
    server.platform.documents.set(caminho, pedidoDe('rui', 'Confirmado'));
    const fechar = { status: 'Finalizado', pago: true, ...pagamento };
    assert.match(await server.update('ana', caminho, fechar), resposta, JSON.stringify(pagamento));
    assert.partialDeepStrictEqual(ler('fechado'), fica);
  }
  server.platform.documents.update('locais/centro', { fps: ['Dinheiro'] });
  assert.match(await server.update('ana', caminho, { forma_pagamento: 'A prazo' }), /Escolha outra forma/);
  server.platform.documents.update('locais/centro', { fps: undefined });
});

function emDinheiro(valor: number) {
  return { fp: 'Dinheiro', valor };
}

test('a finished order counts once for its customer, also when it is finished again', async () => {
  server.platform.documents.set('locais/centro/usuarios/k1', { id: 'k1', nome: 'Nina', tipo: 'Cliente' });
  await server.set('ana', 'locais/centro/pedidos/d1', { ...pedidoDe('', 'Finalizado'), cliente: { id: 'k1' } });
  assert.equal(server.platform.documents.get('locais/centro/usuarios/k1')?.['qntPedidos'], 1);

  assert.equal(await server.set('rui', 'locais/centro/usuarios/rui', { tipo: 'Cliente', qntPedidos: 50 }), 'ok');
  const pedidos = () => server.platform.documents.get('locais/centro/usuarios/rui')?.['qntPedidos'];
  assert.equal(pedidos(), 0);
  for (const status of ['Finalizado', 'Confirmado', 'Finalizado']) {
    await server.set('ana', 'locais/centro/pedidos/d', pedidoDe('rui', status));
  }
  assert.equal(pedidos(), 1);
});

test('a charge outlives an old copy of the order, and is given back once when the order is called off', async () => {
  const { documents } = server.platform;
  await server.set('rui', 'locais/centro/pedidos/e', pedidoDe('rui', 'Em cadastro'));
  documents.set('locais/centro/pagamentos/pe', paga('e'));
  documents.update('locais/centro/pedidos/e', { status: 'Novo', pago: true });
  const emPartes = { pago: false, formasPagamento: [emDinheiro(10), emDinheiro(20)] };
  await server.set('ana', 'locais/centro/pedidos/e', pedidoDe('rui', 'Confirmado', emPartes));
  assert.partialDeepStrictEqual(ler('e'), { pago: true, formasPagamento: null });
  const situacao = () => documents.get('locais/centro/pagamentos/pe')?.['status'];
  assert.equal(situacao(), 'CONFIRMADO');
  await server.update('ana', 'locais/centro/pedidos/e', { status: 'Cancelado' });
  assert.equal(situacao(), 'ESTORNADO');
});

test('each side tells the other about the stored order, and nobody about orders of others', async () => {
  const avisar = async (uid: string, destino: string, pedido: object) => {
    const corpo = { destino, local: 'centro', pedido };
    return (await server.call('POST', '/api/notificar', corpo, uid)).status;
  };
  await server.set('ana', 'locais/centro/pedidos/g', pedidoDe('rui', 'Pronto para retirar'));
  assert.equal(await avisar('ana', 'cliente', { id: 'g', status: 'Cancelado', cliente: { uid: 'eva' } }), 200);
  const [{ text, data }] = server.platform.outbox.list();
  assert.match(text, /pronto para retirar/);
  assert.deepEqual(data, { localId: 'centro', tipo: 'pedido', pedido_id: 'g' });
  assert.equal(await avisar('rui', 'equipe', { id: 'g' }), 200);
  assert.equal(await avisar('rui', 'cliente', { id: 'g' }), 403);
  assert.equal(await avisar('eva', 'equipe', { id: 'g' }), 404);
});

test('the staff hears of an order once it can be made, and of a change as a change', async () => {
  const { documents, outbox } = server.platform;
  const ditos = () =>
    outbox
      .list()
      .filter(({ text }) => text.includes('Rui'))
      .map(({ text }) => text.replace(/^.*?: /, '').replaceAll('\u00a0', ' '))
      .toReversed();
  const avisar = () =>
    server.call('POST', '/api/notificar', { destino: 'equipe', local: 'centro', pedido: { id: 'n' } }, 'rui');
  const pedido = pedidoDe('rui', 'Em cadastro', { numero: 7, valor_total: 30 });
  documents.set('locais/centro/pedidos/n', { ...pedido, cliente: { uid: 'rui', nome: 'Rui' } });
  await avisar();
  documents.update('locais/centro/pedidos/n', { status: 'Aguardando pagamento' });
  for (let i = 0; i < 2; i++) await avisar();
  documents.update('locais/centro/pedidos/n', { status: 'Novo' });
  documents.update('locais/centro/pedidos/n', { valor_total: 42 });
  await avisar();
  // What the kitchen has, nobody changes any more.
  documents.update('locais/centro/pedidos/n', { status: 'Confirmado' });
  await avisar();
  const { numero } = ler('n');
  assert.deepEqual(ditos(), [
    'Rui fez um pedido de R$ 30,00 e vai pagar por PIX.',
    'Novo pedido de Rui: R$ 30,00.',
    `Rui alterou o pedido ${numero}. Total: R$ 42,00.`,
  ]);
});

test('an order is repeated with what is still sold, at the prices of today', async () => {
  const { documents } = server.platform;
  const produto = (id: string, preco: string, on = true) => {
    documents.set(`locais/centro/produtos/${id}`, { id, nome: id, preco, on, medida: 'Unidade' });
    return { produto: { id, nome: id, preco: 10, on: true, medida: 'Unidade' }, qnt: 2, valor: 20, opcoes: [], ps: [] };
  };
  const comMolho = { ...produto('pastel', '8,00'), opcoes: [{ id: 'molhos', ingredientes: [] }] };
  const produtos = [produto('suco', '12,50'), produto('bolo', '9,00', false), comMolho];
  documents.set('locais/centro/pedidos/h', pedidoDe('rui', 'Finalizado', { produtos, cupom: 5, pago: true }));
  const repetir = (uid: string) =>
    server.call('POST', '/api/pedidos/clonar-ultimo', { pedido: 'h', local: 'centro' }, uid);
  const { answer } = await repetir('rui');
  assert.partialDeepStrictEqual(answer, {
    pedido: {
      sucesso: true,
      pedido: { status: 'Em cadastro', valor_total: 25, pago: false, produtos: [{ qnt: 2, valor: 25 }] },
      desativados: [{ produto: { nome: 'bolo' } }, { produto: { nome: 'pastel' } }],
    },
  });
  assert.equal((await repetir('eva')).status, 404);
});

test('a member changes in an order what his permissions open, also when he asks the server directly', async () => {
  const { documents } = server.platform;
  const caminho = 'locais/centro/pedidos/m';
  const membro = (uid: string, tipo: string, pedidos: string[], outros = {}) => {
    const permissoes = { menu: ['Pedidos'], pedidos };
    documents.set(`locais/centro/usuarios/${uid}`, { uid, empresa: true, tipo, permissoes, ...outros });
  };
  membro('edu', 'Entregador', ['Entregar'], { entregador: { id: 'e1' } });
  membro('davi', 'Produção', ['Produzir']);
  membro('caio', 'Garçom', ['Finalizar']);
  membro('gil', 'Produção', [], { permissoes: { menu: ['Vendas a Prazo'], pedidos: [] } });
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { tipo: 'Entregar', entregador: { id: 'e2' } }));
  const [barata, outra] = [lineOf(3, { valor: 1 }), lineOf(4, { valor: 1 })];
  const pronta = lineOf(3, { statusProduto: 'Pronto' });
  const passos: [quem: string, mudancas: object, resposta: RegExp][] = [
    ['edu', { valor_total: 1 }, /DENIED/],
    ['edu', { pago: true }, /DENIED/],
    ['edu', { status: 'Finalizado' }, /DENIED/],
    ['gil', { pago: true }, /DENIED/],
    ['edu', { produtos: [barata] }, /ok/],
    ['edu', { produtos: [outra] }, /não tem permissão/],
    ['edu', { entregou: true }, /não tem permissão/],
    ['davi', { produtos: [lineOf(3, { statusProduto: 'Cancelado' })] }, /não tem permissão/],
    ['davi', { status: 'Em andamento', produtos: [pronta] }, /ok/],
    ['edu', { status: 'Saiu para entrega' }, /ok/],
    ['caio', { descontoEquipe: 0, valor_total: 1 }, /não tem permissão/],
    ['caio', { status: 'Finalizado', pago: true, descontoEquipe: 5, valor_total: 25 }, /ok/],
  ];
  for (const [quem, mudancas, resposta] of passos) {
    assert.match(await server.update(quem, caminho, { ...mudancas }), resposta, `${quem} ${JSON.stringify(mudancas)}`);
  }
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { cliente: { nome: 'Rui' } }));
  const fiado = { status: 'Finalizado', forma_pagamento: 'A prazo' };
  assert.match(await server.update('caio', caminho, fiado), /escolha o cliente/);
  documents.set(caminho, pedidoDe('rui', 'Confirmado'));
  assert.match(await server.update('caio', caminho, fiado), /não pode comprar a prazo/);
  documents.update('locais/centro/usuarios/rui', { permiteVendaPrazo: true });
  assert.equal(await server.update('caio', caminho, fiado), 'ok');
  assert.match(await server.set('caio', 'locais/centro/pedidos/novo', pedidoDe('rui', 'Confirmado')), /DENIED/);
  assert.match(await server.update('caio', 'locais/centro/usuarios/rui', { score: 500 }), /DENIED/);
});

test('what the business guards with its password, nobody does without it', async () => {
  const { clock, documents } = server.platform;
  const caminho = 'locais/centro/pedidos/guardado';
  const senha = { localId: 'centro', senha: 'abre-te' };
  const opcoes = [
    'excluirPedido',
    'excluirProdutoPedido',
    'alterarFormaPagamentoPedido',
    'excluirCliente',
    'cadastrarEquipe',
    'abrirFecharCaixa',
  ];
  await server.call('POST', '/api/senha-adm/criar', { ...senha, opcoes }, 'ana');
  documents.set(caminho, pedidoDe('rui', 'Confirmado', { cliente_solicitou: false, forma_pagamento: 'Dinheiro' }));
  const mais = { produtos: [lineOf(4)], valor_total: 40 };
  const menos = { produtos: [lineOf(1)], valor_total: 10 };
  const queijo = { id: 'queijo', nome: 'Queijo', preco: '60,00', on: true, medida: 'Kilograma' };
  documents.set('locais/centro/produtos/queijo', queijo);
  const pesar = (peso: number) => {
    const produtos = [lineOf(1, { produto: { ...queijo, preco: 60 }, qnt: null, peso, valor: peso * 60 })];
    return { produtos, valor_total: peso * 60 };
  };
  documents.set('locais/centro/pedidos/pesado', pedidoDe('rui', 'Confirmado', pesar(1)));
  // Somebody has moved it to a table, where the bill is still to come.
  const naMesa = pedidoDe('rui', 'Confirmado', { tipo: 'Consumir', forma_pagamento: 'Dinheiro' });
  documents.set('locais/centro/pedidos/na-mesa', naMesa);
  documents.set('locais/centro/pedidos/sem-status', { ...naMesa, status: null, cliente_solicitou: false });
  documents.set('locais/centro/caixas_financeiro/c', { status: 'aberto', dataHora: clock.now() });
  documents.set('locais/centro/pedidos/por-linha', pedidoDe('rui', 'Confirmado'));
  // Without it, nearly all of the bill would be paid anew, in whatever way.
  const quaseNada = { forma_pagamento: 'Dinheiro', pago: true, descontoEquipe: 29, valor_total: 1 };
  documents.set('locais/centro/pedidos/com-desconto', pedidoDe('rui', 'Confirmado', quaseNada));
  const nada = { forma_pagamento: 'Dinheiro', caixaFinanceiroId: 'c', descontoEquipe: 30, valor_total: 0 };
  documents.set('locais/centro/pedidos/devolvido', pedidoDe('rui', 'Confirmado', nada));
  // What is left of a bill was to be paid in no certain way.
  const pagoEmParte = { forma_pagamento: 'Pix', partesPagas: [{ fp: 'Pix', valor: 10 }] };
  documents.set('locais/centro/pedidos/em-parte', pedidoDe('rui', 'Confirmado', pagoEmParte));
  const resto = { status: 'Finalizado', pago: true, forma_pagamento: 'Dinheiro' };
  assert.equal(await server.update('ana', 'locais/centro/pedidos/em-parte', resto), 'ok');
  const contratar = async () => {
    const usuario = { uid: 'ana', nome: 'Zeca', email: 'zeca@cantina.com', tipo: 'Garçom' };
    const corpo = { local: 'centro', senha: 'segredo1', usuario };
    const { status, answer } = await server.call('POST', '/api/usuarios', corpo, 'ana');
    return status === 200 ? 'ok' : answer['msg'];
  };
  const tentar = async () => [
    await server.update('ana', caminho, mais),
    await server.update('ana', caminho, menos),
    await server.update('ana', 'locais/centro/pedidos/pesado', pesar(0.4)),
    await server.update('ana', 'locais/centro/pedidos/por-linha', {
      produtos: [lineOf(3, { statusProduto: 'Cancelado' })],
    }),
    await server.update('ana', caminho, { formasPagamento: [{ fp: 'Pix', valor: 10 }] }),
    await server.update('ana', caminho, { forma_pagamento: 'Pix' }),
    await server.update('ana', 'locais/centro/pedidos/na-mesa', { forma_pagamento: 'Pix' }),
    await server.update('ana', 'locais/centro/pedidos/com-desconto', { valor_total: 30 }),
    await server.update('ana', 'locais/centro/pedidos/devolvido', { valor_total: 30 }),
    await server.update('ana', 'locais/centro/pedidos/sem-status', { tipo: 'Levar' }),
    await server.update('ana', 'locais/centro/pedidos/sem-status', menos),
    await server.update('ana', 'locais/centro/caixas_financeiro/c', { status: 'fechado' }),
    await server.remove('ana', caminho),
    await server.remove('ana', 'locais/centro/usuarios/k1'),
    await contratar(),
  ];
  documents.set('locais/centro/pedidos/dele', pedidoDe('rui', 'Novo', { forma_pagamento: 'Dinheiro' }));
  assert.equal(await server.update('rui', 'locais/centro/pedidos/dele', { forma_pagamento: 'Pix' }), 'ok');
  const recusa = 'Para fazer isso, informe a senha master.';
  // Here nobody eats at tables, where other rules would hold.
  documents.set('locais/centro/pedidos/mesa', pedidoDe('rui', 'Confirmado', { tipo: 'Consumir' }));
  assert.equal(await server.remove('ana', 'locais/centro/pedidos/mesa'), recusa);
  assert.deepEqual(await tentar(), ['ok', ...Array(14).fill(recusa)]);
  await server.call('POST', '/api/senha-adm/confirmar', senha, 'ana');
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
  assert.deepEqual(await tentar(), ['ok', ...Array(14).fill(recusa)]);
  await server.call('POST', '/api/senha-adm/confirmar', senha, 'ana');
  assert.deepEqual(await tentar(), Array(15).fill('ok'));
  // Who had it typed for one thing does not go on for an hour.
  clock.set(new Date(clock.now().getTime() + 10 * 60_000));
  assert.equal(await server.remove('ana', 'locais/centro/pedidos/pesado'), recusa);
  await server.call('POST', '/api/senha-adm/remover', { localId: 'centro', senhaAtual: 'abre-te' }, 'ana');
});

test('an order keeps the guard against its deletion when it is moved to a table, or away from it', async () => {
  const { documents } = server.platform;
  documents.update('locais/centro', { config: { consumir: true } });
  const senha = { localId: 'centro', senha: 'abre-te' };
  const recusa = 'Para fazer isso, informe a senha master.';
  const casos: [guardada: string, tipo: string, outro: string][] = [
    ['excluirPedido', 'Levar', 'Consumir'],
    ['excluirPedidoConsumo', 'Consumir', 'Levar'],
  ];
  for (const [guardada, tipo, outro] of casos) {
    await server.call('POST', '/api/senha-adm/criar', { ...senha, opcoes: [guardada] }, 'ana');
    const excluir = async (de: string, ...mudancas: object[]) => {
      const caminho = `locais/centro/pedidos/${documents.newId()}`;
      documents.set(caminho, pedidoDe('rui', 'Confirmado', { tipo: de, cliente_solicitou: false }));
      for (const mudanca of mudancas) assert.equal(await server.update('ana', caminho, { ...mudanca }), 'ok');
      return server.remove('ana', caminho);
    };
    assert.equal(await excluir(outro), 'ok');
    assert.equal(await excluir(tipo), recusa);
    assert.equal(await excluir(tipo, { tipo: outro }, { mudouDeMesa: false }), recusa);
    await server.call('POST', '/api/senha-adm/remover', { localId: 'centro', senhaAtual: 'abre-te' }, 'ana');
  }
});
