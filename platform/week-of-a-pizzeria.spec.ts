/*
 * Plays a week of sales on a test server and compares its reports with sums made here. `venda`
 * turns a unit, a day and a number into an order and, beside it, what the order should lead to;
 * `trabalhar` then does a day's work with these. The days have to run in order, because a sale is
 * called off one day later and a debt is paid two days later. After the week, the test checks
 * drawers, points, stock and reports for each unit.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Usuario } from '../app/accounts/usuario';
import { somarDias } from '../app/core/time/calendario';
import { fimDoDia, momentoDe } from '../app/core/time/fuso';
import type { CaixaFinanceiro, TotaisDoCaixa } from '../app/finance/caixa-financeiro';
import type { DreMes } from '../app/finance/dre';
import type { FluxoDiario } from '../app/finance/fluxo-caixa';
import type { RespostaFaturamento } from '../app/reports/faturamento';
import type { ProdutosVendidos } from '../app/reports/produtos-vendidos';
import type { RelatorioCmv } from '../app/stock/relatorios-do-estoque';
import type { Data } from './business/frame/plain-values';
import { chaveDaConfiguracao } from './stock/configuracao-guardada';
import { addManager } from './test/people';
import { addStock } from './test/stock';
import { TestPlatform } from './test/test-platform';

/*
 * A week of two pizzerias. What was sold, paid, owed, given back, bought and counted is written down here as well, in
 * whole cents and grams, and every report has to come to the same.
 */

const UNIDADES = ['centro', 'norte'];
const DIAS = Array.from({ length: 7 }, (_, i) => somarDias('2027-03-01', i));
/**
 * With 7 days and 2 units that makes 812 orders. More than 101 would give two sales the same `n`
 * in `venda`.
 */
const PEDIDOS_POR_DIA = 58;

/** In cents, for a whole pizza. The dearer flavour counts. */
const SABORES: Record<string, number> = { Frango: 6200, Calabresa: 5800, Portuguesa: 6600 };
const QUILO = 6990;
const LATA = 650;
const ENTREGA = 750;
const DESPESA = 2035;
/** Bought at these prices for a kilo, or a can. */
const PRECOS: Record<string, number> = { Massa: 500, Mussarela: 4000, Buffet: 2500, Latas: 310 };
/**
 * In grams, or in thousandths of a can: 40 kilos or 40 cans of each, on three days of the week.
 */
const COMPRA = 40_000;
const NO_INICIO = 200_000;
const CLIENTES = 40;
/**
 * Among 58 numbers in a row each of the 40 customers comes up at most twice, so even 14 discounts
 * of 30 points in a week leave him some.
 */
const PONTOS_NO_INICIO = 1000;
/** 30 points are worth a discount of 3 reais, and 10 reais bring one. */
const RESGATE = 30;
const FIDELIDADE = { on: true, tipo: 'cashback', valPto: '10,00', descPt: '0,10', limDes: RESGATE, minPto: 0 };
/**
 * Cash has to stay first: the check of the drawer's final balance takes `recebido[0]` for it.
 */
const FORMAS = ['Dinheiro', 'Pix', 'Maquininha de cartão', 'A prazo'] as const;
const TOTAL_DA_FORMA: Record<(typeof FORMAS)[number], keyof TotaisDoCaixa> = {
  Dinheiro: 'recebimentosDinheiro',
  Pix: 'recebimentosPix',
  'Maquininha de cartão': 'recebimentosMaquininha',
  'A prazo': 'recebimentosPrazo',
};

/**
 * An order for the server in `pedido`, and in the other fields what the reports should make of it.
 * Those are in cents and grams, while `pedido` has reais and kilos.
 */
interface Venda {
  id: string;
  dia: number;
  sabores: string[];
  pizzas: number;
  /** Of the buffet. */
  gramas: number;
  latas: number;
  total: number;
  cliente: string;
  /** Earned, or spent on a discount. */
  pontos: number;
  forma: (typeof FORMAS)[number];
  /** Paid, and called off the day after, so that the money goes back. */
  cancelada: boolean;
  /** Owed, and paid two days later. */
  quitada: boolean;
  pedido: Data;
}

let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents, memory } = server.platform;
  const notaFiscal = { emiteNf: true, codigoNcm: '19059090', cfop: '5101' };
  for (const unidade of UNIDADES) {
    const defNotaFiscal = { emiteNf: true, emiteNFCeSemCliente: true, idFocusNFe: 'x', cnpjNota: '11.222.333/0001-81' };
    documents.set(`locais/${unidade}`, {
      id: unidade,
      timezone: 'America/Sao_Paulo',
      config: {
        permiteAcrescimoJuros: true,
        valorDoSabor: 'maisCaro',
        vendaPrazo: true,
        configPrazo: 'cobrarPorPedido',
        qntDiasCobrarPedido: 5,
      },
      defNotaFiscal: { ...defNotaFiscal, endereco: { uf: 'PR' } },
      fidelidade: FIDELIDADE,
    });
    for (let i = 0; i < CLIENTES; i++) {
      documents.set(`locais/${unidade}/usuarios/cliente${i}`, { tipo: 'Cliente', score: PONTOS_NO_INICIO });
    }
    addManager(server, unidade, 'ana');
    documents.set(`locais/${unidade}/categorias/tudo`, { id: 'tudo', notaFiscal });
    const itens = Object.entries(SABORES).map(([id, centavos]) => ({
      id,
      nome: id,
      preco: String(reais(centavos)),
      on: true,
    }));
    const sabores = { id: 'sabores', nome: 'Sabores', qnt: 1, obrigatorio: true, sabor: true, itens };
    // One for each way to be priced: by flavour, by weight and by the piece. The pizza's own price
    // is 0,00, so all that it costs comes from its flavours.
    for (const [id, produto] of Object.entries({
      pizza: { preco: '0,00', aceitaOpcoes: true, qntSabores: 2, qntMinSabores: 1, opcoes: [sabores] },
      quilo: { preco: reais(QUILO), medida: 'Kilograma' },
      lata: { preco: reais(LATA) },
    })) {
      documents.set(`locais/${unidade}/produtos/${id}`, {
        id,
        nome: id,
        on: true,
        categoria: { id: 'tudo' },
        ...produto,
      });
    }
    memory.set(chaveDaConfiguracao(unidade), { ativado: true });
    const noInicio = NO_INICIO / 1000;
    addStock(server, unidade, 'Massa', noInicio, { produto: 'pizza', usa: 0.3 });
    // Every flavour has cheese, and each half of a pizza takes half of it.
    const queijo = Object.keys(SABORES).map((item) => ({ item, usa: 0.2 }));
    addStock(server, unidade, 'Mussarela', noInicio, ...queijo);
    addStock(server, unidade, 'Buffet', noInicio, { produto: 'quilo' });
    addStock(server, unidade, 'Latas', noInicio, { produto: 'lata' });
  }
});
after(() => server.stop());

const reais = (centavos: number) => centavos / 100;
const somar = <T>(itens: T[], valor: (item: T) => number) => itens.reduce((soma, item) => soma + valor(item), 0);

/** No two days and units are alike, and each week is the same. */
function venda(unidade: number, dia: number, vez: number): Venda {
  // Different for each sale: `vez` stays below 101, and a unit's highest part, 6 × 101 + 57 = 663,
  // below 1009. All else follows from it. For n = 1, two pizzas at 6600, one can and delivery make
  // 13,200 + 650 + 750 = 14,600, paid in cash.
  const n = unidade * 1009 + dia * 101 + vez;
  const nomes = Object.keys(SABORES);
  const sabores = n % 5 ? [nomes[n % 3]!, nomes[(n + 1) % 3]!] : [nomes[n % 3]!];
  // Every fourth sale is from the buffet and has no pizza. `sabores` is filled all the same, so
  // whoever counts flavours has to look at `pizzas` too.
  const pizzas = n % 4 ? 1 + (n % 2) : 0;
  const gramas = n % 4 ? 0 : 120 + ((n * 37) % 900);
  const latas = n % 3;
  const daPizza = Math.max(...sabores.map((sabor) => SABORES[sabor]!));
  const linhas = [
    { id: 'pizza', qnt: pizzas, centavos: pizzas * daPizza, preco: daPizza },
    { id: 'quilo', peso: gramas / 1000, centavos: Math.round((gramas * QUILO) / 1000), preco: QUILO },
    { id: 'lata', qnt: latas, centavos: latas * LATA, preco: LATA },
  ].filter(({ centavos }) => centavos);
  // Delivery for odd numbers, a coupon for every ninth, a discount for every seventh. Number 0 has
  // both of the latter on 120 g: 839 − 500 − 300 leaves 39 cents.
  const [valor_entrega, cupom, desc] = [n % 2 ? ENTREGA : 0, n % 9 ? 0 : 500, n % 7 ? 0 : 10 * RESGATE];
  const total = somar(linhas, ({ centavos }) => centavos) + valor_entrega - cupom - desc;
  // Halved first, so that each form meets odd and even numbers, and with them orders with delivery
  // and without.
  const forma = FORMAS[Math.floor(n / 2) % FORMAS.length]!;
  const aPrazo = forma === 'A prazo';
  const cliente = `cliente${n % CLIENTES}`;
  // An order with a discount costs 30 points and earns none. Otherwise delivery does not count:
  // for n = 1, 14,600 − 750 brings 13.
  const pontos = desc ? -RESGATE : Math.floor((total - valor_entrega) / 1000);
  const opcoes = sabores.map((id) => {
    return { id: 'sabores', nome: 'Sabor', qnt: 1, sabor: true, item: { id, nome: id, preco: reais(SABORES[id]!) } };
  });
  const pedido = {
    status: 'Confirmado',
    tipo: valor_entrega ? 'Entregar' : 'Levar',
    cliente: { uid: cliente, nome: 'Maria' },
    cliente_solicitou: desc > 0,
    data_hora: momentoDe(DIAS[dia]!, '18:00'),
    forma_pagamento: forma,
    pago: !aPrazo,
    valor_total: reais(total),
    ...Object.fromEntries(Object.entries({ valor_entrega, cupom, desc }).map(([nome, valor]) => [nome, reais(valor)])),
    produtos: linhas.map(({ id, centavos, preco, ...quanto }) => ({
      id,
      ...quanto,
      valor: reais(centavos),
      produto: { id, nome: id, preco: reais(preco), ...(id === 'pizza' && { qntSabores: 2, precoInicial: 0 }) },
      opcoes: id === 'pizza' ? opcoes : [],
      ps: [],
    })),
  };
  // Calling off happens a day later and paying a debt two days later, so the last day, or the last
  // two, have none: the change would fall outside the week.
  const cancelada = !aPrazo && n % 13 === 0 && dia < DIAS.length - 1;
  const quitada = aPrazo && n % 3 > 0 && dia < DIAS.length - 2;
  const vendido = { sabores, pizzas, gramas, latas, total };
  return { id: `p${n}`, dia, ...vendido, cliente, pontos, forma, cancelada, quitada, pedido };
}

async function chamar<Resposta>(unidade: string, caminho: string, corpo: object): Promise<Resposta> {
  const { status, answer } = await server.call('POST', caminho, { localId: unidade, ...corpo }, 'ana');
  assert.equal(status, 200, JSON.stringify(answer));
  return answer as Resposta;
}

async function mudar(unidade: string, vendas: Venda[], mudanca: Data): Promise<void> {
  const caminhos = vendas.map(({ id }) => `locais/${unidade}/pedidos/${id}`);
  // On the first days there may be nothing from before to change, and then no call is made.
  if (caminhos.length) assert.equal(await server.updateAll('ana', caminhos, mudanca), 'ok');
}

async function trabalhar(unidade: string, vendas: Venda[], dia: number): Promise<void> {
  const caixa = `locais/${unidade}/caixas_financeiro/${dia}`;
  const de = (qual: number, conta: (venda: Venda) => boolean) => vendas.filter((um) => um.dia === qual && conta(um));
  // These 100 reais are the 10,000 cents that the final balance is reckoned from.
  assert.equal(await server.set('ana', caixa, { id: String(dia), status: 'aberto', saldoInicial: 100 }), 'ok');
  // Days 0, 3 and 6, which makes the three purchases that `restam` adds.
  if (dia % 3 === 0) {
    const compra = { data: `${DIAS[dia]} 10:00`, operacao: 'Entrada', tipo: 'Compra' };
    const alteracoes = Object.entries(PRECOS).map(([insumoId, preco]) => {
      return { insumoId, quantidade: COMPRA / 1000, precoCusto: reais(preco) };
    });
    await chamar(unidade, '/estoque/historico-insumos/lote', { ...compra, alteracoes });
  }
  for (const { id, pedido } of de(dia, () => true)) {
    const caminho = `locais/${unidade}/pedidos/${id}`;
    // What a customer orders himself, the back end writes.
    if (pedido['cliente_solicitou']) server.platform.documents.set(caminho, pedido);
    else assert.equal(await server.set('ana', caminho, pedido), 'ok');
  }
  // What will be called off tomorrow stays 'Confirmado' until then.
  await mudar(
    unidade,
    de(dia, ({ cancelada }) => !cancelada),
    { status: 'Finalizado' },
  );
  await mudar(
    unidade,
    de(dia - 1, ({ cancelada }) => cancelada),
    { status: 'Cancelado' },
  );
  await mudar(
    unidade,
    de(dia - 2, ({ quitada }) => quitada),
    { pago: true, fpDaDivida: 'Pix' },
  );
  const quando = momentoDe(DIAS[dia]!, '23:00');
  const gas = { descricao: 'Gás', valor: reais(DESPESA), status: 'PAGO', categoria: { grupoDRE: 'operacional' } };
  const datas = { dataCompetencia: quando, dataVencimento: quando, dataPagamento: quando };
  await server.set('ana', `locais/${unidade}/despesas/${dia}`, { ...gas, ...datas });
  // The gas is entered twice, as an expense and as money out of the drawer. Both need the same
  // amount, since the cash flow and the final balance are each checked against `DESPESA`.
  await server.set('ana', `${caixa}/lancamentos/gas`, { id: 'gas', tipo: 'saida', valor: reais(DESPESA) });
  assert.equal(await server.update('ana', caixa, { status: 'fechado' }), 'ok');
}

test('after a week of 800 orders, drawer, cash flow, points, products, stock, income statement and receipts agree', async () => {
  const { clock, documents, insumos } = server.platform;
  const semana = UNIDADES.map((_, unidade) =>
    DIAS.flatMap((_dia, dia) => Array.from({ length: PEDIDOS_POR_DIA }, (_vez, vez) => venda(unidade, dia, vez))),
  );
  assert.ok(semana.flat().length >= 800);
  for (const dia of DIAS.keys()) {
    clock.set(momentoDe(DIAS[dia]!, '20:00'));
    for (const [i, unidade] of UNIDADES.entries()) await trabalhar(unidade, semana[i]!, dia);
  }

  for (const [i, unidade] of UNIDADES.entries()) {
    const todas = semana[i]!;
    const vendidas = todas.filter(({ cancelada }) => !cancelada);
    // Sales that brought money. A debt still unpaid is in `vendidas` but not here: it uses stock
    // and moves points, but is no revenue.
    const pagas = vendidas.filter(({ forma, quitada }) => forma !== 'A prazo' || quitada);
    const total = (vendas: Venda[]) => somar(vendas, (um) => um.total);
    const quitadasEm = (dia: number) => todas.filter((um) => um.quitada && um.dia === dia - 2);

    for (const dia of DIAS.keys()) {
      const caixa = documents.get<CaixaFinanceiro>(`locais/${unidade}/caixas_financeiro/${dia}`)!;
      const recebido = FORMAS.map((forma) => {
        // What is called off still counts on its own day, as that drawer was closed with it. The
        // money leaves the next day's drawer, in the same form. A settled debt goes to Pix, while
        // 'A prazo' keeps its amount on the day of the order.
        const entrou = total(todas.filter((um) => um.forma === forma && um.dia === dia));
        const voltou = total(todas.filter((um) => um.forma === forma && um.cancelada && um.dia === dia - 1));
        return entrou - voltou + (forma === 'Pix' ? total(quitadasEm(dia)) : 0);
      });
      assert.deepEqual(
        FORMAS.map((forma) => caixa[TOTAL_DA_FORMA[forma]] ?? 0),
        recebido.map(reais),
        `${unidade}, ${dia}`,
      );
      assert.equal(caixa.saldoFinalDinheiro, reais(10_000 + recebido[0]! - DESPESA));
    }

    const doMes = { dia: momentoDe(DIAS[0]!).toISOString() };
    const fluxo = await chamar<FluxoDiario>(unidade, '/api/financeiro/fluxo-diario', doMes);
    assert.deepEqual(
      fluxo.todos.map(({ recebimentos, pagos }) => [recebimentos, pagos]),
      DIAS.map((_, dia) => {
        // Unlike the drawer, the cash flow leaves out what was called off even on the day it was
        // paid. A settled debt counts only on the day of its payment.
        const aVista = pagas.filter((um) => um.dia === dia && !um.quitada);
        return [reais(total(aVista) + total(quitadasEm(dia))), reais(DESPESA)];
      }),
    );

    for (let um = 0; um < CLIENTES; um++) {
      const dele = vendidas.filter(({ cliente }) => cliente === `cliente${um}`);
      const { score } = documents.get<Usuario>(`locais/${unidade}/usuarios/cliente${um}`)!;
      // Points of an order that was called off are undone, whether earned or spent, so those sales
      // are not in the sum.
      assert.equal(score, PONTOS_NO_INICIO + somar(dele, ({ pontos }) => pontos));
    }

    const limites = { inicio: momentoDe(DIAS[0]!), termino: fimDoDia(DIAS.at(-1)!) };
    const vendido = await chamar<RespostaFaturamento>(unidade, '/api/financeiro/relatorios/faturamento', limites);
    assert.deepEqual([vendido.faturamento, vendido.pedidosFinalizados], [reais(total(pagas)), pagas.length]);

    // The pizzas' flavours have brought what the pizzas did, half of each that had two.
    const periodo = { inicio: DIAS[0], termino: DIAS.at(-1) };
    const { produtos, itens } = await chamar<ProdutosVendidos>(unidade, '/api/financeiro/relatorios/produtos', periodo);
    const dosProdutos = Object.fromEntries(produtos.map((um) => [um.id, [um.quantidade, um.peso, um.total]]));
    const daPizza = (um: Venda) => Math.max(...um.sabores.map((sabor) => SABORES[sabor]!)) * um.pizzas;
    // The goods alone, without delivery, coupon or discount. The buffet has a weight and no
    // quantity, the others a quantity and no weight.
    assert.deepEqual(dosProdutos, {
      pizza: [somar(pagas, ({ pizzas }) => pizzas), 0, reais(somar(pagas, daPizza))],
      quilo: [0, somar(pagas, ({ gramas }) => gramas) / 1000, reais(somar(pagas, valorDoPeso))],
      lata: [somar(pagas, ({ latas }) => latas), 0, reais(LATA * somar(pagas, ({ latas }) => latas))],
    });
    for (const sabor of Object.keys(SABORES)) {
      const com = pagas.filter(({ sabores, pizzas }) => pizzas && sabores.includes(sabor));
      const item = itens.find(({ id }) => id === sabor)!;
      // Two pizzas of two flavours count as one of each, a single one as half of each.
      assert.equal(
        item.quantidade,
        somar(com, ({ pizzas, sabores }) => pizzas / sabores.length),
      );
      // Compared in whole cents, since sums of fractional reais may be off in the last digits.
      // Half of each price in `SABORES` is whole, so the other side needs no rounding.
      assert.equal(
        Math.round(somar(item.produtos, (um) => um.total) * 100),
        somar(com, (um) => daPizza(um) / um.sabores.length),
      );
    }

    // What was called off came back, and at the end somebody finds half a kilo less than there should be.
    const consumo: Record<string, number> = {
      Massa: 300 * somar(vendidas, ({ pizzas }) => pizzas),
      Mussarela: 200 * somar(vendidas, ({ pizzas }) => pizzas),
      Buffet: somar(vendidas, ({ gramas }) => gramas),
      Latas: 1000 * somar(vendidas, ({ latas }) => latas),
    };
    const restam = (id: string) => NO_INICIO + 3 * COMPRA - consumo[id]!;
    for (const id of Object.keys(PRECOS)) assert.equal(insumos.buscar(unidade, id)!.quantidade, restam(id) / 1000, id);
    const contagem = { data: `${DIAS.at(-1)} 23:30`, operacao: null };
    // Has to come before `consumo` grows below: `restam` reads it anew at each call, and the count
    // must be half a kilo under the old figure.
    const contada = { insumoId: 'Mussarela', quantidadeFinal: (restam('Mussarela') - 500) / 1000 };
    await chamar(unidade, '/estoque/historico-insumos/lote', { ...contagem, alteracoes: [contada] });
    consumo['Mussarela']! += 500;

    // Grams times cents for a kilo: the missing 500 g of cheese at 4000 are 2000 cents. The goods
    // of unpaid sales are in it as well, though their revenue is not.
    const custo = somar(Object.entries(PRECOS), ([id, preco]) => Math.round((consumo[id]! * preco) / 1000));
    const datas = { dataInicial: limites.inicio, dataFinal: limites.termino };
    const cmv = await chamar<RelatorioCmv>(unidade, '/estoque/relatorios/cmv', datas);
    assert.deepEqual([cmv.totalInsumoConsumidos, cmv.faturamento], [reais(custo), reais(total(pagas))]);
    // The week lies in March, hence index 2. From its revenue go the cost of the goods and seven
    // expenses of 2035, which are 14,245 cents.
    const dre = (await chamar<DreMes[]>(unidade, '/api/financeiro/dre', doMes))[2]!;
    assert.deepEqual(
      [dre.pedidos, dre.cmv, dre.lucroLiquido],
      [total(pagas), custo, total(pagas) - custo - DIAS.length * DESPESA].map(reais),
    );

    const comNota = pagas.filter((_, lugar) => lugar % 20 === 0);
    for (const { id, total: valor } of comNota) {
      const { notaFiscal } = await chamar<{ notaFiscal: Data }>(unidade, '/api/nfce/emitir', { pedidoId: id });
      assert.deepEqual([notaFiscal['status'], notaFiscal['total']], ['autorizado', reais(valor)]);
    }
  }
});

/**
 * Rounded for each sale and not for the sum, as in `venda`: 120 g are 838.8 and so 839 cents, and
 * over many sales the difference would add up.
 */
function valorDoPeso({ gramas }: Venda): number {
  return Math.round((gramas * QUILO) / 1000);
}
