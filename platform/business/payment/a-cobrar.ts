import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { faltaPagar } from '../../../app/orders/record/partes-pagas';
import type { Pedido } from '../../../app/orders/record/pedido';

/**
 * What an order is to bring in the app: all but what the staff had received before it grew. What had been paid in the app
 * until then is given back when the new payment comes.
 */
export function aCobrar({ valor_total, partesPagas }: Pick<Pedido, 'valor_total' | 'partesPagas'>): number {
  const pelaEquipe = (partesPagas ?? []).filter(({ fp }) => !pagaPeloApp(fp));
  return faltaPagar({ valor_total, partesPagas: pelaEquipe });
}
