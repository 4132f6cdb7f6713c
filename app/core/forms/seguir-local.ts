import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl, FormGroup } from '@angular/forms';
import { filter, tap } from 'rxjs';
import type { Local } from '../business-document/local';
import { LocalService } from '../business-document/local.service';
import { avisarFalha } from '../data/avisar-falha';
import { atualizarNaoEditados } from './edicao';

/** The business, live, and with it every field that the person has not edited. `exibir` says what the fields show of it. */
export function seguirLocal<C extends Record<string, AbstractControl>>(
  form: FormGroup<C>,
  exibir: (local: Local) => FormGroup<C>['value'],
): Signal<Local | undefined> {
  return toSignal(
    inject(LocalService).local$.pipe(
      filter((local) => local !== null),
      tap((local) => atualizarNaoEditados(form, exibir(local))),
      avisarFalha(),
    ),
  );
}
