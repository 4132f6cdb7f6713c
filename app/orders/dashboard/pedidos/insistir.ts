import { inject } from '@angular/core';
import { retry, timer, type MonoTypeOperatorFunction } from 'rxjs';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';

const ESPERA_MS = 5000;

/** For what is followed all day long: after a failure it asks again, and until then the last state stays. */
export function insistir<T>(): MonoTypeOperatorFunction<T> {
  const errorHandlerService = inject(ErrorHandlerService);
  return retry({
    delay: (erro) => {
      errorHandlerService.registrarErro(erro);
      return timer(ESPERA_MS);
    },
  });
}
