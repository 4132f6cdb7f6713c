import { isDeepStrictEqual } from 'node:util';
import type { Categoria } from '../../../app/catalog/categoria';
import type { Local } from '../../../app/core/business-document/local';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';

const CARDAPIO = ['categorias', 'produtos', 'opcoes_produto', 'itens_opcao', 'ingredientes'];
/** What there is today, and where it is printed, is up to each shop. */
const DE_CADA_LOJA = ['on', 'desativado', 'status', 'impressorasAtivadas'];
const semStatus = DE_CADA_LOJA.filter((campo) => campo !== 'status');

/** What the head office changes in its menu changes in the branches, too, if it wants one menu for all. */
export function cardapioDasFiliais({ documents, duties, memory }: Business): void {
  const chave = (local: string, categoria: string) => `categoria-da-filial/${local}/${categoria}`;

  // What a branch has switched off itself stays off there, whatever the head office sells.
  duties.follow<Categoria>('categorias', ({ before, after, byClient, local, id }) => {
    if (!byClient || before?.status === after?.status) return;
    if (before && after?.status === 'Desativado') memory.set(chave(local, id), true);
    else memory.remove(chave(local, id));
  });

  for (const colecao of CARDAPIO) {
    duties.follow<Data>(colecao, ({ before, after, local, id }) => {
      const { matriz, config } = documents.get<Local>(`locais/${local}`) ?? {};
      if (!matriz || !config?.mesmoCardapioFiliais) return;
      for (const filial of documents.find('locais')) {
        if (filial.id === local) continue;
        const ativou = colecao === 'categorias' && before?.status !== 'Ativado' && after?.status === 'Ativado';
        const proprios = ativou && !memory.get(chave(filial.id, id)) ? semStatus : DE_CADA_LOJA;
        const caminho = `locais/${filial.id}/${colecao}/${id}`;
        // What a branch has of its own is not replaced by something new that bears its id.
        if (!before && documents.get(caminho)) continue;
        if (after) copiar(caminho, after, proprios);
        else excluir(`locais/${filial.id}`, colecao, id);
      }
    });
  }

  function copiar(caminho: string, daMatriz: Data, daLoja: string[]): void {
    const atual = documents.get(caminho);
    const proprios = daLoja.filter((campo) => atual && campo in atual).map((campo) => [campo, atual![campo]]);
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
