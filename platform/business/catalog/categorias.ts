import { isDeepStrictEqual } from 'node:util';
import { Recusa } from '../../../app/core/recusa';
import type { Categoria, MotivoDesativado, ReferenciaCategoria } from '../../../app/catalog/categoria';
import { categoriasDe, type Ingrediente } from '../../../app/catalog/ingrediente';
import type { Produto } from '../../../app/catalog/produto';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';
import { foraDeVenda } from './fora-de-venda';

/** Why a category is off. Older apps say it in a request of its own, which is remembered beside the category. */
export function motivoDe({ memory }: Pick<Business, 'memory'>, local: string, categoria: Desligavel): MotivoDesativado {
  return categoria.desativado ?? memory.get<MotivoDesativado>(chaveDoMotivo(local, categoria.id)) ?? 'permanente';
}

type Desligavel = Pick<Categoria, 'id' | 'desativado'>;

function chaveDoMotivo(local: string, categoria: string): string {
  return `categoria-desativada/${local}/${categoria}`;
}

/** Products carry a summary of their category, and go off and on with it. Ingredients name it. */
export function categorias(business: Business): void {
  const { api, documents, duties, equipe, memory, sweeps } = business;
  const cardapio = foraDeVenda(business);
  const ler = (local: string, id: string) => documents.get<Categoria>(`locais/${local}/categorias/${id}`);
  const produtosDe = (local: string, id: string) =>
    documents.find(`locais/${local}/produtos`, { where: { 'categoria.id': id }, limit: 1 });

  /** With `mudou` the category has just got that status, and its products get it too. */
  const seguirNosProdutos = sweeps.define<Produto, { categoria: string; mudou?: string }>({
    name: 'categoria-nos-produtos',
    collection: 'produtos',
    where: ({ categoria }) => ({ 'categoria.id': categoria }),
    perform(produto, local, { categoria: id, mudou }) {
      const categoria = ler(local, id);
      if (!categoria) return;
      const { descricao, aceitaIngredientes, status } = categoria;
      const resumo = { id, descricao, aceitaIngredientes: aceitaIngredientes || null };
      if (!isDeepStrictEqual(produto.categoria, resumo)) {
        documents.update(`locais/${local}/produtos/${produto.id}`, { categoria: resumo });
      }
      // Whoever has changed his mind meanwhile has begun anew.
      if (status !== mudou) return;
      if (status === 'Ativado') cardapio.devolver(local, produto.id, 'categoria');
      else cardapio.tirar(local, produto, 'categoria', motivoDe(business, local, { ...categoria, id }));
    },
  });

  /** Leaves the present name of the category alone, or nothing of a deleted one. */
  const arrumarIngredientes = sweeps.define<Partial<Ingrediente>, { categoria: string }>({
    name: 'categoria-nos-ingredientes',
    collection: 'ingredientes',
    perform(ingrediente, local, { categoria }) {
      const guardadas = categoriasDe(ingrediente);
      const descricao = ler(local, categoria)?.descricao;
      const atuais = guardadas.filter((nomeada) => nomeada.id !== categoria || nomeada.descricao === descricao);
      if (atuais.length < guardadas.length) {
        documents.update(`locais/${local}/ingredientes/${ingrediente.id}`, { categorias: atuais });
      }
    },
  });

  duties.refuse<Categoria>('categorias', ({ after, byClient, local, id }) => {
    if (!after && byClient && produtosDe(local, id).length) {
      throw new Recusa('Não é possível excluir uma categoria com produto(s).');
    }
  });

  // The next one who switches it off may be an older app, which gives no reason.
  duties.complete<Categoria>('categorias', (change) => {
    if (change.after.status === 'Ativado' && change.after.desativado) change.set({ desativado: null });
  });

  duties.follow<Categoria>('categorias', ({ before, after, local, id }) => {
    if (!before) return;
    const outroMotivo = Boolean(after?.desativado) && before.desativado !== after?.desativado;
    const mudou = before.status === after?.status && !outroMotivo ? undefined : after?.status;
    const renomeada = before.descricao !== after?.descricao;
    if (mudou) memory.remove(chaveDoMotivo(local, id));
    // Extras are found by the name that a product knows, so until all have learnt the new one, both hold.
    if (after && renomeada) nomearTambem(local, { id, descricao: after.descricao });
    if (after && (mudou || renomeada || before.aceitaIngredientes !== after.aceitaIngredientes)) {
      seguirNosProdutos(local, { categoria: id, mudou });
    }
    if (renomeada) arrumarIngredientes(local, { categoria: id });
  });

  // Every save sends a reason. It says something only after the category was switched off, and only once.
  api.post('/categorias/atualizar-produtos/:id', async (c) => {
    const corpo = await readBody(c, { local: 'id' });
    const { local, desativado }: typeof corpo & Pick<Categoria, 'desativado'> = corpo;
    equipe.exigir(c, local, 'Categorias');
    const id = c.req.param('id');
    const categoria = ler(local, id);
    if (!categoria) throw new Refusal(404, 'Categoria não encontrada.');
    const chave = chaveDoMotivo(local, id);
    if (desativado && categoria.status !== 'Ativado' && !categoria.desativado && !memory.get(chave)) {
      documents.together(() => {
        memory.set(chave, desativado);
        seguirNosProdutos(local, { categoria: id, mudou: categoria.status });
      });
    }
    return c.json({ msg: 'Produtos atualizados.' });
  });

  function nomearTambem(local: string, nova: ReferenciaCategoria): void {
    for (const ingrediente of documents.find<Partial<Ingrediente>>(`locais/${local}/ingredientes`)) {
      const categorias = categoriasDe(ingrediente);
      if (!categorias.some((nomeada) => nomeada.id === nova.id)) continue;
      const outras = categorias.filter((nomeada) => !isDeepStrictEqual(nomeada, nova));
      documents.update(`locais/${local}/ingredientes/${ingrediente.id}`, { categorias: [...outras, nova] });
    }
  }
}
