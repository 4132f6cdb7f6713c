import { linkedSignal, type WritableSignal } from '@angular/core';
import { unirListas } from './unir-listas';

/**
 * Records that a person puts in order, for `<linhas-em-ordem>`. What others add, change or delete meanwhile shows up, and
 * what he has moved stays where he put it.
 */
export function emOrdem<T extends { id: string }>(registros: () => T[] | undefined): WritableSignal<T[] | undefined> {
  return linkedSignal<T[] | undefined, T[] | undefined>({
    source: registros,
    computation: (atuais, anterior) => {
      const [lidos, ordenados] = [anterior?.source, anterior?.value];
      if (!atuais || !lidos || !ordenados || ordenados === lidos) return atuais;
      return unirListas(lidos, ordenados, atuais, ({ id }) => id);
    },
  });
}
