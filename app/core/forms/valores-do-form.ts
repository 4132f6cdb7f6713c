import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl, FormGroup } from '@angular/forms';
import { map, startWith, type Observable } from 'rxjs';

type Controles = Record<string, AbstractControl>;
type Valores<C extends Controles> = ReturnType<FormGroup<C>['getRawValue']>;

/** What stands in all fields of a form, also in those that do not count now. Made together with the screen. */
export function valoresDe<C extends Controles>(form: FormGroup<C>): Signal<Valores<C>> {
  return toSignal(seguirValores(form), { requireSync: true });
}

/** The same as a stream, which begins with what stands there now. */
export function seguirValores<C extends Controles>(form: FormGroup<C>): Observable<Valores<C>> {
  return form.valueChanges.pipe(
    startWith(null),
    map(() => form.getRawValue()),
  );
}
