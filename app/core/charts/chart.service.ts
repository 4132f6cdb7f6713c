import { Injectable } from '@angular/core';
import type { DadosDoGrafico } from './dados-do-grafico';
import { Desenho } from './desenho';

/** Makes a chart in its place, which is drawn with `mostrar`. Screens use `<grafico>`, which loads this by itself. */
@Injectable({ providedIn: 'root' })
export class ChartService {
  createBar = (lugar: HTMLElement, dados: DadosDoGrafico) => new Desenho(lugar, 'colunas', dados);
  createHorizontalBar = (lugar: HTMLElement, dados: DadosDoGrafico) => new Desenho(lugar, 'barras', dados);
  createPie = (lugar: HTMLElement, dados: DadosDoGrafico) => new Desenho(lugar, 'pizza', dados);
  createDonut = (lugar: HTMLElement, dados: DadosDoGrafico) => new Desenho(lugar, 'rosca', dados);
  createLine = (lugar: HTMLElement, dados: DadosDoGrafico) => new Desenho(lugar, 'linhas', dados);
}
