/*
 * Renders charts to SVG without a browser and searches the text elements for what a reader should
 * find. That tests the options through the library's own output instead of comparing them field by
 * field.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { init } from 'echarts';
import type { DadosDoGrafico, Forma } from './dados-do-grafico';
import { opcoesDoGrafico } from './opcoes';

const CORES = { destaque: '#a00', texto: '#111', textoSuave: '#666', linha: '#ddd', faixa: '#eee', fundo: '#fff' };
/**
 * The second label is markup on purpose: it has to come out as plain text.
 */
const DADOS: DadosDoGrafico = {
  rotulos: ['Luz', '<img src=x onerror=alert(1)>'],
  series: [
    { nome: 'Despesas', valores: [150.5, 49.5] },
    { nome: 'Acumulado', valores: [150.5, 200], linha: true },
  ],
};
/**
 * The same label as it stands in the SVG source, with its angle brackets escaped.
 */
const NOME = '&lt;img src=x onerror=alert(1)&gt;';

test('a chart writes its values as money, its sum in a ring, and names as the texts they are', () => {
  // The ring's R$ 200,00 is 150.5 + 49.5, from the first series alone. R$ 150,00 in the columns is
  // a mark on the axis, since no value is 150. Without data the ring still tells a sum of zero,
  // while the pie shows a message.
  const cases: [Forma, DadosDoGrafico, string[]][] = [
    ['colunas', DADOS, ['Despesas', 'Acumulado', 'R$ 150,00', 'Luz', NOME]],
    ['barras', DADOS, ['R$ 150,50', 'R$ 49,50', 'Luz', NOME]],
    ['rosca', DADOS, ['Total:', 'R$ 200,00', 'Luz', NOME]],
    ['pizza', DADOS, ['R$ 150,50', 'R$ 49,50', 'Luz', NOME]],
    ['rosca', { rotulos: [], series: [] }, ['Total:', 'R$ 0,00']],
    ['pizza', { rotulos: [], series: [] }, ['Não há nenhum dado']],
  ];
  for (const [forma, dados, expected] of cases) {
    const texts = draw(forma, dados);
    for (const text of expected) assert.ok(texts.includes(text), `${forma}: ${text} in ${texts.join('|')}`);
  }
});

function draw(forma: Forma, dados: DadosDoGrafico): string[] {
  // There is no element to measure here, so the size has to be given.
  const chart = init(null, null, { renderer: 'svg', ssr: true, width: 800, height: 350 });
  chart.setOption(opcoesDoGrafico(forma, dados, CORES));
  const svg = chart.renderToSVGString();
  chart.dispose();
  return Array.from(svg.matchAll(/<text.*?>(.*?)<\/text>/gs), ([, text]) => text!.replace('\u00a0', ' '));
}
