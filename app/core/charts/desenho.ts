import type { EChartsOption } from 'echarts';
import { BarChart, LineChart, PieChart } from 'echarts/charts';
import { GridComponent, LegendComponent, TitleComponent, TooltipComponent } from 'echarts/components';
import { init, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';

use([BarChart, LineChart, PieChart, GridComponent, LegendComponent, TitleComponent, TooltipComponent, SVGRenderer]);

/** How much finer a picture is than the screen, so that it can be printed. */
const NITIDEZ = 2;

/** A chart in its place. It follows the size of that place, also when it is shown later. */
export class Desenho {
  private readonly grafico;
  private readonly tamanho = new ResizeObserver(() => this.grafico.resize());

  constructor(lugar: HTMLElement) {
    this.grafico = init(lugar, null, { renderer: 'svg' });
    this.tamanho.observe(lugar);
  }

  mostrar(opcoes: EChartsOption): void {
    this.grafico.setOption(opcoes, { notMerge: true });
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
