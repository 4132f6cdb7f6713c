import { procurarPor } from '../core/lists/procurar-por';

interface Pessoa {
  nome?: string | null;
  email?: string | null;
  celular?: string | null;
}

/** The people with that name, e-mail or phone. */
export function procurarPessoas<T extends Pessoa>(pessoas: T[], digitado: string): T[] {
  return procurarPor<T>(({ nome, email, celular }) => [nome, email, celular])(pessoas, digitado);
}
