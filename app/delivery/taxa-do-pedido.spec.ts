/*
 * Checks the pure fee rules of a delivery: the price of a distance, the fee put into an order by
 * route or by neighbourhood, the row that fits an address, and the distance taken from several
 * routes. The functions run on plain values, without services or storage. The order cases compare
 * the result through Object.values, so they read total, fee and status by position.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { TaxaPorKm } from '../core/business-document/taxa-por-km';
import { distanciaDasRotas } from './distancia-das-rotas';
import { taxaDaDistancia } from './taxa-da-distancia';
import { taxaDoBairro } from './taxa-do-bairro';
import { taxaPelaDistancia, taxaPeloBairro } from './taxa-do-pedido';

/**
 * The later band stands first on purpose: the price may not depend on the order of the rows.
 */
const faixas = [
  { inicio: 3, termino: 6, valor: '8,00' },
  { inicio: 0, termino: 3, valor: '5,00' },
];

it('prices a distance by km or by bands', () => {
  // 3.4 km at 1,75 make 5.95, and rounding applies to the fee, giving 6. An end belongs to its
  // band, so 3 km cost 5, not 8. Past a band each further km is added: 7.5 km cost 8 + 1.5 × 2 =
  // 11.
  const casos: [km: number, taxaPorKm: TaxaPorKm, taxa: number][] = [
    [3.4, { valorPorKm: '1,75' }, 5.95],
    [3.4, { valorPorKm: '1,75', isArredondar: true }, 6],
    [3, { calculoPorFaixaKm: true, faixas, valorPorKm: '2,00' }, 5],
    [4.5, { calculoPorFaixaKm: true, faixas, valorPorKm: '2,00' }, 8],
    [7.5, { calculoPorFaixaKm: true, faixas, valorPorKm: '2,00' }, 11],
    [7.25, { calculoPorFaixaKm: true, faixas, valorPorKm: '2,00', isArredondar: true }, 11],
    // Between two bands, and before the first one.
    [
      5,
      {
        calculoPorFaixaKm: true,
        valorPorKm: 1,
        faixas: [
          { inicio: 2, termino: 4, valor: '5,00' },
          { inicio: 6, termino: 8, valor: '9,00' },
        ],
      },
      6,
    ],
    [1, { calculoPorFaixaKm: true, valorPorKm: 1, faixas: [{ inicio: 2, termino: 4, valor: '5,00' }] }, 0],
    [4, { calculoPorFaixaKm: true, faixas: [], valorPorKm: 2 }, 8],
    [4, {}, 0],
    [4, { valorPorKm: '-2,00' }, 0],
  ];
  for (const [km, taxaPorKm, taxa] of casos) assert.equal(taxaDaDistancia(km, taxaPorKm), taxa, `${km} km`);
});

it('puts the fee of the route into the order exactly once', () => {
  const taxaPorKm = { valorPorKm: '2,00', cobrarAcimaDe: 3, distanciaMax: 10 };
  // The total already holds the old fee of 5, so the goods are worth 39.9. For 3.1 km the fee is
  // 6.2 and the total 46.1, not 51.1.
  const pedido = { valor_total: 44.9, valor_entrega: 5, st_entrega: null };
  const cobrar = (km: number, taxaGratisPorValor?: string) =>
    Object.values(taxaPelaDistancia(pedido, km, { taxaPorKm, taxaGratisPorValor }));
  assert.deepEqual(cobrar(3), [39.9, 0, 'gratis']);
  assert.deepEqual(cobrar(3.1), [46.1, 6.2, null]);
  assert.deepEqual(cobrar(10), [59.9, 20, null]);
  assert.deepEqual(cobrar(10.5), [60.9, 21, 'distanciaMaior']);
  // Reaching the free amount wins over the largest distance, so the status is not
  // "distanciaMaior".
  assert.deepEqual(cobrar(10.5, '39,90'), [39.9, 0, 'gratis']);
});

it('charges the neighbourhood, free from the total on that the business has set', () => {
  const cobrar = (valor_total: number, valor?: string | number) =>
    Object.values(
      taxaPeloBairro(
        { valor_total, valor_entrega: 0, st_entrega: null },
        valor === undefined ? undefined : { id: 'centro', valor, outraCidade: false },
        {
          taxaPorKm: {},
          taxaGratisPorValor: '50,00',
        },
      ),
    );
  assert.deepEqual(cobrar(49.9, '7,50'), [57.4, 7.5, null]);
  assert.deepEqual(cobrar(50, '7,50'), [50, 0, 'gratis']);
  assert.deepEqual(cobrar(10, 0), [10, 0, 'gratis']);
  // A missing row also costs 0, but its status differs from free delivery, because the fee is
  // still open.
  assert.deepEqual(cobrar(10), [10, 0, 'novoBairro']);
});

it('finds the row of an address by neighbourhood and city', () => {
  // The row of the other city comes first, so a match by name alone would return "fora" for an
  // address in Curitiba.
  const taxas = [
    { id: 'fora', bairro: 'Centro', outraCidade: true, cidade: 'Pinhais' },
    { id: 'centro', bairro: 'Centro', outraCidade: false },
    { id: 'joao', bairro: 'São João', outraCidade: false },
  ];
  const casos: [bairro: string, cidade: string | null, id: string | undefined][] = [
    ['sao joao ', 'Curitiba', 'joao'],
    ['sao  joao', 'Curitiba', undefined],
    ['Centro', 'curitiba', 'centro'],
    ['Centro', null, 'centro'],
    ['Centro', 'PINHAIS', 'fora'],
    ['São João', 'Pinhais', undefined],
    ['', 'Curitiba', undefined],
  ];
  for (const [bairro, cidade, id] of casos) {
    const endereco = { bairro, cidade } as Parameters<typeof taxaDoBairro>[1];
    assert.equal(taxaDoBairro(taxas, endereco, 'Curitiba')?.id, id, `${bairro}, ${cidade}`);
  }
});

it('takes the shortest route, or the proposed one if the business wants that', () => {
  // Routes come in metres and the result is in km. A length of 0 counts as no route.
  assert.equal(distanciaDasRotas([5200, 4800, 6000], null), 4.8);
  assert.equal(distanciaDasRotas([5200, 4800, 6000], 'padrao'), 5.2);
  assert.equal(distanciaDasRotas([0], 'padrao'), undefined);
  assert.equal(distanciaDasRotas([], null), undefined);
});
