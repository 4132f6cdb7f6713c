/** Documents hold plain values and timestamps, whose text tells all about them. */
export function iguais(a: unknown, b: unknown): boolean {
  return JSON.stringify(a ?? null) === JSON.stringify(b ?? null);
}
