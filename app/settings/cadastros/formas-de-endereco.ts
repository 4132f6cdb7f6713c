import type { ConfigLocal } from '../../core/business-document/config-local';

type CadastroEndereco = NonNullable<ConfigLocal['cadastroEndereco']>;
/** A way in which customers enter an address. */
export type FormaDeEndereco = keyof CadastroEndereco;

/**
 * The ways that the business offers, as the person who sets them sees it. Where delivery is charged by distance the address
 * has to be found on the map, so typing all of it is no choice there.
 */
export function lerFormas(guardadas: CadastroEndereco | null | undefined, porKm: boolean): FormaDeEndereco[] {
  const { googleMaps, cep, digitarTodoEndereco } = guardadas ?? {
    googleMaps: true,
    cep: true,
    digitarTodoEndereco: true,
  };
  const digita = digitarTodoEndereco || !(googleMaps || cep);
  return [
    ...(googleMaps ? ['googleMaps' as const] : []),
    ...(cep ? ['cep' as const] : []),
    ...(digita && !porKm ? ['digitarTodoEndereco' as const] : []),
  ];
}

/** There is always one way left. */
export function comAlgumaForma(formas: FormaDeEndereco[], porKm: boolean): FormaDeEndereco[] {
  if (formas.length) return formas;
  return [porKm ? 'googleMaps' : 'digitarTodoEndereco'];
}

export function gravarFormas(formas: FormaDeEndereco[], porKm: boolean): CadastroEndereco {
  return {
    googleMaps: formas.includes('googleMaps'),
    cep: formas.includes('cep'),
    digitarTodoEndereco: porKm || formas.includes('digitarTodoEndereco'),
  };
}
