/*
 * Turns the figures of a period into charts, one function for each tab of the business screen.
 * Series over time pass through `noTempo`, which lays them on one shared row of days, and shares
 * of a whole pass through `emFatias`. Nothing is kept between calls, and parts that the figures
 * lack become empty charts, zeros or gaps instead of failures.
 */
import type { Local } from '../../core/business-document/local';
import type { DadosDoGrafico, Forma } from '../../core/charts/dados-do-grafico';
import { dataLegivel, somarDias } from '../../core/time/calendario';
import type { Periodo } from '../../core/time/periodos';
import { getBandeiras } from '../../finance/cartoes-aceitos';
import { despesaAPagar, type DadosNegocio, type ValorDoDia } from '../dados-negocio';

export interface GraficoDoNegocio {
  titulo: string;
  forma: Forma;
  dados: DadosDoGrafico;
  /** In pixels, where the usual one of its form is not enough. */
  altura?: number;
  /** Takes a whole row. */
  largo?: boolean;
}

/**
 * An undefined value means that the figures have no such entry; `emFatias` makes it 0.
 */
type Fatia = [nome: string, valor: number | undefined];

/** On a phone nobody could tell more columns apart: then they are lines. */
const MAXIMO_DE_COLUNAS = 14;
const VENDIDO = '#13bdfe';
const ENTROU = '#02d084';
const SAIU = '#f24d18';
/**
 * These names are also the keys looked up in `formasPagamento`, so they must match them letter by
 * letter. A way to pay that is not listed here gets no slice.
 */
const FORMAS_PAGAMENTO = [
  'Dinheiro',
  'Cartão de Débito',
  'Cartão de Crédito',
  'Pix',
  'Alimentação',
  'Refeição',
  'Pagamento Online',
];

export function graficosGerais({ faturamento, recebimentos, despesas }: DadosNegocio): GraficoDoNegocio[] {
  // Used in both charts, so receipts have the same name and colour beside sales and beside
  // expenses.
  const recebido = { nome: 'Recebimentos', pontos: recebimentos?.recebimentos, cor: ENTROU };
  return [
    porDia(
      'Faturamento x Recebimentos',
      noTempo([{ nome: 'Faturamento', pontos: faturamento?.faturamento, cor: VENDIDO }, recebido]),
    ),
    porDia('Recebimentos x Despesas', noTempo([recebido, { nome: 'Despesas', pontos: despesas?.despesas, cor: SAIU }])),
  ];
}

export function graficosDosRecebimentos(
  { pedidos, recebimentos, receita }: DadosNegocio,
  tipoCartoes: Local['tipoCartoes'],
): GraficoDoNegocio[] {
  const aceitas = (tipoCartoes ?? []).flatMap(({ tipo }) => getBandeiras(tipo, tipoCartoes));
  // A brand accepted as credit and as debit comes twice; the set keeps its first place. Visa,
  // Master, Visa, Elo become Visa, Master, Elo.
  const bandeiras = [...new Set(aceitas.map(({ nome }) => nome))];
  // Without `pedidos` the charts by kind of order and of discounts have no slices at all, whereas
  // the one by way to pay keeps its seven names with zeros.
  return [
    {
      titulo: 'Recebimentos por Tipo de Pedido',
      forma: 'rosca',
      dados: emFatias(
        pedidos && [
          ['Entrega', pedidos.totalEntrega],
          ['Retirar', pedidos.totalRetirar],
          ['Consumo', pedidos.totalConsumo],
          ['Retirar sem cadastro', pedidos.totalRetirarSemCadastro],
        ],
      ),
    },
    {
      titulo: 'Recebimentos por Forma de Pagamento',
      forma: 'rosca',
      altura: 360,
      dados: emFatias(FORMAS_PAGAMENTO.map((forma) => [forma, pedidos?.formasPagamento?.[forma]])),
    },
    {
      titulo: 'Recebimentos por Bandeira do Cartão',
      forma: 'rosca',
      altura: 360,
      dados: emFatias(bandeiras.map((bandeira) => [bandeira, pedidos?.bandeiraCartao?.[bandeira]])),
    },
    {
      titulo: 'Descontos nos Recebimentos',
      forma: 'rosca',
      dados: emFatias(
        pedidos && [
          ['Fidelidade', pedidos.totalDescontoFidelidade],
          ['Cupom', pedidos.totalDescontoCupom],
          ['Promoções', pedidos.totalDescontoPromocao],
        ],
      ),
    },
    {
      titulo: 'Recebimentos x Receitas (Data efetiva do crédito)',
      forma: 'linhas',
      largo: true,
      dados: noTempo([
        { nome: 'Recebimentos', pontos: comDiasDe(receita?.receita, recebimentos?.recebimentos) },
        { nome: 'Receitas', pontos: receita?.receita },
      ]),
    },
  ];
}

export function graficosDasDespesas(
  { receita, despesas }: DadosNegocio,
  { inicio, termino }: Periodo,
): GraficoDoNegocio[] {
  const { totalDespesas = 0, despesasCategorias } = despesas ?? {};
  const aPagar = despesaAPagar({ despesas });
  // A single group of columns with the period as its label. The set joins equal dates, so one day
  // reads '01/03/2024' and a month '01/03/2024 a 31/03/2024'.
  const noPeriodo = (...series: [nome: string, valor: number, cor: string][]): DadosDoGrafico => ({
    rotulos: [[...new Set([inicio, termino])].map(dataLegivel).join(' a ')],
    series: series.map(([nome, valor, cor]) => ({ nome, valores: [valor], cor })),
  });
  // The height grows by 32 pixels a bar, so that the bars keep their thickness: three categories
  // give 64 + 96 = 160.
  const categorias: GraficoDoNegocio = {
    titulo: 'Despesas Previstas por Categoria',
    forma: 'barras',
    altura: 64 + 32 * Object.keys(despesasCategorias ?? {}).length,
    largo: true,
    dados: emFatias(Object.entries(despesasCategorias ?? {})),
  };
  return [
    {
      titulo: 'Receita x Despesa',
      forma: 'colunas',
      dados: noPeriodo(['Receita', receita?.total ?? 0, ENTROU], ['Despesa', totalDespesas, SAIU]),
    },
    {
      titulo: 'Despesas Previstas x Despesas Realizadas',
      forma: 'colunas',
      dados: noPeriodo(['Prevista (A pagar)', aPagar, SAIU], ['Realizada (Pago)', totalDespesas, VENDIDO]),
    },
    ...(despesasCategorias ? [categorias] : []),
  ];
}

function porDia(titulo: string, dados: DadosDoGrafico): GraficoDoNegocio {
  // 14 days are still columns, 15 become lines.
  return { titulo, forma: dados.rotulos.length > MAXIMO_DE_COLUNAS ? 'linhas' : 'colunas', dados };
}

/** Every day from the first one with a value to the last, so that equal steps are equal times. */
function noTempo(series: { nome: string; pontos: ValorDoDia[] | undefined; cor?: string }[]): DadosDoGrafico {
  // Dates written as year, month and day sort as text in the order of time, which the comparison
  // in the loop below needs as well.
  const comValor = series.flatMap(({ pontos }) => (pontos ?? []).map(({ data }) => data)).sort();
  const [primeiro, ultimo] = [comValor[0], comValor.at(-1)];
  const dias: string[] = [];
  // Without any entry `primeiro` is undefined and the loop does not start. `ultimo` is missing
  // just when `primeiro` is, so testing `dia` covers both.
  for (let dia = primeiro; dia && dia <= ultimo!; dia = somarDias(dia, 1)) dias.push(dia);
  // Within one year '05/03' is enough; from 2023-12-31 to 2024-01-01 the labels keep all ten
  // characters, with the year.
  const comAno = primeiro?.slice(0, 4) !== ultimo?.slice(0, 4);
  return {
    rotulos: dias.map((dia) => dataLegivel(dia).slice(0, comAno ? 10 : 5)),
    series: series.map(({ nome, pontos, cor }) => {
      // Of two entries for the same day the later one in the list stays. `comDiasDe` relies on
      // this.
      const valores = new Map((pontos ?? []).map(({ data, valor }) => [data, valor]));
      // `??` lets a real 0 through; null marks a day without an entry.
      return { nome, cor, valores: dias.map((dia) => valores.get(dia) ?? null) };
    }),
  };
}

/** Where the others have a day and these have none, nothing came in. */
function comDiasDe(outros: ValorDoDia[] = [], pontos: ValorDoDia[] = []): ValorDoDia[] {
  const zeros = outros.map(({ data }) => ({ data, valor: 0 }));
  // The zeros must come first, so that a real value of the same day replaces its zero in
  // `noTempo`.
  return [...zeros, ...pontos];
}

function emFatias(fatias: Fatia[] = []): DadosDoGrafico {
  return {
    rotulos: fatias.map(([nome]) => nome),
    series: [{ nome: 'Valor', valores: fatias.map(([, valor]) => valor ?? 0) }],
  };
}
