/*
 * Checks the sentences that notasDoPedido makes of an order's withdrawals, corrections and
 * printings, and their order in time. Small builders supply the records, and textos reduces the
 * notes to plain strings for comparison.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { CorrecaoDoPedido, ImpressaoDoPedido, RetiradaDoPedido } from '../../../record/pedido';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import { retirada } from '../../../record/tirou-produto';
import { notasDoPedido } from './textos-do-registro';

const linha = (id: string, valor: number) =>
  ({ produto: { id }, qnt: 1, valor, opcoes: [], ps: [] }) as unknown as ProdutoPedido;

/**
 * Minutes make the times easy to read: 2 becomes 120,000 ms. Equal minutes and the same name mean
 * one and the same change.
 */
const feito = (minuto: number) => ({ nome: 'Carla', data: Timestamp.fromMillis(minuto * 60_000) });

/**
 * Non-breaking spaces become ordinary ones, so that the expected texts can be typed normally.
 */
function textos(pedido: Parameters<typeof notasDoPedido>[0]): string[] {
  return notasDoPedido(pedido).map(({ texto }) => texto.replaceAll('\u00a0', ' '));
}

it('names no total that the bill never had when a dish takes the place of another', () => {
  const antes = { produtos: [linha('rodizio', 74)], acrescimo: 7.4 };
  const depois = { produtos: [linha('calzone', 34), linha('chope', 9)], acrescimo: 4.3 };
  // The bill was 74 + 7.40 = 81.40. Without the new dishes 4.30 remains, and 81.40 - 4.30 = 77.10.
  // Comparing whole bills would give 81.40 - 47.30 = 34.10.
  const retiradas: RetiradaDoPedido[] = [{ ...feito(1), ...retirada(antes, depois) }];
  assert.deepEqual(textos({ retiradas }), ['Carla tirou R$ 77,10 do pedido']);
});

it('tells what was done one after the other, and each time that the kitchen was asked for paper', () => {
  const papel = (minuto: number, mesa: number, total: number, soNovos = true): ImpressaoDoPedido => {
    return { ...feito(minuto), mesa, total, soNovos, impressoras: [] };
  };
  // It shares minute 2 with the first correction, so both join in one note; 50 - 40 gives the R$
  // 10,00.
  const retiradas: RetiradaDoPedido[] = [{ ...feito(2), de: 50, para: 40 }];
  const correcoes: CorrecaoDoPedido[] = [
    { ...feito(2), oQue: 'cliente', era: '' },
    { ...feito(3), oQue: 'mesa', era: '5' },
    { ...feito(6), oQue: 'status', era: 'Confirmado' },
  ];
  // The second printing is also of minute 2, yet stays a note of its own and follows the change,
  // as the sort keeps the order of equal times.
  const impressoes = [papel(1, 5, 50), papel(2, 5, 40), papel(4, 7, 40, false)];
  assert.deepEqual(textos({ retiradas, correcoes, impressoes }), [
    'Impressão de produtos novos por Carla, mesa 5, R$ 50,00',
    'Carla tirou R$ 10,00 do pedido; informou o cliente',
    'Impressão de produtos novos por Carla, mesa 5, R$ 40,00',
    'Carla mudou a mesa, que era 5',
    'Impresso por Carla, mesa 7, R$ 40,00',
    'Carla cancelou o pedido, que estava como "Confirmado"',
  ]);
});
