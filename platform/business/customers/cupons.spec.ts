import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Cupom } from '../../../app/customers/cupom';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

let server: TestPlatform;
const CUPOM = 'locais/centro/cupons_desconto/dez';
const novo = { on: true, tipo: 'Cupom', codigo: 'DEZ', tipoValor: 'Porcentagem', valorDesconto: 10, notificacao: true };

before(async () => {
  server = await TestPlatform.start();
  addManager(server, 'centro', 'ana');
  const { documents } = server.platform;
  documents.update('locais/centro/usuarios/ana', { 'permissoes.menu': ['Cupons de Desconto'] });
  documents.set('locais/centro', { nome: 'Cantina' });
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', celular: '(41) 98888-0000', tipo: 'Cliente' });
});
after(() => server.stop());

const usos = () => server.platform.documents.find(`${CUPOM}/clientes`);
const cupom = () => server.platform.documents.get<Cupom>(CUPOM)!;

test('a new coupon is dated and announced, and announced again each time that the staff asks for it', async () => {
  assert.equal(await server.set('ana', CUPOM, { ...novo, qntUtilizado: 7 }), 'ok');
  assert.partialDeepStrictEqual(cupom(), { qntUtilizado: 0 });
  assert.ok(cupom().cadastro);
  for (let i = 0; i < 2; i++) await server.update('ana', CUPOM, { notificarDenovo: true });
  const avisos = server.platform.outbox.list();
  assert.equal(avisos.length, 3);
  assert.match(avisos[0]!.text, /Você ganhou 10% de desconto, com o código DEZ/);
  assert.partialDeepStrictEqual(avisos[0]!.data, { tipo: 'cupom', cupomId: 'dez' });
});

test('an order uses its coupon once, and gives it back when the customer takes it off', async () => {
  const pedido = (status: string, cupomId: string | null) => {
    const corpo = { status, cupomId, cliente: { uid: 'rui' }, produtos: [], valor_total: 0, valor_entrega: 0 };
    return server.set('rui', 'locais/centro/pedidos/a', corpo);
  };
  await pedido('Em cadastro', 'dez');
  assert.equal(cupom().qntUtilizado, 0);
  for (let i = 0; i < 2; i++) assert.equal(await pedido('Novo', 'dez'), 'ok');
  assert.equal(cupom().qntUtilizado, 1);
  assert.partialDeepStrictEqual(usos(), [{ uid: 'rui', nome: 'Rui', celular: '(41) 98888-0000' }]);
  await pedido('Novo', null);
  assert.deepEqual([cupom().qntUtilizado, usos()], [0, []]);
});
