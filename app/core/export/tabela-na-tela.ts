import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  type TemplateRef,
} from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { CabecalhoOrdenavel, type Ordenacao } from './cabecalho-ordenavel';
import type { Celula, Tabela } from './tabela';
import { textoDaCelula } from './texto-da-celula';

/** More do not fit side by side on a phone. */
const COLUNAS_NO_CELULAR = 4;

/**
 * The table that goes into a file, on the screen: `<tabela-na-tela nome="Vendas" [tabela]="tabela(vendas(), COLUNAS)" />`.
 * Where its columns do not fit, each row is a card under the text of its column `principal`. What can be done with a row
 * stands in the template `opcoes`, which gets the row's place; `abrir` gets it when the row is tapped.
 */
@Component({
  selector: 'tabela-na-tela',
  imports: [CabecalhoOrdenavel, IonSelect, IonSelectOption, NgTemplateOutlet],
  // A wide table is moved sideways, also by keyboard.
  host: {
    role: 'region',
    tabindex: '0',
    '[attr.aria-label]': 'nome()',
    '[class.com-nomes]': 'comNomes()',
    '[class.em-cartoes]': '!comNomes() && largura() > maximo',
  },
  template: `
    @if (ordenaveis().length) {
      <ion-select
        label="Ordenar por"
        labelPlacement="stacked"
        fill="outline"
        interface="action-sheet"
        cancelText="Fechar"
        [value]="ordenacao() && ordenacao()!.campo + ' ' + ordenacao()!.ordem"
        (ionChange)="ordenar($event.detail.value)"
      >
        @for (opcao of ordenaveis(); track opcao.valor) {
          <ion-select-option [value]="opcao.valor">{{ opcao.nome }}</ion-select-option>
        }
      </ion-select>
    }
    <table>
      <thead>
        @if (grupos(); as grupos) {
          <tr>
            <td></td>
            @for (grupo of grupos; track grupo) {
              <th scope="colgroup" class="grupo" [attr.colspan]="(tabela().colunas.length - 1) / grupos.length">
                {{ grupo }}
              </th>
            }
          </tr>
        }
        <tr>
          @for (coluna of tabela().colunas; track $index) {
            @if (coluna.ordem) {
              <th scope="col" [class.numerica]="coluna.numerica" [ordenarPor]="coluna.ordem" [(ordenacao)]="ordenacao">
                {{ coluna.titulo }}
              </th>
            } @else if (coluna.titulo) {
              <th scope="col" [class.numerica]="coluna.numerica">{{ coluna.titulo }}</th>
            } @else {
              <td></td>
            }
          }
          @if (opcoes()) {
            <th scope="col" class="opcoes">Opções</th>
          }
        </tr>
      </thead>
      <tbody>
        @for (linha of linhas(); track $index; let lugar = $index) {
          <tr [class.abre]="abrir()" (click)="abrir()?.(lugar)">
            @for (celula of linha; track $index) {
              <td
                [attr.data-titulo]="tabela().colunas[$index]!.titulo"
                [class.numerica]="tabela().colunas[$index]!.numerica"
                [class.principal]="$index === principal()"
                [class.negativa]="celula.negativa"
                [class.vazia]="!celula.texto"
              >
                <!-- A tap anywhere in the row opens it. The keyboard needs a button for it. -->
                @if (abrir() && $index === principal()) {
                  <button type="button">{{ celula.texto }}</button>
                } @else {
                  <span [class]="celula.marca && 'marca ' + celula.marca">{{ celula.texto }}</span>
                }
              </td>
            }
            @if (opcoes(); as opcoes) {
              <td class="opcoes">
                <ng-container *ngTemplateOutlet="opcoes; context: { $implicit: lugar }" />
              </td>
            }
          </tr>
        } @empty {
          @if (vazia()) {
            <tr>
              <td class="nenhuma" [attr.colspan]="tabela().colunas.length">{{ vazia() }}</td>
            </tr>
          }
        }
      </tbody>
      @if (somas(); as somas) {
        <tfoot>
          <tr>
            @for (celula of somas; track $index) {
              <td
                [attr.data-titulo]="tabela().colunas[$index]!.titulo"
                [class.numerica]="tabela().colunas[$index]!.numerica"
                [class.principal]="$index === principal()"
                [class.negativa]="celula.negativa"
                [class.vazia]="!celula.texto"
              >
                <span>{{ celula.texto }}</span>
              </td>
            }
            @if (opcoes()) {
              <td class="opcoes vazia"></td>
            }
          </tr>
        </tfoot>
      }
      @if (totais().length && linhas().length) {
        <tfoot class="totais">
          @for (total of totais(); track total.titulo) {
            <tr>
              <th scope="row" [attr.colspan]="antesDosTotais()">{{ total.titulo }}</th>
              <td class="numerica">{{ total.texto }}</td>
            </tr>
          }
        </tfoot>
      }
    </table>
  `,
  styleUrl: './tabela-na-tela.scss',
})
export class TabelaNaTela {
  readonly nome = input.required<string>();
  readonly tabela = input.required<Tabela>();
  readonly opcoes = input<TemplateRef<{ $implicit: number }>>();
  readonly abrir = input<(lugar: number) => unknown>();
  /** Stand above the columns, each over as many. The first column belongs to none. */
  readonly grupos = input<string[]>();
  /** Keeps the first column in sight while the rest is moved, also on a phone. */
  readonly comNomes = input(false, { transform: booleanAttribute });
  /** The place of the column that heads a card. */
  readonly principal = input(0);
  /** The place of the column to which a wide table is moved at first. */
  readonly desde = input<number>();
  /** Said where the rows would be. */
  readonly vazia = input('');
  /** What everything comes to, below the column of that title; on a phone it comes first. */
  readonly totais = input<{ titulo: string; texto: string }[]>([]);
  readonly totaisSob = input('');
  /** Of tables whose columns name an order. */
  readonly ordenacao = model<Ordenacao | undefined>();

  protected readonly maximo = COLUNAS_NO_CELULAR;
  /** In columns. What can be done with a row takes one, too. */
  protected readonly largura = computed(() => this.tabela().colunas.length + Number(Boolean(this.opcoes())));
  protected readonly linhas = computed(() => this.tabela().linhas.map((linha) => linha.map(descrever)));
  protected readonly somas = computed(() => this.tabela().total?.map(descrever));
  protected readonly antesDosTotais = computed(() =>
    this.tabela().colunas.findIndex(({ titulo }) => titulo === this.totaisSob()),
  );
  protected readonly ordenaveis = computed(() =>
    this.tabela().colunas.flatMap(({ ordem, titulo }) =>
      ordem
        ? [
            { valor: `${ordem} asc`, nome: `${titulo} (crescente)` },
            { valor: `${ordem} desc`, nome: `${titulo} (decrescente)` },
          ]
        : [],
    ),
  );

  constructor() {
    const tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      const desde = this.desde();
      const colunas = tela.querySelectorAll<HTMLElement>('thead tr:last-child > *');
      if (desde && this.linhas().length) tela.scrollLeft = colunas[desde]!.offsetLeft - colunas[0]!.offsetWidth;
    });
  }

  protected ordenar(escolha: string): void {
    const [campo, ordem] = escolha.split(' ') as [string, Ordenacao['ordem']];
    this.ordenacao.set({ campo, ordem });
  }
}

function descrever(celula: Celula | undefined) {
  const negativa = typeof celula?.valor === 'number' && celula.valor < 0;
  return { texto: textoDaCelula(celula), marca: celula?.marca, negativa };
}
