/*
 * Checks in one pass how entries and orders become rows: their order, their labels, and the
 * amounts and ways of payment shown. Each order stands for one case, and the rows are compared as
 * joined texts.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { novoPedido, type ImpressaoDoPedido, type Pedido } from '../orders/record/pedido';
import { movimentacoes } from './movimentacoes';

/**
 * Small numbers of seconds are enough, as only their order matters.
 */
const as = (hora: number) => new Timestamp(hora, 0);

it('lists entries and the payments of orders together, the newest first', () => {
  // Has the same time as order 16 and is expected before it: entries are put in first, and the
  // sort keeps the order of equals.
  const sangria = { id: 'l', tipo: 'sangria', valor: 80, observacao: 'Cofre', dataHora: as(5) } as const;
  const pedidos: Partial<Pedido>[] = [
    {
      numero: 15,
      cliente: { nome: ' Maria Souza' },
      valor_total: 50,
      formasPagamento: [
        { fp: 'Dinheiro', valor: 30 },
        { fp: 'Pix', valor: 20 },
      ],
      data_insercao: as(9),
    },
    { numero: 16, cliente: { nome: ' ' }, numero_mesa: 4, valor_total: 50, data_insercao: as(5) },
    // It has grown since, and the rest is an entry of its own.
    { numero: 17, valor_total: 70, recebidoNoCaixa: [{ fp: 'Pix', valor: 60 }], data_insercao: as(1) },
    // Somebody had noted PIX, and the end of the shift has closed it.
    { numero: 18, valor_total: 40, aReceber: 40, forma_pagamento: 'Pix', atendentes: ['Ana', 'Caio'] },
    {
      numero: 19,
      valor_total: 40,
      aReceber: 30,
      forma_pagamento: 'Dinheiro',
      quemRecebeu: ['Bia'],
      quemFinalizou: 'Lia',
    },
    { numero: 20, valor_total: 5, aReceber: 5, impressoes: [{ nome: 'Edu' } as ImpressaoDoPedido] },
  ];
  // Each order is laid over a blank one, so that it needs to name only the fields of its case.
  const linhas = movimentacoes(
    [sangria],
    pedidos.map((pedido) => ({ ...novoPedido(), ...pedido })),
  );
  // Order 15 gives two rows, one for each payment. Order 19 names R$ 30,00 because that is less
  // than its total of 40, while order 18 awaits all of its 40 and names no part.
  assert.deepEqual(
    linhas.map(({ tipo, observacao, valor, formaPagamento }) => [tipo, observacao, valor, formaPagamento].join('; ')),
    [
      'pedido; Pedido nº 15 - Maria; 30; Dinheiro',
      'pedido; Pedido nº 15 - Maria; 20; Pix',
      'sangria; Cofre; 80; Dinheiro',
      'pedido; Pedido nº 16 - MESA 4; 50; Não informado',
      'pedido; Pedido nº 17; 60; Pix',
      'pedido; Pedido nº 18, recebimento não confirmado (atendido por Ana, Caio); 40; Pix',
      'pedido; Pedido nº 19, recebimento de R$\u00a030,00 não confirmado (atendido por Bia; finalizado por Lia); 40; Dinheiro',
      'pedido; Pedido nº 20, recebimento não confirmado (atendido por Edu); 5; Não informado',
    ],
  );
});
