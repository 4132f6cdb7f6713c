import { inject } from '@angular/core';
import { Leitura } from '../core/data/leitura';
import { LoadingService } from '../core/messages/loading.service';
import { limitesDe, type NomeDoPeriodo, type Periodo } from '../core/time/periodos';

/** What the reports of the stock offer by name. */
export const PERIODOS_DO_ESTOQUE: NomeDoPeriodo[] = ['mesAtual', 'mesPassado', 'anoAtual'];

/** A report for the period that was chosen last. The screen is covered until it is there. */
export function lerRelatorio<T>(buscar: (inicio: Date, termino: Date) => Promise<T>): Leitura<T, Periodo> {
  const loadingService = inject(LoadingService);
  return new Leitura((periodo: Periodo) => {
    const { inicio, termino } = limitesDe(periodo);
    return loadingService.durante(() => buscar(inicio, termino));
  }, 'Não foi possível carregar o relatório. Tente novamente.');
}
