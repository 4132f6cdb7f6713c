import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, type TemplateRef } from '@angular/core';
import type { Tabela } from './tabela';
import { textoDaCelula } from './texto-da-celula';

/**
 * The table that goes into a file, on the screen: `<tabela-na-tela nome="Vendas" [tabela]="tabela(vendas(), COLUNAS)" />`.
 * What can be done with a row stands in the template `opcoes`, which gets the row's place.
 */
@Component({
  selector: 'tabela-na-tela',
  imports: [NgTemplateOutlet],
  // A wide table is moved sideways, also by keyboard.
  host: {
    role: 'region',
    tabindex: '0',
    '[attr.aria-label]': 'nome()',
    '[class.com-nomes]': 'comNomes()',
    '[class.com-opcoes]': 'opcoes()',
  },
  template: `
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
            @if (coluna.titulo) {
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
          <tr [class.total]="$index === tabela().linhas.length">
            @for (texto of linha; track $index) {
              <td
                [class.numerica]="tabela().colunas[$index]!.numerica"
                [attr.data-titulo]="tabela().colunas[$index]!.titulo"
              >
                {{ texto }}
              </td>
            }
            @if (opcoes(); as opcoes) {
              <td class="opcoes">
                <ng-container *ngTemplateOutlet="opcoes; context: { $implicit: lugar }" />
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    :host {
      display: block;
      overflow-x: auto;
      overflow-wrap: normal;
    }

    table {
      width: 100%;
      border-collapse: collapse;
      font-size: 0.875rem;
    }

    th,
    td {
      padding: 8px 12px;
      border-bottom: 1px solid var(--linha);
      text-align: start;
    }

    @media (max-width: 480px) {
      table {
        font-size: 0.8125rem;
      }

      th,
      td {
        padding-inline: 4px;
      }

      .numerica {
        padding-inline-start: 8px;
      }

      /* A column is no wider than what stands in it. */
      th.numerica {
        white-space: normal;
      }
    }

    th,
    .total {
      font-weight: 650;
    }

    .numerica {
      text-align: end;
      white-space: nowrap;
      font-variant-numeric: tabular-nums;
    }

    .grupo {
      text-align: center;
      border-inline-start: 1px solid var(--linha);
    }

    :host(.com-nomes) :is(th, td):first-child {
      position: sticky;
      left: 0;
      min-width: min(220px, 26vw);
      background: var(--superficie);
    }

    /* Stays in sight while the rest is moved. */
    .opcoes {
      position: sticky;
      right: 0;
      padding: 0 0 0 8px;
      white-space: nowrap;
      background: var(--superficie);
    }

    /* On a phone each row that one can do something with is a card: beside its buttons there is room for little else. */
    @media (max-width: 752px) {
      :host(.com-opcoes:not(.com-nomes)) {
        table,
        tbody {
          display: block;
        }

        thead {
          display: none;
        }

        tr {
          display: grid;
          grid-template-columns: 1fr 1fr;
          padding-block: 8px;
          border-bottom: 1px solid var(--linha);
        }

        td {
          position: static;
          padding: 4px 0;
          border: 0;
          text-align: start;
        }

        td[data-titulo]::before {
          content: attr(data-titulo);
          display: block;
          font-size: 0.75rem;
          color: var(--texto-suave);
        }

        .opcoes {
          grid-column: 2;
          align-self: end;
          text-align: end;
        }
      }
    }
  `,
})
export class TabelaNaTela {
  readonly nome = input.required<string>();
  readonly tabela = input.required<Tabela>();
  readonly opcoes = input<TemplateRef<{ $implicit: number }>>();
  /** Stand above the columns, each over as many. The first column belongs to none. */
  readonly grupos = input<string[]>();
  /** Keeps the first column in sight while the rest is moved. */
  readonly comNomes = input(false, { transform: booleanAttribute });

  /** The last one is the total, if there is any. */
  protected readonly linhas = computed(() => {
    const { linhas, total } = this.tabela();
    return [...linhas, ...(total ? [total] : [])].map((linha) => linha.map(textoDaCelula));
  });
}
