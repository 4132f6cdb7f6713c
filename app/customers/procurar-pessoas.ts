interface Pessoa {
  nome?: string | null;
  email?: string | null;
  celular?: string | null;
}

/**
 * The people whose name or e-mail contains what was typed, in whatever case, or whose phone contains it as it is
 * written. A register of thousands answers at every key.
 */
export function procurarPessoas<T extends Pessoa>(pessoas: T[], digitado: string): T[] {
  const procurado = digitado.toLowerCase();
  return pessoas.filter(
    ({ nome, email, celular }) =>
      nome?.toLowerCase().includes(procurado) ||
      email?.toLowerCase().includes(procurado) ||
      celular?.includes(digitado),
  );
}
