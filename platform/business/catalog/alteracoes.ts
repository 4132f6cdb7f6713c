import type { Autor } from '../accounts/equipe';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';
import { DECIDEM, emPalavras } from './registro-em-palavras';

/** Notes who has changed what is paid, or what is had for it, and how it was. An order tells only what was paid. */
export function alteracoes(business: Business): void {
  const { documents, duties } = business;
  for (const [colecao, campos] of Object.entries(DECIDEM)) {
    duties.follow<Data>(colecao, (change) => {
      const { after, before, byClient, id, local } = change;
      // What the back end carries into hundreds of products has no author.
      if (!byClient) return;
      const noEstoque = (item: string) => documents.get<{ nome?: string }>(`locais/${local}/itens_opcao/${item}`)?.nome;
      const [era, agora] = [before, after].map((registro) => (registro ? emPalavras(registro, campos, noEstoque) : []));
      anotar(business, change, `${colecao}/${id}`, era!, agora!);
    });
  }
}

/**
 * Keeps what somebody has changed of a record, which is given in words as it was and as it is. It lies below the record, because
 * customers read that, and the names of the staff are none of their business.
 */
export function anotar(
  { clock, documents, equipe }: Pick<Business, 'clock' | 'documents' | 'equipe'>,
  { local, uid }: Autor,
  registro: string,
  era: string[],
  agora: string[],
): void {
  const nome = equipe.nome(local, uid);
  const [saiu, entrou] = [sem(era, agora), sem(agora, era)];
  // What the back end does by itself has no author.
  if (!nome || !(saiu.length || entrou.length)) return;
  const nota = { nome, data: clock.now(), era: saiu, agora: entrou };
  documents.set(`locais/${local}/${registro}/alteracoes/${documents.newId()}`, nota);
}

function sem(textos: string[], outros: string[]): string[] {
  const fora = new Set(outros);
  return textos.filter((texto) => !fora.has(texto));
}
