/*
 * Feeds account entries of each kind to `lerMovimento` and compares all the resulting texts,
 * titles before lines, so both wording and order are fixed.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { PontoFidelidade } from '../../accounts/usuario';
import { lerMovimento } from './movimento';

/**
 * The rows expect 19:42, three hours behind this UTC time.
 */
const data = Timestamp.fromDate(new Date('2024-03-05T22:42:00Z'));
/**
 * A score of 0 adds no line about the earlier balance, as the row of the first points shows.
 */
const exemplos: [string, Omit<PontoFidelidade, 'data'>, string[]][] = [
  [
    'points that were used',
    { utilizou: 50, valor: 5, score: 120 },
    ['Pontos usados: 50', 'Desconto: R$ 5,00', '05/03/2024 - 19:42', 'Pontuação anterior: 120'],
  ],
  ['the first points', { ganho: 9, score: 0 }, ['Pontos ganhos: 9', '05/03/2024 - 19:42']],
  [
    'products that count',
    { ganho: 2, produtoId: 'p', nomeProduto: 'Margherita', score: 3 },
    [
      'Produtos acumulados: 2',
      'Produto comprado: Margherita',
      '05/03/2024 - 19:42',
      'Produtos acumulados anteriormente: 3',
    ],
  ],
  [
    'a reward',
    { utilizou: 1, produtoId: 'linha', nomeProduto: 'Cannoli' },
    ['Produto resgatado: 1', 'Produto resgatado: Cannoli', '05/03/2024 - 19:42'],
  ],
];
for (const [nome, entrada, textos] of exemplos) {
  it(`tells ${nome}`, () => {
    const { titulos, linhas } = lerMovimento({ ...entrada, data });
    // A no-break space, as currency formats use, becomes a plain one, so the expected texts can be
    // typed normally.
    assert.deepEqual(
      [...titulos.map(({ texto }) => texto), ...linhas].map((texto) => texto.replace(/\s/g, ' ')),
      textos,
    );
  });
}
