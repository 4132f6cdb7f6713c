import { isDeepStrictEqual } from 'node:util';
import type { Local } from '../../../app/core/business-document/local';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';

const CARDAPIO = ['categorias', 'produtos', 'opcoes_produto', 'itens_opcao', 'ingredientes'];
/** What there is today, and where it is printed, is up to each shop. */
const DE_CADA_LOJA = ['on', 'desativado', 'status', 'impressorasAtivadas'];

/** What the head office changes in its menu changes in the branches, too, if it wants one menu for all. */
export function cardapioDasFiliais({ documents, duties }: Business): void {
  for (const colecao of CARDAPIO) {
    duties.follow<Data>(colecao, ({ after, local, id }) => {
      const { matriz, config } = documents.get<Local>(`locais/${local}`) ?? {};
      if (!matriz || !config?.mesmoCardapioFiliais) return;
      for (const filial of documents.find('locais')) {
        if (filial.id === local) continue;
        if (after) copiar(`locais/${filial.id}/${colecao}/${id}`, after);
        else excluir(`locais/${filial.id}`, colecao, id);
      }
    });
  }

  function copiar(caminho: string, daMatriz: Data): void {
    const atual = documents.get(caminho);
    const proprios = DE_CADA_LOJA.filter((campo) => atual && campo in atual).map((campo) => [campo, atual![campo]]);
    const novo: Data = { ...daMatriz, ...Object.fromEntries(proprios) };
    if (!isDeepStrictEqual(novo, atual)) documents.set(caminho, novo);
  }

  /** A category in which the branch still sells something of its own stays there. */
  function excluir(filial: string, colecao: string, id: string): void {
    const where = { 'categoria.id': id };
    const emUso = colecao === 'categorias' && documents.find(`${filial}/produtos`, { where, limit: 1 }).length;
    if (!emUso && documents.get(`${filial}/${colecao}/${id}`)) documents.remove(`${filial}/${colecao}/${id}`);
  }
}
