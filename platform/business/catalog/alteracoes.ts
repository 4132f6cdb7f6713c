import type { Autor } from '../accounts/equipe';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';
import { DECIDEM, decisoes, type Decisao } from './registro-em-palavras';

/** Notes who has changed what is paid, or what is had for it, and how it was. An order tells only what was paid. */
export function alteracoes(business: Business): void {
  const { documents, duties } = business;
  for (const [colecao, campos] of Object.entries(DECIDEM)) {
    duties.follow<Data>(colecao, (change) => {
      const { after, before, byClient, id, local } = change;
      // What the back end carries into hundreds of products has no author.
      if (!byClient) return;
      const [era, agora] = [before, after].map((registro) => (registro ? decisoes(registro, campos) : []));
      // An order takes from the stock what the id of an item says, which may be another one: "Com açúcar (Cerveja) R$ 0,00".
      const emPalavras = ({ ids, grupo, nome, diz }: Decisao) => {
        const item = ids.length && documents.get<{ nome: string }>(`locais/${local}/itens_opcao/${ids.at(-1)}`);
        return grupo + nome + (item && item.nome !== nome ? ` (${item.nome})` : '') + diz;
      };
      anotar(business, change, `${colecao}/${id}`, era!, agora!, emPalavras);
    });
  }
}

/**
 * Keeps what somebody has changed of a record, which is given as it was and as it is: all that counts of it, whether or not the words
 * for it tell the difference. It lies below the record, because customers read that, and the names of the staff are none of their
 * business.
 */
export function anotar<Fato>(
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
