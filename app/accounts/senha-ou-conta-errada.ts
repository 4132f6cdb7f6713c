import { FirebaseError } from 'firebase/app';

/** The last one stands for both others where the sign-in service does not tell whether an account exists. */
const CODIGOS = ['auth/user-not-found', 'auth/wrong-password', 'auth/invalid-credential'];

/** Whether a sign-in failed because of what was typed in. */
export function senhaOuContaErrada(erro: unknown): boolean {
  return erro instanceof FirebaseError && CODIGOS.includes(erro.code);
}
