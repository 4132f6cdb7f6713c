import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Data } from '../business/frame/plain-values';
import { askForPix, lineOf, orderOf, sellLines, startKitchen } from '../test/orders';
import { addStock } from '../test/stock';
import type { TestPlatform } from '../test/test-platform';
import { chaveDaConfiguracao } from './configuracao-guardada';

let server: TestPlatform;

before(async () => {
  server = await startKitchen();
  configurar({});
});
after(() => server.stop());

const configurar = (outros: object) =>
  server.platform.memory.set(chaveDaConfiguracao('centro'), { ativado: true, ...outros });
const restam = (...ids: string[]) => ids.map((id) => server.platform.insumos.buscar('centro', id)!.quantidade);
const gravar = async (id: string, pedido: Data) =>
  assert.equal(await server.set('ana', `locais/centro/pedidos/${id}`, pedido), 'ok');
const mudar = (id: string, mudancas: Data, uid = 'ana') => server.update(uid, `locais/centro/pedidos/${id}`, mudancas);
const doBalcao = (...produtos: Data[]) => {
  const valor_total = produtos.reduce((soma, { valor }) => soma + Number(valor), 0);
  sellLines(server, 'centro', ...produtos);
  return { status: 'Confirmado', tipo: 'Levar', valor_total, produtos };
};
const daAna = () => ({ Authorization: server.token('ana') });
const salvarConfiguracao = (configuracao: object) =>
  server.call('POST', '/estoque/configuracao-estoque', { localId: 'centro', ...configuracao }, 'ana');
const ligado = (caminho: string) => server.platform.documents.get<Data>(`locais/centro/${caminho}`)?.['on'];

/** A pizza of these flavours, with an extra. */
const pizza = (qnt: number, outros: Data, ...sabores: string[]) => {
  const produto = { id: 'pizza', nome: 'Pizza', preco: 10, qntSabores: 2 };
  const opcoes = sabores.map((id) => ({ id: 'sabores', qnt: 1, sabor: true, item: { id, nome: id, preco: 0 } }));
  const extra = { id: 'extras', qnt: 3, itens: [{ id: 'azeitona', nome: 'Azeitona', preco: 0, qnt: 2 }] };
  return lineOf(qnt, { produto, opcoes: [...opcoes, extra], ...outros });
};

test('a pizza takes its recipe, half of each of two flavours, and every extra', async () => {
  addStock(server, 'centro', 'mussarela', 10, { produto: 'pizza', usa: 0.2 }, { item: 'queijo', usa: 0.1 });
  addStock(
    server,
    'centro',
    'calabresa',
    10,
    { item: 'calabresa', usa: 0.15 },
    { item: 'calabresa', em: 'broto', usa: 1 },
  );
  addStock(server, 'centro', 'azeitona', 10, { item: 'azeitona', usa: 0.01 });
  const tudo = () => restam('mussarela', 'calabresa', 'azeitona');

  await gravar('p1', doBalcao(pizza(2, {}, 'queijo', 'calabresa')));
  assert.deepEqual(tudo(), [9.5, 9.85, 9.96]);
  // The app tells the stock after every save, in any order, and each step of the kitchen is one.
  await mudar('p1', { status: 'Em andamento' });
  await server.call('POST', '/estoque/pedidos', { localId: 'centro', pedidoId: 'p1' }, 'ana');
  assert.deepEqual(tudo(), [9.5, 9.85, 9.96]);

  const [linha] = server.platform.documents.get<{ produtos: Data[] }>('locais/centro/pedidos/p1')!.produtos;
  const { produtos, valor_total } = doBalcao({ ...linha, statusProduto: 'Cancelado' }, pizza(1, {}, 'queijo'));
  await mudar('p1', { produtos, valor_total });
  assert.deepEqual(tudo(), [9.7, 10, 9.98]);
  await mudar('p1', { status: 'Cancelado' });
  await server.call('POST', '/estoque/pedidos', { localId: 'centro', pedidoId: 'p1' }, 'ana');
  assert.deepEqual(tudo(), [10, 10, 10]);

  const endereco = `${server.url}/estoque/historico-insumos?localId=centro&insumoId=calabresa&tipo=Pedido`;
  const historico = await fetch(endereco, { headers: { Authorization: server.token('ana') } });
  assert.partialDeepStrictEqual(await historico.json(), [
    { operacao: 'Entrada', quantidade: 0.15, pedidoId: 'p1' },
    { operacao: 'Saida', quantidade: 0.15, quantidadeFinal: 9.85 },
  ]);
});

test('an order by weight takes what was weighed, and one that is finished takes nothing more', async () => {
  addStock(server, 'centro', 'buffet', 5, { produto: 'quilo' });
  const quilo = lineOf(1, { produto: { id: 'quilo', nome: 'Quilo', preco: 60 }, peso: 0.347, qnt: null });
  const pedido = { ...doBalcao(quilo), status: 'Finalizado' };
  await gravar('p2', pedido);
  assert.deepEqual(restam('buffet'), [4.653]);
  const { vinculos } = server.platform;
  vinculos.trocar({ local: 'centro' }, 'produtos', 'id', 'quilo', []);
  // It is paid for a month later, when the recipe is another.
  await mudar('p2', { pago: true });
  assert.deepEqual(restam('buffet'), [4.653]);
  await server.remove('ana', 'locais/centro/pedidos/p2');
  assert.deepEqual(restam('buffet'), [4.653]);
});

test('an order that waits for its PIX takes something, and a draft to which it goes back does not', async () => {
  addStock(server, 'centro', 'buque', 5, { produto: 'prato' });
  const passo = async (mudancas: Data) => {
    assert.equal(await mudar('rita', mudancas, 'rita'), 'ok');
    return restam('buque')[0];
  };
  await server.set('rita', 'locais/centro/pedidos/rita', orderOf('rita', 20));
  askForPix(server, 'centro', 'rita');
  assert.equal(await passo({ status: 'Aguardando pagamento', pendenteNovo: true }), 3);
  assert.equal(await passo({ status: 'Em cadastro', pendenteNovo: false }), 5);
});

test('of ten who want the last three, three get one, and the next when one of them calls it off', async () => {
  configurar({ permitirVendaAcimaQuantidadeEstoque: false });
  addStock(server, 'centro', 'marmita', 3, { produto: 'prato' });
  const pedir = async (uid: string) => {
    await server.set(uid, `locais/centro/pedidos/${uid}`, orderOf(uid, 10));
    return mudar(uid, { status: 'Novo' }, uid);
  };
  const clientes = Array.from({ length: 10 }, (_, i) => `cliente${i}`);
  const respostas = await Promise.all(clientes.map(pedir));
  assert.equal(respostas.filter((resposta) => resposta === 'ok').length, 3);
  assert.deepEqual([restam('marmita'), ligado('produtos/prato')], [[0], false]);

  await mudar(clientes[respostas.indexOf('ok')]!, { status: 'Cancelado' });
  assert.equal(ligado('produtos/prato'), true);
  assert.equal(await pedir('outro'), 'ok');
  assert.equal(ligado('produtos/prato'), false);
  configurar({});
});

test('what has run out comes back with the stock, unless the staff has switched it off', async () => {
  const itens = ['bacon', 'cheddar'];
  for (const id of itens) {
    server.platform.documents.set(`locais/centro/itens_opcao/${id}`, { id, on: true });
    addStock(server, 'centro', id, 1, { item: id, usa: 0.5 });
  }
  const escolhidos = itens.map((id) => ({ id: `com-${id}`, qnt: 1, item: { id, nome: id, preco: 0 } }));
  const comExtras = lineOf(3, { produto: { id: 'lanche', nome: 'Lanche', preco: 10 }, opcoes: escolhidos });
  await gravar('p3', doBalcao(comExtras));
  // The staff may sell what it has not booked yet.
  assert.deepEqual(restam(...itens), [-0.5, -0.5]);
  assert.deepEqual(
    itens.map((id) => ligado(`itens_opcao/${id}`)),
    [false, false],
  );
  await server.update('ana', 'locais/centro/itens_opcao/cheddar', { on: true });
  await server.update('ana', 'locais/centro/itens_opcao/cheddar', { on: false });
  await server.remove('ana', 'locais/centro/pedidos/p3');
  assert.deepEqual(
    itens.map((id) => ligado(`itens_opcao/${id}`)),
    [true, false],
  );

  configurar({ desativarItens: false });
  await gravar('p5', doBalcao(comExtras));
  assert.equal(ligado('itens_opcao/bacon'), true);
  configurar({});
});

test('a dish of which not one more can be made is off the menu as long as the stock counts it', async () => {
  const { documents, insumos, movimentos, vinculos } = server.platform;
  documents.set('locais/centro/produtos/calzone', { id: 'calzone', nome: 'Calzone', on: true });
  addStock(server, 'centro', 'ricota', 1, { produto: 'calzone', usa: 0.25 });
  const mover = (operacao: 'Entrada' | 'Saida', quantidade: number) => {
    const movimento = { operacao, tipo: 'Correcao', quantidade, data: new Date() } as const;
    movimentos.registrar('centro', insumos.buscar('centro', 'ricota')!, movimento, new Date());
    return ligado('produtos/calzone');
  };
  assert.deepEqual([mover('Saida', 0.75), mover('Saida', 0.15), mover('Entrada', 0.15)], [true, false, true]);

  const vinculados = vinculos.listar('centro', 'produtos', { ids: ['calzone'] });
  const deixarDeContar: [() => unknown, (() => unknown)?][] = [
    [
      () => vinculos.trocar({ local: 'centro' }, 'produtos', 'id', 'calzone', []),
      () => vinculos.trocar({ local: 'centro' }, 'produtos', 'id', 'calzone', vinculados),
    ],
    [() => salvarConfiguracao({ ativado: false }), () => salvarConfiguracao({ ativado: true })],
    [() => fetch(`${server.url}/estoque/insumos/ricota?localId=centro`, { method: 'DELETE', headers: daAna() })],
  ];
  assert.equal(mover('Saida', 0.1), false);
  for (const [deixar, voltar] of deixarDeContar) {
    await deixar();
    assert.equal(ligado('produtos/calzone'), true);
    if (!voltar) break;
    await voltar();
    assert.equal(ligado('produtos/calzone'), false);
  }
});

test('a dish that the staff has switched off for the shift comes back after it, or with its stock', async () => {
  const turno = 'locais/centro/horarios_caixa/turno';
  const fecharTurno = () => {
    for (const status of ['Fechado', 'Aberto']) server.platform.documents.update(turno, { status });
  };
  addStock(server, 'centro', 'coxinha', 1, { produto: 'coxinha' });
  await server.set('ana', 'locais/centro/produtos/coxinha', { id: 'coxinha', on: true });
  await server.update('ana', 'locais/centro/produtos/coxinha', { on: false, desativado: 'temporario' });
  const pedido = doBalcao(lineOf(1, { produto: { id: 'coxinha', nome: 'Coxinha', preco: 8 } }));
  await gravar('p6', pedido);
  fecharTurno();
  assert.equal(ligado('produtos/coxinha'), false);
  await mudar('p6', { status: 'Cancelado' });
  assert.equal(ligado('produtos/coxinha'), true);

  await server.update('ana', 'locais/centro/produtos/coxinha', { on: false, desativado: 'temporario' });
  await gravar('p7', pedido);
  await mudar('p7', { status: 'Cancelado' });
  assert.equal(ligado('produtos/coxinha'), false);
  fecharTurno();
  assert.equal(ligado('produtos/coxinha'), true);
});

test('a visitor learns how much can still be sold', async () => {
  addStock(server, 'centro', 'agua', 3.5, { produto: 'agua' }, { produto: 'gelo', usa: 0.3 });
  addStock(server, 'centro', 'saco', 100, { produto: 'gelo', usa: 1 });
  server.platform.documents.set('locais/centro/produtos/granel', { id: 'granel', medida: 'Kilograma' });
  addStock(server, 'centro', 'granel', 0.3, { produto: 'granel', usa: 0.1 });
  const perguntar = async (consulta: string) =>
    (await fetch(`${server.url}/estoque/produtos/quantidade-disponivel?localId=centro&${consulta}`)).json();
  const agua = { produtoId: 'agua', quantidade: 3, vinculo: 'Proprio' };
  const gelo = { produtoId: 'gelo', quantidade: 11, vinculo: 'Usa' };
  assert.deepEqual(await perguntar('produtoId=agua'), [agua]);
  assert.deepEqual(await perguntar(`produtosId=${encodeURIComponent('["agua","gelo","uva"]')}`), [agua, gelo]);
  assert.deepEqual(await perguntar('produtoId=granel'), [{ produtoId: 'granel', quantidade: 3, vinculo: 'Usa' }]);
  // An order that took the last ones can be saved again as it is.
  await gravar('p4', doBalcao(lineOf(3, { produto: { id: 'agua', nome: 'Água', preco: 3 } })));
  assert.deepEqual(await perguntar('produtoId=agua'), [{ ...agua, quantidade: 0 }]);
  assert.deepEqual(await perguntar('produtoId=agua&pedidoId=p4'), [agua]);
  await mudar('p4', { status: 'Finalizado' });
  assert.deepEqual(await perguntar('produtoId=agua&pedidoId=p4'), [{ ...agua, quantidade: 0 }]);
});

test('what is in a placed order stays in it, whatever the stock has counted since', async () => {
  configurar({ permitirVendaAcimaQuantidadeEstoque: false });
  const suco = lineOf(2, { produto: { id: 'suco', nome: 'Suco', preco: 10 } });
  sellLines(server, 'centro', suco);
  await server.set('lia', 'locais/centro/pedidos/lia', { ...orderOf('lia', 20), produtos: [suco] });
  assert.equal(await mudar('lia', { status: 'Novo' }, 'lia'), 'ok');
  addStock(server, 'centro', 'suco', 0, { produto: 'suco' });
  const cabem = async () => {
    const consulta = 'localId=centro&produtoId=suco&pedidoId=lia';
    const resposta = await fetch(`${server.url}/estoque/produtos/quantidade-disponivel?${consulta}`);
    return ((await resposta.json()) as { quantidade: number }[])[0]!.quantidade;
  };
  assert.equal(await cabem(), 2);
  assert.equal(await mudar('lia', { forma_pagamento: 'Dinheiro', troco: '50,00' }, 'lia'), 'ok');
  // The counter has sold more than there was.
  await gravar('p5', doBalcao(suco));
  assert.deepEqual([restam('suco'), await cabem()], [[-4], 2]);
  const mais = { ...suco, qnt: 3, valor: 30 };
  assert.match(await mudar('lia', { produtos: [mais], valor_total: 30 }, 'lia'), /máxima disponível de Suco é 2/);
  configurar({});
});
