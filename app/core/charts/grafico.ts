/*
 * Shows a chart and offers its numbers as a table or a file. The drawing code is loaded after the
 * first render, and the finished `Desenho` goes into a signal; an effect then draws it, and does
 * so again when the data or the colours change. The table and the CSV are derived straight from
 * `dados`, so they work before the drawing is there.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { midia } from '../device/midia';
import { salvarArquivo } from '../export/arquivo';
import { escreverCsv } from '../export/csv';
import { TabelaNaTela } from '../export/tabela-na-tela';
import { ColorService } from '../look/color.service';
import { MsgService } from '../messages/msg.service';
import type { ChartService } from './chart.service';
import { tabelaDoGrafico, type DadosDoGrafico, type Forma } from './dados-do-grafico';
import type { Desenho } from './desenho';

/**
 * In pixels, used when `altura` is not given. The chart takes its size from its place, and an
 * empty div would have no height of its own.
 */
const ALTURAS: Record<Forma, number> = { colunas: 300, barras: 300, linhas: 350, pizza: 350, rosca: 340 };
/**
 * Typed by `Forma` and by the service's keys, so a new form without its method does not compile.
 * The service is imported as a type alone, which loads nothing.
 */
const CRIAR: Record<Forma, keyof ChartService> = {
  colunas: 'createBar',
  barras: 'createHorizontalBar',
  linhas: 'createLine',
  pizza: 'createPie',
  rosca: 'createDonut',
};

/**
 * A chart with its numbers, which can be read as a table and saved:
 *
 *     <grafico forma="colunas" titulo="Receita x Despesa" [dados]="receitaDespesa()" />
 *
 *     receitaDespesa = computed(() => ({
 *       rotulos: ['01/03', '02/03'],
 *       series: [
 *         { nome: 'Receita', valores: [1200, 980.5], cor: '#02d084' },
 *         { nome: 'Despesa', valores: [300, 410], cor: '#f24d18' },
 *       ],
 *     }));
 */
@Component({
  selector: 'grafico',
  imports: [IonButton, TabelaNaTela],
  template: `
    <div #lugar role="img" [attr.aria-label]="titulo()" [style.height.px]="altura() ?? ALTURAS[forma()]"></div>
    <footer>
      <ion-button fill="clear" size="small" [attr.aria-expanded]="emNumeros()" (click)="emNumeros.set(!emNumeros())">
        {{ emNumeros() ? 'Esconder números' : 'Ver números' }}
      </ion-button>
      <ion-button fill="clear" size="small" (click)="salvar()">Salvar</ion-button>
    </footer>
    @if (emNumeros()) {
      <tabela-na-tela [nome]="titulo()" [tabela]="tabela()" />
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--superficie);
    }

    footer {
      display: flex;
      justify-content: flex-end;
    }
  `,
})
export class Grafico {
  readonly forma = input.required<Forma>();
  readonly titulo = input.required<string>();
  readonly dados = input.required<DadosDoGrafico>();
  /** In pixels; each form has its own. */
  readonly altura = input<number>();

  private readonly msgService = inject(MsgService);
  private readonly injector = inject(Injector);
  private readonly tela = inject(DestroyRef);
  private readonly lugar = viewChild.required<ElementRef<HTMLElement>>('lugar');
  private readonly escuro = midia('(prefers-color-scheme: dark)');
  private readonly corDaEmpresa = toSignal(inject(ColorService).primaryColorSubject);
  /**
   * Undefined until the drawing code has arrived. Setting it is what triggers the first drawing,
   * through the effect in the constructor.
   */
  private readonly desenho = signal<Desenho | undefined>(undefined);

  protected readonly ALTURAS = ALTURAS;
  protected readonly emNumeros = signal(false);
  /**
   * Worked out when first read, by the open table or by a CSV, and again only after `dados` has
   * changed.
   */
  protected readonly tabela = computed(() => tabelaDoGrafico(this.dados()));

  constructor() {
    this.tela.onDestroy(() => this.desenho()?.fechar());
    // The place to draw in exists only once the template has been rendered.
    afterNextRender(() => void this.desenhar());
    effect(() => {
      // Drawn again when the page's colours have changed.
      this.escuro();
      this.corDaEmpresa();
      // While `desenho` is undefined, `dados()` is not read either. The effect runs again once the
      // chart is set, and from then on new data redraw it too.
      this.desenho()?.mostrar(this.dados());
    });
  }

  protected async salvar(): Promise<void> {
    const tipo = await this.msgService.escolher<'png' | 'svg' | 'csv'>('Salvar gráfico', [
      { texto: 'Imagem (PNG)', valor: 'png' },
      { texto: 'Desenho (SVG)', valor: 'svg' },
      { texto: 'Números (CSV)', valor: 'csv' },
    ]);
    // Read after the question has been answered, since the chart may have finished loading
    // meanwhile. For an image the choice is both the name of the method on `Desenho` and the
    // file's ending; without a choice, or without a chart, no image is saved.
    const desenho = this.desenho();
    if (tipo === 'csv') await salvarArquivo(escreverCsv(this.tabela()), 'Dados.csv');
    else if (tipo && desenho) await salvarArquivo(await desenho[tipo](), `Dados.${tipo}`);
  }

  private async desenhar(): Promise<void> {
    // Imported here and not at the top, so that the chart library is loaded only when a chart is
    // shown.
    const { ChartService } = await import('./chart.service');
    // The component may be gone by the time the import is done. A chart made then would never be
    // closed, as the `onDestroy` callback has already run.
    if (this.tela.destroyed) return;
    // The method is called apart from its service, which works because it is an arrow function and
    // needs no `this` from the call.
    const criar = this.injector.get(ChartService)[CRIAR[this.forma()]];
    this.desenho.set(criar(this.lugar().nativeElement, this.dados()));
  }
}
