import { centavos } from '../../core/dinheiro';

/** In cents: how much of a payment comes in each way. */
export function porForma<Forma>(partes: readonly { fp: Forma; valor: number }[]): Map<Forma, number> {
  const formas = new Map<Forma, number>();
  for (const { fp, valor } of partes) formas.set(fp, (formas.get(fp) ?? 0) + centavos(valor));
  return formas;
}
