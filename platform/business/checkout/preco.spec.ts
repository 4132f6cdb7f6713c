/*
 * Plays a customer, Rui, who places orders at one business of a test platform, and looks at
 * whether each is let through as 'ok' or turned away as 'OUT_OF_RANGE'. The catalogue, fees,
 * points and coupon are stored once, before the tests, and all of them share it together with the
 * clock. So their order counts: the coupon is used up along the way, and the last test raises the
 * price of the pizza and moves the clock on a day.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  // Rui's 40 points at 0,10 each come to 4,00 off, so an order with `desc` 4 passes below and one
  // with 10 does not.
  const fidelidade = { on: true, tipo: 'cashback', valPto: '1,00', descPt: '0,10', minPto: 10, limDes: 50 };
  documents.set('locais/centro', { fidelidade, taxaGratisPorValor: '100,00', endereco: { cidade: 'Curitiba' } });
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', tipo: 'Cliente', score: 40, pontos: [] });
  documents.set('locais/centro/taxas_entrega/t', { bairro: 'Batel', valor: '8,00', outraCidade: false });
  const itens = [{ id: 'borda', nome: 'Borda', preco: '5,00', on: true }];
  const opcoes = [{ id: 'extras', nome: 'Extras', on: true, itens }];
  documents.set('locais/centro/produtos/pizza', {
    id: 'pizza',
    preco: '40,00',
    precoConsumo: '36,00',
    precoDiferenteConsumo: true,
    opcoes,
  });
  documents.set('locais/centro/produtos/queijo', { id: 'queijo', preco: '80,00', medida: 'Kilograma' });
  // Ten percent of the dishes without the fee: 40 + 8 for delivery - 4 gives the 44 that passes
  // below. A tenth of a kilogram of cheese comes to 8 and stays under the minimum of 30.
  const cupom = { on: true, tipo: 'Cupom', tipoValor: 'Porcentagem', valorDesconto: 10, limiteUsoCliente: 1 };
  documents.set('locais/centro/cupons_desconto/dez', { ...cupom, valorMinimo: 30, incluiValorEntrega: false });
  // All of this has been so for a while.
  const { clock } = server.platform;
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
});
after(() => server.stop());

const linha = (valor: number, outros: object = {}) => ({
  produto: { id: 'pizza' },
  qnt: 1,
  valor,
  opcoes: [],
  ...outros,
});
/**
 * The order claims 0,01 for what the catalogue sells at 5,00. It passes only where the line comes
 * to 45, so the catalogue's price counts.
 */
const borda = [{ id: 'extras', itens: [{ id: 'borda', preco: '0,01', qnt: 1 }] }];
const batel = { tipo: 'Entregar', endereco_entrega: { bairro: 'Batel', cidade: 'Curitiba' } };

/**
 * Gives each order a path of its own. The last test also reads it to find the order placed just
 * before.
 */
let pedidos = 0;
/**
 * Saves a draft first, which must succeed at whatever price; the result handed back is that of
 * placing it.
 */
async function fazer(valor_total: number, produtos: object[], outros: object = {}): Promise<string> {
  const caminho = `locais/centro/pedidos/p${++pedidos}`;
  const pedido = { cliente: { uid: 'rui' }, valor_entrega: 0, valor_total, produtos, ...outros };
  assert.equal(await server.set('rui', caminho, { ...pedido, status: 'Em cadastro' }), 'ok');
  return server.update('rui', caminho, { status: 'Novo' });
}

test('an order that is plainly too cheap does not reach the business', async () => {
  const baratos: [porque: string, total: number, produtos: object[], outros?: object][] = [
    ['a price of his own', 1, [linha(1)]],
    ['a total of his own', 1, [linha(40)]],
    ['a choice for less', 40, [linha(40, { opcoes: borda })]],
    ['two for one', 40, [linha(40, { qnt: 2 })]],
    ['less than nothing', 1, [linha(40), linha(-39)]],
    [
      'less than nothing of something',
      36,
      [linha(36, { opcoes: [{ id: 'extras', itens: [{ id: 'borda', qnt: -8 }] }] })],
    ],
    ['an invented product', 1, [linha(1, { produto: { id: 'nada' } })]],
    ['a reward that is none', 0, [linha(0, { qntResgatado: 1 })]],
    ['delivery for nothing', 40, [linha(40)], batel],
    ['points that he does not have', 30, [linha(40)], { desc: 10 }],
    [
      'a coupon below its minimum',
      7.2,
      [linha(8, { produto: { id: 'queijo' }, peso: 0.1 })],
      { cupomId: 'dez', cupom: 0.8 },
    ],
  ];
  for (const [porque, total, produtos, outros] of baratos) {
    assert.equal(await fazer(total, produtos, outros), 'OUT_OF_RANGE', porque);
  }
});

test('an honest order does, whatever makes it cheaper', async () => {
  const honestos: [porque: string, total: number, produtos: object[], outros?: object][] = [
    ['the price at the table', 36, [linha(36)]],
    ['a choice', 45, [linha(45, { opcoes: borda })]],
    ['a weight, rounded', 26.4, [linha(26.4, { produto: { id: 'queijo' }, peso: 0.33 })]],
    ['free delivery from an amount on', 120, [linha(120, { qnt: 3 })], batel],
    ['points', 36, [linha(40)], { desc: 4 }],
    ['a coupon', 44, [linha(40)], { ...batel, valor_entrega: 8, cupomId: 'dez', cupom: 4 }],
  ];
  for (const [porque, total, produtos, outros] of honestos) {
    assert.equal(await fazer(total, produtos, outros), 'ok', porque);
  }
  // Needs the coupon order in the list above to have gone through: with `limiteUsoCliente` at 1,
  // that was Rui's only use.
  assert.equal(await fazer(36, [linha(40)], { cupomId: 'dez', cupom: 4 }), 'OUT_OF_RANGE', 'once for each customer');
});

test('a price that was good a moment ago still is, but not on the next day', async () => {
  const { clock, documents } = server.platform;
  documents.update('locais/centro/produtos/pizza', { preco: '60,00', precoConsumo: '55,00' });
  // The clock has not moved since the price rose to 60,00, so the old 40 still holds.
  assert.equal(await fazer(40, [linha(40)]), 'ok');
  const anterior = `locais/centro/pedidos/p${pedidos}`;
  clock.set(new Date(clock.now().getTime() + 24 * 60 * 60_000));
  assert.equal(await fazer(40, [linha(40)]), 'OUT_OF_RANGE');
  assert.equal(await server.update('rui', anterior, { observacoes: 'Sem cebola' }), 'ok', 'What was accepted stays.');
});
