/*
 * Runs the checks around saving a counter order through tables of cases. Each row gives the few
 * fields that matter, `pedido` lays them over a new order, and the loop compares the result.
 * Covered are the first missing thing, the refusal over payment, the required fields, and the
 * status, printing and notice that follow a save.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../../../core/business-document/endereco';
import { novoPedido, type Pedido } from '../../record/pedido';
import { obrigatorios } from './campos-obrigatorios';
import type { NomeDoCampo } from './formulario';
import { situacaoAoSalvar } from './situacao-ao-salvar';
import { oQueFalta, recusarPagamento } from './verificar-pedido';

/**
 * `outros` is spread last, so a row can replace even the status, as the rows with 'Novo' and
 * 'Confirmado' do.
 */
const pedido = (outros: Partial<Pedido>): Pedido => ({ ...novoPedido(), status: 'Em cadastro', ...outros });
/**
 * A district is enough to count as an address here, so the rows that use it fail only through
 * their invalid fields.
 */
const centro = { ...novoEndereco(), bairro: 'Centro' };
/**
 * `oQueFalta` looks only at how many products there are, so the product itself can stay empty.
 */
const linha = { id: 'l', valor: 10, opcoes: [], ps: [], produto: {} as never };

it('says what is missing first', () => {
  // The same invalid 'logradouro' asks for the address at first, but with `taxaPorKm` on only
  // 'numero' counts among the address fields, and the check moves on to the empty product list. An
  // invalid 'endereco' is still reported in that mode, ahead of the products.
  const casos: [string | undefined, Partial<Pedido>, NomeDoCampo[], { exibeMesa?: boolean; taxaPorKm?: boolean }?][] = [
    ['Insira o nome do cliente.', { tipo: 'Levar' }, ['nome']],
    ['Insira o nome do cliente ou número da mesa.', { tipo: 'Levar' }, ['nome'], { exibeMesa: true }],
    ['Insira o nome do cliente e seu endereço.', { tipo: 'Entregar' }, ['nome']],
    ['Insira os dados do cliente.', { tipo: 'Entregar', endereco_entrega: centro }, ['celular']],
    ['Insira o endereço do cliente.', { tipo: 'Entregar', endereco_entrega: centro }, ['logradouro']],
    [
      'Adicione produtos no pedido.',
      { tipo: 'Entregar', endereco_entrega: centro },
      ['logradouro'],
      { taxaPorKm: true },
    ],
    [
      'Defina o endereço de entrega.',
      { tipo: 'Entregar', endereco_entrega: centro },
      ['endereco'],
      { taxaPorKm: true },
    ],
    ['Verifique todos os campos e tente novamente.', { tipo: 'Consumir', produtos: [linha] }, ['mesa']],
    [undefined, { tipo: 'Consumir', produtos: [linha] }, []],
  ];
  // `podeConsumir` stays true below, so `exibeMesa` alone decides whether the table number is
  // mentioned.
  for (const [aviso, campos, invalidos, { exibeMesa = false, taxaPorKm = false } = {}] of casos) {
    const formulario = { invalidos: new Set(invalidos), exibeMesa, taxaPorKm, podeConsumir: true };
    assert.equal(oQueFalta(pedido(campos), formulario)?.aviso, aviso);
  }
});

it('leaves alone what was paid in the app', () => {
  assert.equal(
    recusarPagamento(pedido({ pago: true, forma_pagamento: 'Pagamento automático via PIX' })),
    'Não é possível alterar pedido pago por "Transferência Pix".',
  );
  // The same payment method without `pago` is no obstacle.
  assert.equal(recusarPagamento(pedido({ forma_pagamento: 'Pagamento automático via PIX' })), undefined);
});

it('asks only for the fields that an order of its kind needs', () => {
  const casos: [Partial<Pedido>, object, NomeDoCampo[]][] = [
    [{ tipo: 'Levar', levarSimples: true }, {}, ['nome']],
    [{ tipo: 'Levar', pago: true }, { temLocaisParaRetirar: true }, ['fp', 'enderecoRetirar']],
    [{ tipo: 'Entregar' }, { clienteEscolhido: true }, ['fp', 'endereco']],
    [{ tipo: 'Entregar' }, {}, ['fp', 'nome', 'numero', 'logradouro', 'bairro']],
    [{ tipo: 'Entregar' }, { taxaPorKm: true }, ['fp', 'nome', 'numero']],
    [{ tipo: 'Levar' }, { agendado: true }, ['horario']],
    // It was scheduled before it was to be eaten here.
    [{ tipo: 'Consumir' }, { exibeMesa: true, agendado: true }, ['mesa']],
  ];
  // All flags are off here, and a row's second object switches on just what it tests.
  const nada = {
    agendado: false,
    clienteEscolhido: false,
    taxaPorKm: false,
    exibeMesa: false,
    temLocaisParaRetirar: false,
  };
  for (const [campos, outros, nomes] of casos) {
    // Spread into an array, the names are compared in order too.
    assert.deepEqual([...obrigatorios({ ...nada, ...outros, pedido: pedido(campos) })], nomes);
  }
});

it('decides how a saved order goes on', () => {
  // The expected values are status, printing and notice. From 'Em cadastro', `iniciar` leads to
  // 'Em andamento' and its absence to 'Confirmado', while 'Novo' and 'Confirmado' stay as they
  // were.
  const casos: [Partial<Pedido>, boolean, [string | null, boolean, boolean]][] = [
    [{ tipo: 'Levar' }, true, ['Em andamento', true, true]],
    [{ tipo: 'Levar' }, false, ['Confirmado', true, true]],
    [{ tipo: 'Levar', status: 'Novo' }, false, ['Novo', false, false]],
    [{ tipo: 'Consumir', status: 'Confirmado' }, false, ['Confirmado', true, false]],
  ];
  for (const [campos, iniciar, esperado] of casos) {
    const { status, imprime, notifica } = situacaoAoSalvar(pedido(campos), iniciar);
    assert.deepEqual([status, imprime, notifica], esperado);
  }
});
