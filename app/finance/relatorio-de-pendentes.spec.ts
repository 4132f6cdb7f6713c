/*
 * Checks the report of unpaid sales as lines of text, from titles to total. The cases cover which
 * columns appear, when the term in days is added to the due date, and what an empty report looks
 * like.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { Tabela } from '../core/export/tabela';
import { textoDaCelula } from '../core/export/texto-da-celula';
import { relatorioDePendentes } from './relatorio-de-pendentes';
import type { VendaPrazo } from './venda-prazo';

/**
 * The offset is fixed, so the moments are the same on whatever machine the tests run.
 */
const em = (texto: string) => Timestamp.fromDate(new Date(`${texto}-03:00`));
const venda = (outros: Partial<VendaPrazo>): VendaPrazo => ({
  id: 'a',
  pedidoId: 'a',
  valorPedido: 1234.5,
  dataRegistro: em('2024-03-01T09:05'),
  dataVencimento: em('2024-03-10T23:59'),
  status: 'Pendente',
  ...outros,
});

function linhas(...vendas: VendaPrazo[]): string[] {
  // The table is the second part of the report, after the customer's data. Changing the order of
  // the parts breaks this helper.
  const { colunas, linhas: corpo, total } = relatorioDePendentes({ nome: 'Rui' }, vendas).partes[1] as Tabela;
  const titulos = colunas.map(({ titulo }) => titulo);
  return [titulos, ...[...corpo, total!].map((linha) => linha.map(textoDaCelula))].map((linha) => linha.join('|'));
}

it('lists what is owed, with the closing of the bill where every sale stands on one', () => {
  // The paid sale has no closing date, yet the column "Fechamento" stays: paid sales are taken out
  // before the columns are chosen, and do not count in the total.
  const dataFechamento = em('2024-03-05T23:59');
  assert.deepEqual(linhas(venda({ dataFechamento }), venda({ valorPedido: 0.1, status: 'Pago' })), [
    'Data|Valor|Fechamento|Vencimento|Situação',
    '01/03/2024 - 09:05|R$ 1234,50|05/03/2024|10/03/2024|Pendente',
    'Total|R$ 1234,50|||',
  ]);
  // No sale has a closing date here, so that column goes, and the term given as text is added: the
  // 10th plus 5 days is the 15th.
  const prazo = { qntDiasCobrarPedido: '5', valorPedido: 0.1 };
  assert.deepEqual(linhas(venda(prazo), venda({ ...prazo, valorPedido: 0.2 })).slice(1), [
    '01/03/2024 - 09:05|R$ 0,10|15/03/2024|Pendente',
    '01/03/2024 - 09:05|R$ 0,20|15/03/2024|Pendente',
    'Total|R$ 0,30||',
  ]);
  // One sale without a term is enough for no term to be added, so the first sale keeps the 10th.
  assert.match(linhas(venda(prazo), venda({}))[1]!, /10\/03\/2024/);
  assert.deepEqual(linhas(), ['Data|Valor|Fechamento|Vencimento|Situação', 'Total|R$ 0,00|||']);
});
