import { orderBy, where, type QueryConstraint } from 'firebase/firestore';

/** Finds the expenses or revenues that are due from one moment to the other, the latest first. */
export function vencendoEntre(inicio: Date, termino: Date): QueryConstraint[] {
  return [
    where('dataVencimento', '>=', inicio),
    where('dataVencimento', '<=', termino),
    orderBy('dataVencimento', 'desc'),
  ];
}
