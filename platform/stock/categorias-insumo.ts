import type { Business } from '../business/business';
import { readBody, Refusal, type Api } from '../business/frame/api';
import { exigirCategorias, exigirInsumos } from './acesso';
import { exigirNome } from './dados-do-insumo';

/** The groups of stock items. */
export function categoriasInsumo(api: Api, { documents, equipe, insumos }: Business): void {
  api.get('/categorias-insumo', (c) => c.json(insumos.categorias(exigirCategorias(equipe, c))));

  /** With an id it renames. */
  api.post('/categorias-insumo', async (c) => {
    const { localId, id, nome } = await readBody(c, { localId: 'id', id: 'text?', nome: 'text' });
    exigirInsumos(equipe, c, localId);
    exigirNome(nome);
    if (id) exigirCategoria(localId, id);
    // Whoever did not get the answer sends the same once more.
    const igual = insumos.categorias(localId).find((categoria) => categoria.nome === nome);
    insumos.salvarCategoria(localId, id || igual?.id || documents.newId(), nome);
    return c.json({ msg: 'Categoria salva.' });
  });

  api.delete('/categorias-insumo/:id', (c) => {
    const local = exigirInsumos(equipe, c);
    const { id, quantidadeInsumos } = exigirCategoria(local, c.req.param('id'));
    if (quantidadeInsumos) throw new Refusal(409, 'Há insumos nesta categoria. Mude a categoria deles primeiro.');
    insumos.excluirCategoria(local, id);
    return c.json({ msg: 'Categoria excluída.' });
  });

  function exigirCategoria(local: string, id: string) {
    const categoria = insumos.categorias(local).find((guardada) => guardada.id === id);
    if (!categoria) throw new Refusal(404, 'Esta categoria foi removida.');
    return categoria;
  }
}
