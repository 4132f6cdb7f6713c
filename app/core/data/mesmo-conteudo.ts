/**
 * Documents hold plain values and timestamps, whose text tells all about them. A member without a value may be missing,
 * and they may stand in any order.
 */
export function iguais(a: unknown, b: unknown): boolean {
  return JSON.stringify(a ?? null, emOrdem) === JSON.stringify(b ?? null, emOrdem);
}

function emOrdem(_nome: string, valor: unknown): unknown {
  if (typeof valor !== 'object' || valor === null || Array.isArray(valor)) return valor;
  const membros = Object.entries(valor).filter(([, membro]) => membro !== null);
  return Object.fromEntries(membros.sort(([a], [b]) => (a < b ? -1 : 1)));
}
