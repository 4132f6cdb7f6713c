import { iguais } from '../data/mesmo-conteudo';

/**
 * A person has edited a list that began as `lida`, and others have meanwhile stored `guardada`. What he left alone is
 * as they made it; what he changed, moved, added or took out stays so.
 */
export function unirListas<T>(lida: T[], editada: T[], guardada: T[], id: (item: T) => string): T[] {
  const achar = (lista: T[], procurado: T) => lista.find((item) => id(item) === id(procurado));
  const seguidos = editada.flatMap((item) =>
    iguais(item, achar(lida, item)) ? (achar(guardada, item) ?? []) : [item],
  );
  const novos = guardada.filter((item) => !achar(lida, item) && !achar(editada, item));
  return [...seguidos, ...novos];
}
