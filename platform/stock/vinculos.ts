/*
 * Answers the routes that read and replace the links between stock items and the products or
 * option items that take them. Links can be replaced from either side: a sheet replaces those of
 * one product or option item, vincular-insumo those of one stock item. Both go through trocar,
 * which merges repeated lines, refuses outdated edits and hands the rest to the store. The store
 * then calls the listener set here, which keeps the time that montarFicha shows. mudados is the
 * comparison behind both the refusal and that time.
 */
import { PermissaoMenu } from '../../app/accounts/usuario';
import { centavos } from '../../app/core/dinheiro';
import { ehQuantia } from '../../app/core/quantia';
import { dataLegivel } from '../../app/core/time/calendario';
import { diaEm, horaEm } from '../../app/core/time/fuso';
import type { FichaTecnica } from '../../app/stock/ficha-tecnica';
import { TipoVinculo, type Insumo } from '../../app/stock/insumo';
import { lerQuantidade, quantidadeMinimaDe, textoQuantidade } from '../../app/stock/quantidade-estoque';
import type { Autor } from '../business/accounts/equipe';
import type { Business } from '../business/business';
import { isId, readBody, Refusal, type Api, type ApiContext } from '../business/frame/api';
import type { Data } from '../business/frame/plain-values';
import { fusoDoLocal } from '../business/hours/fuso-do-local';
import { exigirInsumos, exigirUma } from './acesso';
import { lerLinhas } from './ler-linhas';
import type { Estocado, Vinculo } from './vinculos-guardados';

/** What products and option items are made of, seen from them and from the stock items. */
export function vinculos(api: Api, business: Business): void {
  const { clock, documents, equipe, insumos, memory, movimentos, vinculos: guardados } = business;

  api.get('/insumo-produtos', (c) => c.json(listar(c, 'produtos', c.req.query('produtoId'))));
  api.get('/insumo-itens', (c) => c.json(listar(c, 'itens', c.req.query('itemId'))));

  api.get('/produtos/ficha-tecnica/:id', (c) => c.json(montarFicha(c, 'produtos')));
  api.get('/itens-opcao/ficha-tecnica/:id', (c) => c.json(montarFicha(c, 'itens')));
  api.post('/produtos/salvar-ficha-tecnica/:id', (c) => salvarFicha(c, 'produtos'));
  api.post('/itens-opcao/salvar-ficha-tecnica/:id', (c) => salvarFicha(c, 'itens'));

  /** Everything that the stock item is or goes into. */
  api.post('/insumos/vincular-insumo/:id', async (c) => {
    const { localId: local, produtos, itens, lidos } = await lerCorpo(c);
    // This is asked on top of what lerCorpo asks. Saving a sheet does not need it.
    exigirUma(equipe, c, local, [PermissaoMenu.insumos]);
    const insumo = exigirInsumo(local, c.req.param('id'));
    const autor = { local, uid: c.get('uid') };
    documents.together(() => {
      // An empty list still goes through trocar and removes all links of its kind. Both kinds
      // share one together, because the option items may be refused after the products were
      // replaced.
      for (const [de, linhas] of [['produtos', produtos] as const, ['itens', itens] as const]) {
        const novos = lerLinhas(linhas).map((linha) => ({
          ...lerVinculo(linha, insumo, de),
          id: lerId(linha['id']),
          vinculo: linha['vinculo'] === TipoVinculo.PROPRIO ? TipoVinculo.PROPRIO : TipoVinculo.USA,
        }));
        // lidos holds both kinds here, and lerLidos picks those that belong to this round.
        trocar(autor, de, 'insumoId', insumo.id, novos, lidos);
      }
    });
    return c.json({ msg: 'Vínculos salvos.' });
  });

  async function lerCorpo(c: ApiContext): Promise<Data & { localId: string }> {
    const corpo: Data & { localId: string } = await readBody(c, { localId: 'id' });
    exigirInsumos(equipe, c, corpo.localId);
    return corpo;
  }

  function listar(c: ApiContext, de: Estocado, id: string | undefined) {
    const local = exigirInsumos(equipe, c);
    const { insumoId } = c.req.query();
    return guardados
      .listar(local, de, { ids: id ? [id] : undefined, insumoId })
      .map(({ id, produtoId, opcaoId, insumoId, quantidade, vinculo }) => {
        // The store joins links with their stock items, so a link without one is not listed, and
        // the search is expected to find it.
        const insumo = insumos.buscar(local, insumoId)!;
        // lerLidos tells the two kinds apart by itemId when the app sends these lines back, so the
        // key must be there for option items only.
        const doque = de === 'produtos' ? { produtoId: id } : { itemId: id, produtoId, opcaoId };
        return { ...doque, insumoId, insumo, quantidade, unidadeMedida: insumo.unidadeMedida, vinculo };
      });
  }

  async function salvarFicha(c: ApiContext, de: Estocado): Promise<Response> {
    const { localId: local, insumos: linhas, lidos } = await lerCorpo(c);
    const id = lerId(c.req.param('id'));
    documents.together(() => {
      const antes = guardados.listar(local, de, { ids: [id] });
      const novos = lerLinhas(linhas).map((linha) => {
        const novo = { ...lerVinculo(linha, exigirInsumo(local, linha['id'], linha['nome']), de), id };
        // The sheet does not say which one is the product itself.
        const guardado = antes.find((outro) => lugar(outro) === lugar(novo));
        // A link keeps its kind only while its place is the same. For queijo, which is mussarela
        // itself, a new quantity leaves it Proprio, and an added tomate becomes Usa.
        return { ...novo, vinculo: guardado?.vinculo ?? TipoVinculo.USA };
      });
      trocar({ local, uid: c.get('uid') }, de, 'id', id, novos, lidos);
    });
    return c.json({ msg: 'Ficha técnica salva.' });
  }

  /** `lidos` are the links that the person began with. They are replaced whole, so nobody else may have changed them. */
  function trocar(
    autor: Autor,
    de: Estocado,
    coluna: 'id' | 'insumoId',
    id: string,
    linhas: Vinculo[],
    lidos: unknown,
  ): void {
    // Twice in a recipe, a bottle would leave the stock twice with each that is sold, and the sheet shows one.
    const novos = [...new Map(linhas.map((linha) => [lugar(linha), linha])).values()];
    const antes = guardados.listar(autor.local, de, coluna === 'id' ? { ids: [id] } : { insumoId: id });
    // Whoever did not get the answer sends the same once more.
    const repetido = !mudados(antes, novos).size;
    // Without lidos nothing is compared, and the last one to save wins. Say pizza had 0.2 when two
    // people opened it and the first saved 0.1: sending 0.1 again passes as a repetition, but 0.4
    // is refused, since 0.1 is stored and 0.2 was read.
    if (lidos && !repetido && mudados(antes, lerLidos(lidos, de)).size) {
      throw new Refusal(409, 'Outra pessoa fez alterações enquanto você editava. Abra a tela novamente para vê-las.');
    }
    // A repetition is written again too. It does no harm, because the listener below finds no
    // difference and leaves the time alone.
    guardados.trocar(autor, de, coluna, id, novos);
  }

  guardados.aoTrocar(({ local }, de, id, antes, agora) => {
    // This is called once for each product or option item concerned, also when the change came
    // from the stock item, so the date of a sheet moves whichever side was edited.
    if (mudados(antes, agora).size) memory.set(chaveDaFicha(local, de, id), clock.now().getTime());
  });

  /** For one unit of it, at what the stock items have cost on average. */
  function montarFicha(c: ApiContext, de: Estocado): FichaTecnica {
    const local = exigirInsumos(equipe, c);
    const id = c.req.param('id')!;
    // Where an item takes less or more in some products, the sheet shows what holds for all the others.
    const gerais = guardados.listar(local, de, { ids: [id] }).toSorted((a, b) => restricoes(b) - restricoes(a));
    // A Map keeps the last value for a key, and the links with the most restrictions come first,
    // so the most general one wins. With 0.05 for one product and 0.1 for all others, the sheet
    // shows 0.1.
    const linhas = [...new Map(gerais.map((vinculo) => [vinculo.insumoId, vinculo])).values()].map((vinculo) => {
      const { nome, unidadeMedida } = insumos.buscar(local, vinculo.insumoId)!;
      const precoCusto = movimentos.somas.preco(local, vinculo.insumoId);
      // Each line is rounded to cents by itself: 0.25 at 45 gives 11.25.
      const valorFinal = Math.round(vinculo.quantidade * precoCusto * 100) / 100;
      return { nomeInsumo: nome, unidadeMedida, quantidade: vinculo.quantidade, precoCusto, valorFinal };
    });
    // The sum is made in whole cents of the rounded lines, so the total is exactly what the shown
    // values add up to.
    const total = linhas.reduce((soma, { valorFinal }) => soma + centavos(valorFinal), 0);
    return {
      valorTotalInsumos: total / 100,
      dataUltimaAtualizacao: escreverMomento(local, memory.get<number>(chaveDaFicha(local, de, id))),
      insumos: linhas,
    };
  }

  function escreverMomento(local: string, milissegundos: number | undefined): string {
    // A sheet that has not changed since times were first kept has none, and shows an empty date.
    if (!milissegundos) return '';
    const fuso = fusoDoLocal(documents, local);
    const momento = new Date(milissegundos);
    return `${dataLegivel(diaEm(momento, fuso))} ${horaEm(momento, fuso)}`;
  }

  function exigirInsumo(local: string, id: unknown, nome?: unknown): Insumo {
    // An id that is not a string ends in the same 404 as one that is not found. nome comes from
    // the request and serves the message alone.
    const insumo = typeof id === 'string' && insumos.buscar(local, id);
    if (!insumo)
      throw new Refusal(
        404,
        typeof nome === 'string' ? `O insumo "${nome}" foi removido.` : 'Este insumo foi removido.',
      );
    return insumo;
  }
}

/** When what a product or option item is made of was last changed. */
function chaveDaFicha(local: string, de: Estocado, id: string): string {
  return `estoque/${local}/ficha/${de}/${id}`;
}

function lerLidos(lidos: unknown, de: Estocado): Vinculo[] {
  const doTipo = lerLinhas(lidos).filter((linha) => 'itemId' in linha === (de === 'itens'));
  return doTipo.map(({ itemId, produtoId, opcaoId, ...linha }) => {
    // A product comes back with its id as produtoId, which in a stored link is a restriction. It
    // is moved to id and the restrictions are set to null, or no product link would ever equal its
    // stored one.
    const onde =
      de === 'itens' ? { id: itemId, produtoId, opcaoId } : { id: produtoId, produtoId: null, opcaoId: null };
    // Fields such as insumo and unidadeMedida stay in it, but mudados does not look at them.
    return { ...linha, ...onde } as Vinculo;
  });
}

function lerId(id: unknown): string {
  if (!isId(id)) throw new Refusal(400, 'Dados incorretos.');
  return id;
}

function lerVinculo({ quantidade, produtoId, opcaoId }: Data, { id, nome, unidadeMedida }: Insumo, de: Estocado) {
  const minima = quantidadeMinimaDe(unidadeMedida);
  // What is not an amount becomes 0 and is refused below with the same message as too small a
  // quantity.
  const lida = ehQuantia(quantidade) ? lerQuantidade(quantidade, unidadeMedida) : 0;
  if (lida < minima) {
    throw new Refusal(400, `A quantidade mínima de "${nome}" é ${textoQuantidade(minima, unidadeMedida)}.`);
  }
  // A product takes it wherever it is sold.
  const lerRestricao = (onde: unknown) => (de === 'itens' && onde ? lerId(onde) : null);
  // An empty restriction becomes null, which means everywhere. One that is given must be a proper
  // id.
  return { insumoId: id, quantidade: lida, produtoId: lerRestricao(produtoId), opcaoId: lerRestricao(opcaoId) };
}

/** Where the stock item is taken. */
function lugar({ id, insumoId, produtoId, opcaoId }: Omit<Vinculo, 'vinculo'>): string {
  // As JSON, the four ids cannot run into each other, and a missing restriction reads the same as
  // null. Quantity and kind are left out, so two lines that differ only in these are the same
  // place.
  return JSON.stringify([id, insumoId, produtoId, opcaoId]);
}

function restricoes({ produtoId, opcaoId }: Vinculo): number {
  return Number(Boolean(produtoId)) + Number(Boolean(opcaoId));
}

/** The products or option items of which something is different. */
function mudados(antes: Vinculo[], depois: Vinculo[]): Set<string> {
  const escrever = (vinculos: Vinculo[]) =>
    new Map(
      vinculos.map((vinculo) => {
        const { id, quantidade, vinculo: tipo } = vinculo;
        return [JSON.stringify([lugar(vinculo), quantidade, tipo]), id];
      }),
    );
  const [antigos, novos] = [escrever(antes), escrever(depois)];
  // What is in only one of the two differs, and the order of the links does not matter. If tomate
  // in pizza goes from 0.1 to 0.4, both texts remain here, and the Set makes one pizza of them.
  const diferentes = [...antigos, ...novos].filter(([texto]) => !antigos.has(texto) || !novos.has(texto));
  return new Set(diferentes.map(([, id]) => id));
}
