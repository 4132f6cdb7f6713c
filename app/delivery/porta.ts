import type { Endereco } from '../core/business-document/endereco';
import { nomeDeLugar } from './nome-de-lugar';

/** The door of an address as it is compared, however people write it: "flores 31 45" of "R. das Flores, 45 - apto 31". */
export function porta({ logradouro, numero, complemento }: Partial<Endereco>): string {
  const rua =
    nomeDeLugar(logradouro)
      .match(/[\p{L}\d]+/gu)
      ?.at(-1) ?? '';
  // "Bloco 2, apto 31" is said the other way round, too.
  const numeros = `${numero ?? ''} ${complemento ?? ''}`.match(/\d+/g) ?? [];
  return [rua, ...numeros.sort()].join(' ');
}
