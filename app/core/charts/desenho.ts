import { BarChart, LineChart, PieChart } from 'echarts/charts';
import { GridComponent, LegendComponent, TitleComponent, TooltipComponent } from 'echarts/components';
import { init, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import type { DadosDoGrafico, Forma } from './dados-do-grafico';
import { opcoesDoGrafico, type Cores } from './opcoes';

use([BarChart, LineChart, PieChart, GridComponent, LegendComponent, TitleComponent, TooltipComponent, SVGRenderer]);

/** How much finer a picture is than the screen, so that it can be printed. */
const NITIDEZ = 2;

/** A chart in its place. It follows the size of that place, also when it is shown later. */
export class Desenho {
  private readonly grafico;
  private readonly tamanho = new ResizeObserver(() => this.grafico.resize());

  constructor(
    private readonly lugar: HTMLElement,
    private readonly forma: Forma,
    private dados: DadosDoGrafico,
  ) {
    this.grafico = init(lugar, null, { renderer: 'svg' });
    this.tamanho.observe(lugar);
  }

  /** Draws it in the colours that the page has now; from then on with other data, if there are any. */
  mostrar(dados = this.dados): void {
    this.dados = dados;
    this.grafico.setOption(opcoesDoGrafico(this.forma, dados, coresDe(this.lugar)), { notMerge: true });
  }

  /** Without what the last tap has opened over it. */
  svg(): Blob {
    const [width, height] = [this.grafico.getWidth(), this.grafico.getHeight()];
    const copia = init(null, null, { renderer: 'svg', ssr: true, width, height });
    copia.setOption(this.grafico.getOption());
    copia.dispatchAction({ type: 'updateAxisPointer', currTrigger: 'leave' });
    const texto = copia.renderToSVGString();
    copia.dispose();
    return new Blob([texto], { type: 'image/svg+xml' });
  }

  async png(): Promise<Blob> {
    const imagem = new Image();
    imagem.src = URL.createObjectURL(this.svg());
    await imagem.decode();
    const tela = new OffscreenCanvas(this.grafico.getWidth() * NITIDEZ, this.grafico.getHeight() * NITIDEZ);
    tela.getContext('2d')!.drawImage(imagem, 0, 0, tela.width, tela.height);
    URL.revokeObjectURL(imagem.src);
    return tela.convertToBlob();
  }

  fechar(): void {
    this.tamanho.disconnect();
    this.grafico.dispose();
  }
}

function coresDe(lugar: HTMLElement): Cores {
  const estilo = getComputedStyle(lugar);
  const cor = (nome: string) => estilo.getPropertyValue(`--${nome}`);
  return {
    destaque: cor('custom-primary-text'),
    texto: cor('texto'),
    textoSuave: cor('texto-suave'),
    linha: cor('linha'),
    faixa: cor('superficie-2'),
    fundo: cor('superficie'),
  };
}
