import { FirebaseError } from 'firebase/app';
import { SaldoInsuficiente } from '../loyalty/extrato';

/** What speaks against the order as it is: its prices are old, or its points are gone. */
export function motivoDaRecusa(erro: unknown): string | undefined {
  const recusado = erro instanceof FirebaseError && erro.code === 'invalid-argument';
  return recusado || erro instanceof SaldoInsuficiente ? erro.message : undefined;
}
