/*
 * Turns labels, series and page colours into the options object that ECharts draws.
 * opcoesDoGrafico sets what the forms share and then spreads in the part for the chosen one:
 * fatias for 'rosca' and 'pizza', eixos for the rest. That part comes last, so a member it sets
 * replaces the shared one of the same name. One function that writes values as text is made per
 * call and handed down, so tooltip, axis and labels show a figure in the same way.
 */
import type { EChartsOption, SeriesOption } from 'echarts';
import { textoDaCelula } from '../export/texto-da-celula';
import type { DadosDoGrafico, Forma } from './dados-do-grafico';

/** The colours of the page around the chart. */
export interface Cores {
  /** The business's own. */
  destaque: string;
  texto: string;
  textoSuave: string;
  linha: string;
  faixa: string;
  fundo: string;
}

type Escrever = (valor: unknown) => string;

/**
 * Used after the business's own colour, which makes twelve in all; a thirteenth slice begins again
 * with the first.
 */
const OUTRAS_CORES = [
  '#13bdfe',
  '#02d084',
  '#f4a300',
  '#9a6bea',
  '#f24d18',
  '#12a5b8',
  '#e0559f',
  '#b58a5a',
  '#5f7fe8',
  '#9cc63c',
  '#8597a3',
];
/** More names would cover the slices; they are turned over instead. */
const MAXIMO_DE_NOMES = 8;
/** More would run together to a thick line. */
const MAXIMO_DE_PONTOS = 62;
/** A slice that is narrower has no room for its value. */
const ANGULO_COM_VALOR = 18;

/** Describes a chart to the library that draws it. */
export function opcoesDoGrafico(forma: Forma, dados: DadosDoGrafico, cores: Cores): EChartsOption {
  // A missing value is written as zero, and data without a `tipo` are written as money.
  const escrever = (valor: unknown) => textoDaCelula({ tipo: dados.tipo ?? 'dinheiro', valor: Number(valor ?? 0) });
  const emFatias = forma === 'rosca' || forma === 'pizza';
  return {
    animation: false,
    backgroundColor: cores.fundo,
    color: [cores.destaque, ...OUTRAS_CORES],
    textStyle: { color: cores.texto, fontFamily: "'Plus Jakarta Sans', sans-serif" },
    tooltip: {
      trigger: emFatias ? 'item' : 'axis',
      // As text, so that a name somebody has typed is never read as HTML.
      renderMode: 'richText',
      confine: true,
      valueFormatter: escrever,
      backgroundColor: cores.fundo,
      borderColor: cores.linha,
      textStyle: { color: cores.texto },
    },
    title: dados.rotulos.length ? undefined : noMeio(cores, 'middle', 'Não há nenhum dado'),
    ...(emFatias ? fatias(forma, dados, cores, escrever) : eixos(forma, dados, cores, escrever)),
  };
}

function eixos(
  forma: Forma,
  { rotulos, nomesInclinados, series }: DadosDoGrafico,
  cores: Cores,
  escrever: Escrever,
): EChartsOption {
  const deitado = forma === 'barras';
  // Without its height, a device that lacks Chinese letters takes the line for too low.
  const letra = { color: cores.textoSuave, lineHeight: 16 };
  // Serves as either axis. Lying bars put it on the side, where categories count from the bottom
  // up; `inverse` brings the first label to the top.
  const rotulosDoEixo = {
    type: 'category' as const,
    data: rotulos,
    inverse: deitado,
    axisLabel: nomesInclinados ? { ...letra, rotate: 60, width: 110, overflow: 'truncate' as const } : letra,
    axisLine: { lineStyle: { color: cores.linha } },
    axisTick: { show: false },
  };
  const valores = {
    type: 'value' as const,
    axisLabel: { ...letra, formatter: escrever, hideOverlap: true },
    splitLine: { lineStyle: { color: cores.linha } },
    splitArea: { show: forma === 'linhas', areaStyle: { color: [cores.faixa, 'transparent'] } },
  };
  // Lying bars hide their value axis, so the figure stands beside each bar instead. Upright bars
  // keep the axis and go without.
  const valorAoLado = {
    show: deitado,
    position: 'right' as const,
    color: cores.texto,
    formatter: ({ value }: { value?: unknown }) => escrever(value),
  };
  // With a single series the legend goes, and the 52 pixels kept for it at the top go to the bars.
  const semLegenda = deitado && series.length === 1;
  return {
    legend: { ...legenda(cores), show: !semLegenda, top: 0, left: 0 },
    // On a phone the names take two lines. Lying bars have room for their values beside them.
    grid: { top: semLegenda ? 0 : 52, right: deitado ? 88 : 8, bottom: 0, left: 0, outerBoundsMode: 'same' },
    xAxis: deitado ? { ...valores, show: false } : rotulosDoEixo,
    yAxis: deitado ? rotulosDoEixo : valores,
    series: series.map(({ nome, valores, cor, linha }): SeriesOption => {
      const comum = { name: nome, data: valores, color: cor };
      // A series' own `linha` decides before the form does: `true` draws a line among bars, and
      // `false` draws bars in a 'linhas' chart. Dots are shown up to 62 labels; from 63 on the
      // line is bare.
      return (linha ?? forma === 'linhas')
        ? {
            ...comum,
            type: 'line',
            smooth: true,
            smoothMonotone: 'x',
            symbol: 'circle',
            symbolSize: 5,
            showSymbol: rotulos.length <= MAXIMO_DE_PONTOS,
            connectNulls: true,
          }
        : { ...comum, type: 'bar', barCategoryGap: '45%', itemStyle: { borderRadius: 5 }, label: valorAoLado };
    }),
  };
}

/**
 * Only the first series is drawn. Its gaps count as 0, so 10, null and 5 give a total of 15;
 * without any series the total is 0.
 */
function fatias(forma: Forma, { rotulos, series }: DadosDoGrafico, cores: Cores, escrever: Escrever): EChartsOption {
  const valores = (series[0]?.valores ?? []).map((valor) => valor ?? 0);
  const total = valores.reduce((soma, valor) => soma + valor, 0);
  const rosca = forma === 'rosca';
  // The ring's title takes the place of the notice that there is no data, so an empty ring shows a
  // total of zero around its grey-less middle, while an empty 'pizza' keeps the notice.
  return {
    legend: { ...legenda(cores), bottom: 0, type: rotulos.length > MAXIMO_DE_NOMES ? 'scroll' : 'plain' },
    ...(rosca && { title: noMeio(cores, '35%', 'Total:', escrever(total)) }),
    series: {
      type: 'pie',
      radius: rosca ? ['50%', '72%'] : '72%',
      center: ['50%', '42%'],
      data: rotulos.map((name, i) => ({ name, value: valores[i] })),
      stillShowZeroSum: false,
      showEmptyCircle: rosca,
      emptyCircleStyle: { color: cores.faixa },
      label: { show: !rosca, position: 'inside', rotate: 'radial', formatter: ({ value }) => escrever(value) },
      minShowLabelAngle: ANGULO_COM_VALOR,
      itemStyle: { borderColor: cores.fundo, borderWidth: 2 },
    },
  };
}

function legenda({ texto }: Cores) {
  return { itemWidth: 15, itemHeight: 10, textStyle: { color: texto } };
}

/**
 * The second line, if given, has the same style as the first, so both read as one text.
 */
function noMeio({ texto }: Cores, top: string, text: string, subtext?: string) {
  const textStyle = { color: texto, fontSize: 14, fontWeight: 'normal' as const };
  return { left: 'center', top, text, subtext, textStyle, subtextStyle: textStyle };
}
