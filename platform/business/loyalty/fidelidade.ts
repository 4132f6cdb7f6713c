import type { Business } from '../business';
import { ganhos } from './ganhos';
import { gastos } from './gastos';

/** The back end's part in the loyalty programme. */
export function fidelidade(business: Business): void {
  gastos(business);
  ganhos(business);
}
