type Escolha = { id?: string | null } | null | undefined;

/** Whether a record that can be chosen is the one that was: that is stored as a copy, and may have been renamed since. */
export function mesmoId(uma: Escolha, outra: Escolha): boolean {
  return Boolean(uma) && uma?.id === outra?.id;
}
