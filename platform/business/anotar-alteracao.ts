import type { Autor } from './accounts/equipe';
import type { Business } from './business';

/**
 * Keeps what somebody has changed of a record, which is given as it was and as it is: all that counts of it, whether or not the words
 * for it tell the difference. It lies below the record, because customers read that, and the names of the staff are none of their
 * business.
 */
export function anotarAlteracao<Fato>(
  { clock, documents, equipe }: Pick<Business, 'clock' | 'documents' | 'equipe'>,
  { local, uid }: Autor,
  registro: string,
  era: Fato[],
  agora: Fato[],
  emPalavras: (fato: Fato) => string = String,
): void {
  const nome = equipe.nome(local, uid);
  const [saiu, entrou] = [sem(era, agora), sem(agora, era)];
  // What the back end does by itself has no author.
  if (!nome || !(saiu.length || entrou.length)) return;
  const nota = { nome, data: clock.now(), era: saiu.map(emPalavras), agora: entrou.map(emPalavras) };
  documents.set(`locais/${local}/${registro}/alteracoes/${documents.newId()}`, nota);
}

/** What the others lack, as often as they lack it. */
function sem<Fato>(fatos: Fato[], outros: Fato[]): Fato[] {
  const iguais = Map.groupBy(outros, (outro) => JSON.stringify(outro));
  return fatos.filter((fato) => iguais.get(JSON.stringify(fato))?.pop() === undefined);
}
