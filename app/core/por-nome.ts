interface ComNome {
  nome?: string | null;
}

/** Puts records in the order of their names, as people here look for them: "Água" stands before "Batata". */
export function porNome(a: ComNome, b: ComNome): number {
  return (a.nome ?? '').localeCompare(b.nome ?? '', 'pt-BR');
}
