/*
 * Draws the rows of a report from column descriptions: each column turns a row into text, and may
 * give its cell a class and align it as a figure. Rows that exist are followed by the totals;
 * without rows, one cell across the whole table shows a message instead. Up to 752px wide, the
 * same table is laid out as cards of three columns, where the header row is hidden and each cell
 * shows its own small title.
 */
import { Component, computed, input } from '@angular/core';

export interface ColunaDoRelatorio<T> {
  /**
   * Must be unique within a table: Angular tracks the columns by it, and the totals find their
   * column by it.
   */
  titulo: string;
  /**
   * Called from the template whenever the table is checked for changes, so it should be cheap and
   * change nothing.
   */
  texto: (linha: T) => string | number;
  /** Stands at the right, with what the others have below it. */
  numerica?: boolean;
  /**
   * Goes on the cell. The classes curva-A, curva-B and curva-C put a coloured badge behind its
   * text.
   */
  classe?: (linha: T) => string;
}

/** The stock items of a report. On a phone each has a card, with its figures beside and below each other. */
@Component({
  selector: 'tabela-do-relatorio',
  // A wide table is moved sideways, also by keyboard.
  host: { role: 'region', tabindex: '0', '[attr.aria-label]': 'nome()' },
  template: `
    <table>
      <thead>
        <tr>
          @for (coluna of colunas(); track coluna.titulo) {
            <th scope="col" [class.numerica]="coluna.numerica">{{ coluna.titulo }}</th>
          }
        </tr>
      </thead>
      <tbody>
        @for (linha of linhas(); track linha) {
          <tr>
            @for (coluna of colunas(); track coluna.titulo) {
              <td [class]="coluna.classe?.(linha)" [class.numerica]="coluna.numerica">
                <span class="titulo">{{ coluna.titulo }}</span>
                <span class="texto">{{ coluna.texto(linha) }}</span>
              </td>
            }
          </tr>
        } @empty {
          <tr>
            <td class="vazia" [attr.colspan]="colunas().length">{{ vazia() }}</td>
          </tr>
        }
      </tbody>
      @if (linhas().length) {
        <tfoot>
          @for (total of totais(); track total.titulo) {
            <tr>
              <th scope="row" [attr.colspan]="antesDoTotal()">{{ total.titulo }}</th>
              <td class="numerica">{{ total.texto }}</td>
            </tr>
          }
        </tfoot>
      }
    </table>
  `,
  styles: `
    :host {
      display: block;
      width: fit-content;
      max-width: min(1200px, 100% - 32px);
      margin: 8px auto 16px;
      padding: 8px;
      border-radius: var(--raio-cartao);
      overflow-x: auto;
      overflow-wrap: normal;
      background: var(--superficie);
      box-shadow: var(--sombra);
    }

    table {
      border-collapse: collapse;
      font-size: 0.875rem;
    }

    th,
    td {
      padding: 8px 12px;
      text-align: start;
    }

    th {
      font-weight: 650;
    }

    tbody tr,
    tfoot tr {
      border-top: 1px solid var(--linha);
    }

    .numerica {
      text-align: end;
      font-variant-numeric: tabular-nums;
    }

    td.numerica {
      white-space: nowrap;
    }

    tfoot :is(th, td) {
      text-align: end;
      font-weight: 700;
    }

    .vazia {
      padding: 48px 16px;
      font-size: 1.125rem;
      text-align: center;
    }

    .titulo {
      display: none;
    }

    @media (max-width: 752px) {
      :host {
        width: auto;
        padding: 0;
      }

      table,
      tbody,
      tfoot {
        display: block;
      }

      thead {
        display: none;
      }

      tbody tr {
        display: grid;
        grid-template-columns: repeat(3, 1fr);
        gap: 8px 12px;
        padding: 12px 16px;

        &:first-child {
          border: 0;
        }
      }

      /* The figures of a row stand at one height, however long their names are. */
      tbody td {
        display: flex;
        flex-direction: column;
        align-items: start;
        justify-content: space-between;
        padding: 0;
        text-align: start;
      }

      tbody td:nth-child(2) {
        grid-area: 1 / 1 / auto / -1;
        font-size: 1rem;
        font-weight: 650;

        .titulo {
          display: none;
        }
      }

      .titulo {
        display: block;
        font-size: 0.75rem;
        white-space: normal;
        color: var(--texto-suave);
      }

      .vazia {
        grid-column: 1 / -1;
        padding: 48px 0;
        text-align: center;
      }

      tfoot tr {
        display: flex;
        justify-content: space-between;
        padding: 4px;
      }
    }

    /* Dark letters can be read on each of them. */
    [class*='curva-'] .texto {
      display: inline-block;
      min-width: 28px;
      padding: 2px 8px;
      border-radius: 8px;
      font-weight: 700;
      text-align: center;
      color: #1d1a18;
    }

    .curva-A .texto {
      background: #67c766;
    }

    .curva-B .texto {
      background: #fc0;
    }

    .curva-C .texto {
      background: #cf6f6f;
    }
  `,
})
export class TabelaDoRelatorio<T> {
  /**
   * Not shown, but read out as the name of the scrollable region.
   */
  readonly nome = input.required<string>();
  /**
   * The order matters on a phone: the second column becomes the heading of the card, across its
   * full width and without its title, so what names the row belongs there.
   */
  readonly colunas = input.required<ColunaDoRelatorio<T>[]>();
  /**
   * Tracked by object identity, so a new array with the same row objects keeps their table rows,
   * while copies of them are drawn anew.
   */
  readonly linhas = input.required<T[]>();
  /** Said where the rows would be. */
  readonly vazia = input('');
  /**
   * Each takes a footer row of its own, with its title to the left of its text.
   */
  readonly totais = input<{ titulo: string; texto: string }[]>([]);
  /** The title of the column below which they stand. */
  readonly totaisSob = input('');

  /**
   * The index of a column is also the number of columns before it, which the title of the total
   * has to span. With Código, Nome, Quantidade and Total, and totals under Total, it is 3, and the
   * amount lands in the fourth column. Where there are totals, totaisSob has to name a column
   * other than the first: an unknown title gives -1 and the first gives 0, and neither is a width
   * to span.
   */
  protected readonly antesDoTotal = computed(() =>
    this.colunas().findIndex(({ titulo }) => titulo === this.totaisSob()),
  );
}
