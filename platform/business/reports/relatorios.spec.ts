/*
 * Puts orders, expenses and incomes straight into the documents of a test platform and compares
 * what the route `dadosnegocio` answers about them. Both tests share one server and one business:
 * the first fills February and March 2024, and the second depends on January 2020 staying empty.
 * Nothing here waits for the days to be added up, since asking for a period does that first.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { momentoDe } from '../../../app/core/time/fuso';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';
import type { Data } from '../frame/plain-values';

const LOCAL = 'locais/centro';

let server: TestPlatform;
before(async () => {
  server = await TestPlatform.start();
  // Visa pays after 30 days and PIX after 2. Elo has no term of its own, so its money counts on
  // the day of the sale.
  server.platform.documents.set(LOCAL, {
    nome: 'Cantina',
    // An hour behind this server.
    timezone: 'America/Manaus',
    tipoCartoes: [{ tipo: 'Crédito', bandeiras: [{ nome: 'Visa', diasReceber: 30 }, 'Elo'] }],
    adquirentesTaxas: { pix: { diasReceber: 2, taxa: 1 } },
  });
  addManager(server, 'centro', 'ana');
});
after(() => server.stop());

const pedir = async (inicio: string, termino: string, pessoa = 'ana') => {
  const periodo = { inicio: `${inicio} 00:00:00`, termino: `${termino} 23:59:59`, localId: 'centro' };
  return server.call('POST', '/api/financeiro/relatorios/dadosnegocio', periodo, pessoa);
};

test('a period tells what was sold, what was paid, what was given away and when the money comes', async () => {
  const { documents } = server.platform;
  const dia = (data: string, hora = '00:00') => momentoDe(data, hora, 'America/Manaus');
  const vender = (id: string, data_hora: Date, valor_total: number, outros: Data) => {
    const pedido = { status: 'Finalizado', pago: true, tipo: 'Entregar', produtos: [], data_hora, valor_total };
    documents.set(`${LOCAL}/pedidos/${id}`, { ...pedido, ...outros });
  };
  const visa = { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Crédito Visa' };
  const pix = { forma_pagamento: 'Pagamento automático via PIX' };
  const produto = { id: 'pizza', preco: 35, precoInicial: 30, precoOriginal: '40,00' };
  // Thirty days after 10 February 2024 is 11 March, so this sale from before the period brings its
  // 70.1 into it.
  vender('antes', dia('2024-02-10', '23:59'), 70.1, visa);
  // Two of the three pizzas were paid for, each 10 below its regular 40, which makes the 20 of
  // `totalDescontoPromocao`.
  vender('a', dia('2024-03-10'), 30.1, { ...pix, desc: 5, produtos: [{ produto, qnt: 3, qntResgatado: 1 }] });
  // On the server it is already the 11th, yet the sale belongs to the 10th. Its Visa money comes
  // on 9 April, outside the period.
  vender('b', dia('2024-03-10', '23:59'), 20.2, { ...visa, tipo: 'Levar', cupom: 2.5, cliente: { nome: 'Rui' } });
  vender('c', dia('2024-03-12', '18:00'), 50, {
    tipo: 'Consumir',
    forma_pagamento: null,
    formasPagamento: [
      // Whoever has taken it does not make a debt of it.
      { fp: 'Dinheiro', valor: 19.9, divida: true },
      { fp: 'Maquininha de cartão', tipoCartao: 'Crédito Elo', valor: 30.1 },
    ],
  });
  // Finished but unpaid: it is one of the 5 orders and part of the 67.9 of its day, but not of the
  // 58 received.
  vender('fiado', dia('2024-03-12', '18:00'), 9.9, { forma_pagamento: 'A prazo', pago: false });
  const divida = { forma_pagamento: 'A prazo', fpDaDivida: 'Maquininha de cartão' };
  // The 3 by Pix leave 5 for the method of the debt, so Pix comes to 30.1 + 3 = 33.1 and the card
  // to 20.2 + 30.1 + 5 = 55.3. The 5 names no brand and is missing from `bandeiraCartao`.
  vender('quitado', dia('2024-03-12', '18:00'), 8, { ...divida, partesPagas: [{ fp: 'Pix', valor: 3 }] });
  vender('nao', dia('2024-03-12', '18:00'), 99, { ...pix, status: 'Cancelado' });
  vender('depois', dia('2024-03-13'), 99, pix);
  const conta = { status: 'PAGO', dataVencimento: dia('2024-03-11'), dataPagamento: dia('2024-03-12') };
  documents.set(`${LOCAL}/despesas/luz`, { ...conta, valor: 40.3, categoria: { id: 'luz', descricao: 'Energia' } });
  documents.set(`${LOCAL}/categorias_despesa/luz`, { id: 'luz', descricao: 'Luz' });
  // Still pending, so its 60 raises only the expected expenses and the categories, not what was
  // paid.
  documents.set(`${LOCAL}/despesas/gas`, { ...conta, valor: 60, categoria: null, status: 'PENDENTE' });
  documents.set(`${LOCAL}/receitas/sala`, { ...conta, valor: 100 });

  const { status, answer } = await pedir('2024-03-10', '2024-03-12');
  assert.equal(status, 200);
  // The balance is 258.2 - 40.3 = 217.9, the average order 118.2 / 5 = 23.64, and 5 orders over 3
  // days give 1.67.
  assert.deepEqual(answer, {
    saldo: 217.9,
    faturamento: {
      total: 118.2,
      faturamento: [
        { data: '2024-03-10', valor: 50.3 },
        { data: '2024-03-12', valor: 67.9 },
      ],
    },
    recebimentos: {
      recebimentos: [
        { data: '2024-03-10', valor: 50.3 },
        { data: '2024-03-12', valor: 58 },
      ],
    },
    despesas: {
      despesas: [{ data: '2024-03-12', valor: 40.3 }],
      totalDespesas: 40.3,
      totalDespesasPrevista: 100.3,
      despesasCategorias: { 'Sem categoria': 60, Luz: 40.3 },
    },
    // Of the orders, the one paid by PIX after two days, the one in cash, the debt that was paid, and the card of a month ago.
    receita: {
      total: 258.2,
      receita: [
        { data: '2024-03-11', valor: 70.1 },
        { data: '2024-03-12', valor: 188.1 },
      ],
    },
    pedidos: {
      pedidosAtendidos: 5,
      ticketMedio: 23.64,
      mediaPedidos: 1.67,
      totalEntrega: 38.1,
      totalRetirar: 0,
      totalRetirarSemCadastro: 20.2,
      totalConsumo: 50,
      formasPagamento: { 'Cartão de Crédito': 55.3, Pix: 33.1, Dinheiro: 19.9 },
      bandeiraCartao: { Elo: 30.1, Visa: 20.2 },
      totalDescontoFidelidade: 5,
      totalDescontoCupom: 2.5,
      totalDescontoPromocao: 20,
    },
  });
});

test('a period without anything is empty, and a wrong one or a stranger is refused', async () => {
  addManager(server, 'norte', 'rui');
  assert.deepEqual(await pedir('2020-01-01', '2020-01-31'), { status: 200, answer: null });
  assert.equal((await pedir('2020', 'x')).status, 400);
  // A year from 3000 on does not pass as a day, which keeps a period from running over thousands
  // of years.
  assert.equal((await pedir('2024-03-10', '9999-12-31')).status, 400);
  assert.equal((await pedir('2024-03-10', '2024-03-12', 'rui')).status, 403);
});
