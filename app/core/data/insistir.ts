import { defer, firstValueFrom, retry, timer, type MonoTypeOperatorFunction } from 'rxjs';
import { relatar } from '../reporting/crash-reporters';

const ESPERA_MS = 5000;

/**
 * For what is followed all day long: after a failure it is asked for again, and until then the last state stays. Only the
 * first failure of a row is reported. What is opened briefly uses `avisarFalha`.
 */
export function insistir<T>(): MonoTypeOperatorFunction<T> {
  return retry({
    resetOnSuccess: true,
    delay: (erro, vez) => {
      if (vez === 1) relatar(erro);
      return timer(ESPERA_MS);
    },
  });
}

/** For what has to be done once, however long the connection is gone. */
export function ateConseguir<T>(fazer: () => Promise<T>): Promise<T> {
  return firstValueFrom(defer(fazer).pipe(insistir()));
}
