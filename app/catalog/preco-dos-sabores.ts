import type { ConfigLocal } from '../core/business-document/config-local';
import { centavos } from '../core/dinheiro';
import { repartir } from '../core/repartir';
import type { Produto } from './produto';

/** How the price of several flavours is worked out: all added up, the dearest one, or in proportion. */
export type RegraDosSabores = 'somar' | 'maisCaro' | 'fracionar';

/** The product's own rule goes before the one of the business. */
export function regraDosSabores(
  { somarPrecoSabores }: Pick<Produto, 'somarPrecoSabores'>,
  config: Pick<ConfigLocal, 'valorDoSabor'> | undefined,
): RegraDosSabores {
  if (somarPrecoSabores) return 'somar';
  return config?.valorDoSabor === 'maisCaro' ? 'maisCaro' : 'fracionar';
}

/** What the chosen flavours add to the price of one unit. A flavour still to be chosen counts 0. */
export function precoDosSabores(
  sabores: { item?: { preco: string | number } | null }[] | null | undefined,
  regra: RegraDosSabores,
): number {
  if (!sabores?.length) return 0;
  const precos = sabores.map(({ item }) => centavos(item?.preco));
  const soma = precos.reduce((total, preco) => total + preco, 0);
  if (regra === 'somar') return soma / 100;
  if (regra === 'maisCaro') return Math.max(...precos) / 100;
  return Math.round(soma / precos.length) / 100;
}

/** What each of them brings of that price, in cents: in equal parts where only the dearest one counts. */
export function partesDosSabores(...[sabores, regra]: Parameters<typeof precoDosSabores>): number[] {
  const precos = (sabores ?? []).map(({ item }) => (regra === 'maisCaro' ? 1 : centavos(item?.preco)));
  return repartir(centavos(precoDosSabores(sabores, regra)), precos);
}
