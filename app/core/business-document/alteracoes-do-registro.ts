/*
 * Lists the latest changes of a record, the newest as the line that unfolds the others. The path
 * in `registro` becomes a live source for a query below that record, whose answer returns as a
 * signal for the template. Nothing is shown while there is no answer or no change.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { limit, orderBy } from 'firebase/firestore';
import { switchMap } from 'rxjs';
import { avisarFalha } from '../data/avisar-falha';
import { dataHora } from '../time/data-hora';
import { textoDaAlteracao, type Alteracao } from './alteracao';
import { LocalService } from './local.service';

/**
 * Caps what is read for a record that changes often; older changes are not shown.
 */
const MAIS_RECENTES = 30;

/** Who has changed a record last, and what it was. It unfolds to what was changed before. */
@Component({
  selector: 'alteracoes-do-registro',
  host: { class: 'formulario' },
  template: `
    @if (alteracoes()?.length) {
      <details class="nota">
        @for (alteracao of alteracoes(); track $index) {
          @if ($first) {
            <summary>{{ escrever(alteracao) }}</summary>
          } @else {
            <p>{{ escrever(alteracao) }}</p>
          }
        }
      </details>
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
    summary {
      padding: 12px 0;
    }
    summary:only-child {
      list-style: none;
    }
  `,
})
export class AlteracoesDoRegistro {
  /** "produtos/abc" */
  readonly registro = input.required<string>();

  private readonly localService = inject(LocalService);
  /**
   * `switchMap` drops the query of the former record when `registro` changes, so its changes
   * cannot turn up under the new one. Both conversions need an injection context, which a field
   * initialiser has.
   */
  protected readonly alteracoes = toSignal(
    toObservable(this.registro).pipe(
      switchMap((registro) =>
        this.localService.consultar<Alteracao>(`${registro}/alteracoes`, orderBy('data', 'desc'), limit(MAIS_RECENTES)),
      ),
      avisarFalha(),
    ),
  );

  protected escrever(alteracao: Alteracao): string {
    return `${dataHora(alteracao.data)}: ${textoDaAlteracao(alteracao)}`;
  }
}
