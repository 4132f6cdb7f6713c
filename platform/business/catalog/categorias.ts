import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

interface Categoria {
  descricao: string;
  status: string;
  aceitaIngredientes?: boolean;
}

/** Where the back end remembers why a category is off: the category itself does not say. */
export function chaveDoMotivo(local: string, categoria: string): string {
  return `categoria-desativada/${local}/${categoria}`;
}

/** Products carry a summary of their category, and go off and on with it. */
export function categorias({ api, documents, duties, equipe, memory }: Business): void {
  const chaveDaMudanca = (local: string, categoria: string) => `categoria-mudou-de-status/${local}/${categoria}`;

  // Every save of a category asks for the products to follow. Only a new status may switch them.
  duties.follow<Categoria>('categorias', ({ before, after, byClient, local, id }) => {
    if (byClient && before && after && before.status !== after.status) memory.set(chaveDaMudanca(local, id), true);
  });

  api.post('/categorias/atualizar-produtos/:id', async (c) => {
    const { local, desativado }: Pedido = await readBody(c, { local: 'id' });
    equipe.exigir(c, local, 'Categorias');
    const id = c.req.param('id');
    const categoria = documents.get<Categoria>(`locais/${local}/categorias/${id}`);
    if (!categoria) throw new Refusal(404, 'Categoria não encontrada.');
    documents.together(() => atualizarProdutos(local, { ...categoria, id }, desativado ?? 'temporario'));
    return c.json({ msg: 'Produtos atualizados.' });
  });

  function atualizarProdutos(local: string, { id, ...categoria }: Categoria & { id: string }, motivo: string): void {
    const { descricao, status, aceitaIngredientes } = categoria;
    const ativada = status === 'Ativado';
    const mudouDeStatus = memory.get<boolean>(chaveDaMudanca(local, id));
    memory.remove(chaveDaMudanca(local, id));
    if (mudouDeStatus && ativada) memory.remove(chaveDoMotivo(local, id));
    if (mudouDeStatus && !ativada) memory.set(chaveDoMotivo(local, id), motivo);
    for (const produto of documents.find(`locais/${local}/produtos`, { where: { 'categoria.id': id } })) {
      documents.update(`locais/${local}/produtos/${produto.id}`, {
        categoria: { id, descricao, aceitaIngredientes: aceitaIngredientes || null },
        ...(!mudouDeStatus ? {} : ativada ? { on: true } : { on: false, desativado: motivo }),
      });
    }
  }
}

interface Pedido {
  local: string;
  desativado?: 'temporario' | 'permanente' | null;
}
