/** Documents hold plain values and timestamps, whose text tells all about them. A member without a value may be missing. */
export function iguais(a: unknown, b: unknown): boolean {
  return JSON.stringify(a ?? null, semVazios) === JSON.stringify(b ?? null, semVazios);
}

function semVazios(nome: string, valor: unknown): unknown {
  // In a list, and by itself, nothing is something.
  return valor === null && nome && Number.isNaN(Number(nome)) ? undefined : valor;
}
