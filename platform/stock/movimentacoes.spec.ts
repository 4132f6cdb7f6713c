/*
 * Tests the booking of movements and their history over HTTP, against one platform that is started
 * once for all tests. Before each test a new stock item is stored directly, without a movement, so
 * quantities and histories start empty although the business is shared. The helpers send requests
 * as one manager: registrar gives back 'ok' or the message of the refusal, and historico the lines
 * of the current item. Tests then compare these with the quantity read straight from the platform.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import type { HistoricoInsumo } from '../../app/stock/movimentacao';
import { addManager } from '../test/people';
import { TestPlatform } from '../test/test-platform';
import { chaveDaConfiguracao } from './configuracao-guardada';

let server: TestPlatform;
let insumoId: string;

before(async () => {
  server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro', timezone: 'America/Manaus' });
  addManager(server, 'centro', 'ana');
  server.platform.insumos.salvarCategoria('centro', 'frios', 'Frios');
});
after(() => server.stop());

/**
 * Counting up gives each test an id and a code of its own, so movements of earlier tests do not
 * show up in its history.
 */
let numero = 0;
beforeEach(() => {
  insumoId = `insumo${++numero}`;
  const dados = {
    codigo: `0000${numero}`,
    nome: 'Muçarela',
    categoriaId: 'frios',
    quantidadeMinima: 0,
    descricao: null,
  };
  server.platform.insumos.cadastrar('centro', insumoId, { ...dados, unidadeMedida: 'Quilograma' }, new Date());
});

/**
 * A valid purchase of 0.3. Each test passes only what differs, and what it passes wins because it
 * is spread last.
 */
const movimento = (outros: object) => ({
  localId: 'centro',
  insumoId,
  data: '2026-03-10 08:00',
  operacao: 'Entrada',
  tipo: 'Compra',
  quantidade: 0.3,
  ...outros,
});

const quantidade = () => server.platform.insumos.buscar('centro', insumoId)!.quantidade;

/**
 * The key marks a request as a repetition of an earlier one. Tests that are not about repetition
 * leave it empty, and caminho leads to the batch route.
 */
async function registrar(outros: object, chave = '', caminho = ''): Promise<unknown> {
  const resposta = await fetch(`${server.url}/estoque/historico-insumos${caminho}`, {
    method: 'POST',
    headers: { Authorization: server.token('ana'), 'Content-Type': 'application/json', 'Idempotency-Key': chave },
    body: JSON.stringify(movimento(outros)),
  });
  return resposta.ok ? 'ok' : ((await resposta.json()) as { msg: string }).msg;
}

async function historico(consulta = '', id = insumoId): Promise<HistoricoInsumo[]> {
  const endereco = `${server.url}/estoque/historico-insumos?localId=centro&insumoId=${id}${consulta}`;
  return (await (
    await fetch(endereco, { headers: { Authorization: server.token('ana') } })
  ).json()) as HistoricoInsumo[];
}

test('what comes in and goes out adds up to the gram, and is booked once however often it is sent', async () => {
  // Limits on exits apply only once a configuration is stored. As this one does not accept
  // negative stock, the exit of 0.301 below is refused. It stays in place for the tests that
  // follow.
  server.platform.memory.set(chaveDaConfiguracao('centro'), { ativado: true });
  assert.equal(await registrar({ precoCusto: 39.9 }, 'a'), 'ok');
  assert.equal(await registrar({ precoCusto: 39.9 }, 'a'), 'ok');
  // The same key with another body is not taken for a repetition but refused, and the quantity
  // stays at what the first request booked.
  assert.match(String(await registrar({ quantidade: 5 }, 'a')), /já foi registrada/);
  assert.equal(quantidade(), 0.3);

  const perda = { operacao: 'Saida', tipo: 'Correcao', motivoCorrecao: 'PerdaEstoque' };
  assert.match(String(await registrar({ ...perda, quantidade: 0.301 })), /maior que o estoque atual/);
  // No report that anybody reads would tell of it.
  assert.match(String(await registrar({ ...perda, data: '1990-01-01 08:00' })), /Nesse dia não havia tanto/);
  // Plain subtraction of 0.1 three times from 0.3 would end slightly below zero. In thousandths it
  // is 300 - 100 - 100 - 100, which is exactly 0.
  for (let i = 0; i < 3; i++) assert.equal(await registrar({ ...perda, quantidade: 0.1 }), 'ok');
  assert.equal(quantidade(), 0);

  const [ultima, ...outras] = await historico();
  assert.partialDeepStrictEqual(ultima, {
    quantidadeAnterior: 0.1,
    quantidadeFinal: 0,
    motivoCorrecao: 'PerdaEstoque',
    observacao: '(lançado por Ana)',
  });
  // Eight o'clock where the business is.
  assert.partialDeepStrictEqual(outras.at(-1), { precoCusto: 39.9, data: '2026-03-10T12:00:00.000Z' });
});

test('a count books the difference, and a batch is booked whole or not at all', async () => {
  // Leaving out the operation makes the batch a count. By default the same item is counted twice,
  // and the second line finds no difference, so it books nothing.
  const contar = (quantidadeFinal: number, outro = insumoId) => ({
    operacao: null,
    tipo: null,
    motivoCorrecao: null,
    alteracoes: [insumoId, outro].map((id) => ({ insumoId: id, quantidade: null, quantidadeFinal })),
  });
  assert.equal(await registrar(contar(2.5), '', '/lote'), 'ok');
  // The first line, which would raise the item to 9, is valid. That the quantity is still 2.5
  // afterwards shows that it was undone with the second.
  assert.equal(await registrar(contar(9, 'removido'), '', '/lote'), 'Este insumo foi removido.');
  assert.equal(quantidade(), 2.5);
  assert.equal((await historico()).length, 1);
});

test('each item of an invoice comes in once, whatever becomes of it', async () => {
  // Books 2 for each invoice item listed, all onto the same stock item.
  const lote = (itens: number[], outros: object = {}) => {
    const alteracoes = itens.map(() => ({ insumoId, quantidade: 2 }));
    return registrar({ alteracoes, notaFiscal: { chave: '3526', itens }, ...outros }, '', '/lote');
  };
  const novo = { codigo: '00090', nome: 'Parmesão', categoriaId: 'frios', unidadeMedida: 'Quilograma' };
  const arquivo = '/v0/b/x/o/locais%2Fcentro%2Festoque%2Fnotas-fiscais%2Fa.xml?alt=media';
  const cadastrar = async (item: number) => {
    const notaFiscal = { chave: '3526', itens: [item] };
    const comprado = { quantidade: 2, precoCusto: 115, urlNotaFiscal: `https://arquivos.example${arquivo}` };
    const corpo = { localId: 'centro', ...novo, quantidadeMinima: 0, ...comprado, notaFiscal };
    return (await server.call('POST', '/estoque/insumos', corpo, 'ana')).status;
  };
  // Refused as a whole, so that it can still come in.
  assert.equal(
    await lote([0, 1], { alteracoes: [{ insumoId: 'removido', quantidade: 1 }] }),
    'Este insumo foi removido.',
  );
  assert.equal(await lote([0, 1]), 'ok');
  // Item 1 has already come in, so the whole batch is refused and item 2 stays open. The next line
  // relies on that when it registers a stock item with it.
  assert.match(String(await lote([1, 2])), /já foi registrada/);
  assert.deepEqual([await cadastrar(1), await cadastrar(2), await cadastrar(2)], [409, 200, 409]);
  // Only the batch with items 0 and 1 added to this stock item, 2 each. The purchase of item 2
  // went to the new one.
  assert.equal(quantidade(), 4);

  const endereco = `${server.url}/estoque/notas-de-compra/3526?localId=centro`;
  const resposta = await fetch(endereco, { headers: { Authorization: server.token('ana') } });
  assert.deepEqual(await resposta.json(), [0, 1, 2]);

  // The new stock item was bought for what the invoice says, and once it is gone, its item can come in again.
  const { id } = server.platform.insumos.comCodigo('centro', '00090')!;
  // The address was sent with its host, but only the path is kept.
  const primeira = { tipo: 'Compra', quantidade: 2, precoCusto: 115, urlNotaFiscal: arquivo };
  assert.partialDeepStrictEqual(await historico('', id), [primeira]);
  await fetch(`${server.url}/estoque/insumos/${id}?localId=centro`, {
    method: 'DELETE',
    headers: { Authorization: server.token('ana') },
  });
  // Item 1 came in for a stock item that still exists and stays taken. Item 2 belonged to the one
  // just deleted and is free again.
  assert.deepEqual([await cadastrar(1), await cadastrar(2)], [409, 200]);
});

test('the history comes in pages, by name, time and order', async () => {
  // Quantity and minute rise together: 1 at 08:11 up to 12 at 08:22. The newest ten fill the first
  // page, which leaves 2 and 1 for the second.
  for (let i = 1; i <= 12; i++) await registrar({ quantidade: i, data: `2026-03-10T08:${i + 10}` });
  const quantidades = async (consulta: string) => (await historico(consulta)).map((linha) => linha.quantidade);
  assert.deepEqual(await quantidades('&pagina=2'), [2, 1]);
  assert.deepEqual(await quantidades('&pagina=2&ordernarQuantidade=asc'), [11, 12]);
  await registrar({ quantidade: 13, precoCusto: 2, data: '2026-03-10T08:00' });
  // Only this movement has a price, and those without one come last even in ascending order.
  assert.equal((await quantidades('&ordernarPrecoCusto=asc'))[0], 13);
  // Quantity 3 was booked at 08:13 and 4 at 08:14. The last minute is included.
  assert.deepEqual(await quantidades('&dataInicial=2026-03-10T08:13&dataFinal=2026-03-10T08:14'), [4, 3]);
  assert.equal((await quantidades('&nomeInsumo=mucar&porPagina=100')).length, 13);
  assert.deepEqual(await quantidades('&nomeInsumo=brie'), []);

  // By what it is called today, and after it was deleted by what it was called last.
  const { insumos } = server.platform;
  insumos.salvarCategoria('centro', 'queijos', 'Queijos');
  const dados = { ...insumos.buscar('centro', insumoId)!, nome: 'Brie', categoriaId: 'queijos' };
  insumos.atualizar('centro', insumoId, dados, new Date());
  const procurar = async () => {
    const consultas = ['&nomeInsumo=brie%20&categoriaId=queijos', '&nomeInsumo=mucar&categoriaId=frios'];
    return Promise.all(consultas.map(async (consulta) => (await quantidades(consulta)).length));
  };
  // There are 13 movements, but a page holds 10. The old name finds none, although it still stands
  // in the lines, because the item exists and is searched by its present name.
  assert.deepEqual(await procurar(), [10, 0]);
  await registrar({ quantidade: 14 });
  insumos.excluir('centro', insumoId);
  // Now the lines themselves are searched: one was booked as Brie, and 13 under the old name, of
  // which a page shows 10.
  assert.deepEqual(await procurar(), [1, 10]);
});

test('what makes no sense, or leads people elsewhere, is refused', async () => {
  // Each case changes one thing about a valid purchase. The loss fails because an entry does not
  // have that reason to choose from.
  const casos: [object, string][] = [
    [{ tipo: 'Venda' }, 'Escolha a operação e o tipo.'],
    [{ tipo: 'Correcao', motivoCorrecao: 'PerdaEstoque' }, 'Escolha o motivo da correção.'],
    [{ quantidade: 0 }, 'Digite a quantidade.'],
    [{ urlNotaFiscal: 'javascript:alert(1)' }, 'A nota fiscal não foi encontrada.'],
    [{ urlNotaFiscal: '/v0/b/x/o/locais%2Fcentro%2Flogo.png?alt=media' }, 'A nota fiscal não foi encontrada.'],
    [{ data: '2999-03-10 08:00' }, 'A data da movimentação não pode ser uma data futura.'],
  ];
  for (const [outros, msg] of casos) assert.equal(await registrar(outros), msg);
  assert.equal(quantidade(), 0);
});
