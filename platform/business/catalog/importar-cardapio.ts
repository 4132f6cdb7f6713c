/*
 * Answers a request to import a marketplace menu: it reads the menu behind a link, saves the
 * photos and writes categories, option groups and products under one local. Whatever has to be
 * awaited comes first, so the check for an existing menu and all the writes fit in one synchronous
 * `documents.together` callback. Groups are written before products, since a product embeds copies
 * of its groups and needs their new ids. The map from photo address to saved address links the two
 * halves.
 */
import { novaCategoria, type Categoria } from '../../../app/catalog/categoria';
import { novaOpcaoProduto, novoProduto, type OpcaoProduto, type Produto } from '../../../app/catalog/produto';
import { dinheiroDigitado } from '../../../app/core/dinheiro';
import {
  baixarFoto,
  lerCardapio,
  type CardapioDoIfood,
  type ComplementoDoIfood,
  type ItemDoIfood,
} from '../../outside/ifood';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

/** A business that has no menu yet brings along the one that it has at the marketplace. */
export function importarCardapio({ api, documents, equipe, files }: Business): void {
  api.post('/ifood/importar', async (c) => {
    const { link, localId } = await readBody(c, { link: 'text', localId: 'id' });
    equipe.exigir(c, localId, 'Produtos');
    const cardapio = await lerCardapio(link);
    if (!cardapio) throw new Refusal(404, 'Nenhum cardápio do iFood foi encontrado neste link.');
    const imagens = await guardarFotos(cardapio);
    // No `await` may come in here: without one, no other request of this process can run between
    // the check and the writes.
    documents.together(() => {
      // Whoever taps again would have everything twice.
      const temCardapio = ['categorias', 'produtos'].some(
        (colecao) => documents.find(`locais/${localId}/${colecao}`, { limit: 1 }).length,
      );
      if (temCardapio) throw new Refusal(409, 'Esta empresa já tem um cardápio.');
      cadastrar(`locais/${localId}`, cardapio, imagens);
    });
    return c.json({ msg: 'Cardápio importado.' });
  });

  async function guardarFotos({ secoes }: CardapioDoIfood): Promise<Map<string, string>> {
    // Dishes that share a photo address share one download and one saved file.
    const fotos = new Set(secoes.flatMap(({ itens }) => itens.map(({ foto }) => foto)));
    const enderecos = new Map<string, string>();
    for (const foto of fotos) {
      const nome = `ifood/${crypto.randomUUID()}.webp`;
      const { downloadTokens } = await files.save('importados', nome, 'image/webp', await baixarFoto(foto));
      // Encoding turns the slash of the name into `%2F`, so the name stays a single path segment
      // after `/o/`.
      enderecos.set(foto, `/v0/b/importados/o/${encodeURIComponent(nome)}?alt=media&token=${downloadTokens}`);
    }
    return enderecos;
  }

  function cadastrar(local: string, { secoes }: CardapioDoIfood, imagens: Map<string, string>): void {
    // The keys are the objects themselves. Two dishes share a group only if they refer to the same
    // object; equal but separate ones become two groups.
    const grupos = new Map<ComplementoDoIfood, OpcaoProduto>();
    for (const complemento of new Set(
      secoes.flatMap(({ itens }) => itens.flatMap((item) => item.complementos ?? [])),
    )) {
      // The size is read before the group is added, so the first gets 0 and the second 1.
      const grupo = { ...criarGrupo(complemento), ordem: grupos.size };
      grupos.set(complemento, grupo);
      documents.set(`${local}/opcoes_produto/${grupo.id}`, { ...grupo });
    }
    secoes.forEach(({ nome, itens }, ordem) => {
      // The category borrows the photo of its first dish, so a section must have at least one.
      const categoria = criarCategoria(nome, ordem, imagens.get(itens[0]!.foto));
      documents.set(`${local}/categorias/${categoria.id}`, { ...categoria });
      itens.forEach((item, ordem) => {
        // The order in the copy is that within the dish: the group with `ordem` 4 gets 0 where it
        // comes first.
        const opcoes = (item.complementos ?? []).map((complemento, ordem) => ({ ...grupos.get(complemento)!, ordem }));
        const produto = { ...criarProduto(item, categoria, opcoes), ordem, imagem: imagens.get(item.foto) };
        documents.set(`${local}/produtos/${produto.id}`, produto);
      });
    });
    // Otherwise customers would not be asked for any of the options.
    if (grupos.size) documents.update(local, { 'config.opcoesProduto': true });
  }

  function criarCategoria(descricao: string, ordem: number, imagem?: string): Categoria {
    const nova = { ...novaCategoria(), id: documents.newId(), descricao, ordem };
    return { ...nova, status: 'Ativado', exibeImg: true, imagem };
  }

  function criarGrupo({ nome, minimo, maximo, itens }: ComplementoDoIfood): OpcaoProduto {
    return {
      ...novaOpcaoProduto(),
      id: documents.newId(),
      nome,
      obrigatorio: minimo > 0,
      qntMin: minimo,
      qnt: maximo,
      itens: itens.map(({ nome, preco }, ordem) => ({
        id: documents.newId(),
        nome,
        preco: dinheiroDigitado(preco),
        ordem,
        on: true,
      })),
    };
  }

  function criarProduto(
    { nome, descricao, preco }: ItemDoIfood,
    categoria: Categoria,
    opcoes: OpcaoProduto[],
  ): Partial<Produto> {
    return {
      ...novoProduto(),
      id: documents.newId(),
      nome,
      detalhes: descricao ?? null,
      categoria: { id: categoria.id, descricao: categoria.descricao, aceitaIngredientes: true },
      preco: dinheiroDigitado(preco),
      aceitaOpcoes: opcoes.length > 0,
      opcoes,
    };
  }
}
