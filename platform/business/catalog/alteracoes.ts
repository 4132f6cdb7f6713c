import { anotarAlteracao } from '../anotar-alteracao';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';
import { DECIDEM, decisoes, type Decisao } from './decisoes';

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
      anotarAlteracao(business, change, `${colecao}/${id}`, era!, agora!, emPalavras);
    });
  }
}
