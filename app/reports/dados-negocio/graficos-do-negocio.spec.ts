/*
 * Feeds the chart builders small, partly empty figures and compares labels, values and form.
 * Charts are picked by their position in the returned list, so a new order there must be followed
 * here.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { BandeiraCartao, TipoCartaoAceito } from '../../core/business-document/local';
import type { DadosNegocio } from '../dados-negocio';
import { graficosDasDespesas, graficosDosRecebimentos, graficosGerais } from './graficos-do-negocio';

const bandeiras = (...nomes: string[]) => nomes.map((nome): BandeiraCartao => ({ nome, diasReceber: 0, taxa: 0 }));
/**
 * Visa is accepted as credit and as debit, to prove that it gets one slice.
 */
const TIPOS: TipoCartaoAceito[] = [
  { tipo: 'Crédito', bandeiras: bandeiras('Visa', 'Master') },
  { tipo: 'Débito', bandeiras: bandeiras('Visa', 'Elo') },
];

it('shows each brand once, the usual ways to pay and, day by day, what came in and when it was credited', () => {
  const dados: DadosNegocio = {
    recebimentos: {
      recebimentos: [
        { data: '2024-03-01', valor: 10 },
        { data: '2024-03-05', valor: 30 },
      ],
    },
    receita: {
      receita: [
        { data: '2024-03-03', valor: 5 },
        { data: '2024-03-05', valor: 6 },
      ],
    },
    pedidos: { formasPagamento: { Pix: 120, Outros: 30 }, bandeiraCartao: { Elo: 7 } },
  };
  const [, formas, cartoes, , porDia] = graficosDosRecebimentos(dados, TIPOS).map((grafico) => grafico.dados);
  // Pix is the fourth of the seven fixed ways to pay. 'Outros' is not among them, so its 30 shows
  // nowhere.
  assert.deepEqual(formas!.series[0]!.valores, [0, 0, 0, 120, 0, 0, 0]);
  assert.deepEqual(
    [cartoes!.rotulos, cartoes!.series[0]!.valores],
    [
      ['Visa', 'Master', 'Elo'],
      [0, 0, 7],
    ],
  );
  assert.deepEqual(porDia!.rotulos, ['01/03', '02/03', '03/03', '04/03', '05/03']);
  // On the 3rd money was credited, so the receipts get 0 there; on the 2nd and 4th neither series
  // has an entry, hence null. On the 5th the real 30 wins over the filled-in zero.
  assert.deepEqual(
    porDia!.series.map(({ valores }) => valores),
    [
      [10, null, 0, null, 30],
      [null, null, 5, null, 6],
    ],
  );
  // Columns of so many days could not be told apart.
  const dias = ['2024-01-01', '2024-12-31'].map((data) => ({ data, valor: 0.1 }));
  // Two entries span the whole leap year, which makes 366 labels.
  const [doAno] = graficosGerais({ faturamento: { faturamento: dias } });
  assert.deepEqual([doAno!.forma, doAno!.dados.rotulos.length], ['linhas', 366]);
  assert.deepEqual(graficosDosRecebimentos({}, undefined)[0]!.dados.rotulos, []);
});

it('tells what is left to pay under the period, and hides categories that there are none of', () => {
  const despesas = { totalDespesasPrevista: 100, totalDespesas: 250 };
  const [, previstas, ...outros] = graficosDasDespesas({ despesas }, { inicio: '2024-03-01', termino: '2024-03-31' });
  // 100 due less 250 paid would be -150; it is cut to 0.
  assert.deepEqual(previstas!.dados, {
    rotulos: ['01/03/2024 a 31/03/2024'],
    series: [
      { nome: 'Prevista (A pagar)', valores: [0], cor: '#f24d18' },
      { nome: 'Realizada (Pago)', valores: [250], cor: '#13bdfe' },
    ],
  });
  assert.deepEqual(outros, []);
});
