/*
 * Registers the routes for stock items: listing, creating, changing and deleting them, and making
 * one out of a product or an option item. The three creating routes go through lerUmaVez, which
 * reads the body, checks the permission and hands the work to umaVez, and all three end in
 * cadastrar. The quantity on hand is never set directly. It follows from movements given to
 * movimentos.registrar, one when an item starts with something and one before it is deleted.
 * Writes that belong together run inside documents.together.
 */
import { PermissaoMenu } from '../../app/accounts/usuario';
import { ehQuantia } from '../../app/core/quantia';
import { MotivoCorrecao, OperacaoMovimentacao, TipoMovimentacao } from '../../app/stock/movimentacao';
import type { Autor } from '../business/accounts/equipe';
import type { Business } from '../business/business';
import { assinar } from '../business/finance/caixa-financeiro';
import { isId, readBody, Refusal, type Api, type ApiContext } from '../business/frame/api';
import type { Data } from '../business/frame/plain-values';
import { exigirInsumos, exigirUma } from './acesso';
import { lerDadosDoInsumo } from './dados-do-insumo';
import { lerMomento } from './momento';
import { lerNotaFiscal, receberDaNota } from './notas-de-compra';
import { umaVez } from './uma-vez';
import { COLECOES, type Estocado } from './vinculos-guardados';

const UNIDADE_EM_USO =
  'A unidade de medida não pode ser alterada, pois o insumo já tem movimentações ou está vinculado a produtos ou itens.';

type Corpo = Data & { localId: string };

/** The stock items, and the products and option items that are one themselves. */
export function insumos(
  api: Api,
  { clock, documents, equipe, insumos: guardados, memory, movimentos, vinculos }: Business,
): void {
  api.get('/insumos', (c) => c.json(guardados.listar(exigirInsumos(equipe, c))));

  /** Empty for one that was deleted. */
  api.get('/insumos/:id', (c) => {
    const insumo = guardados.buscar(exigirInsumos(equipe, c), c.req.param('id'));
    return insumo ? c.json(insumo) : c.body(null);
  });

  api.post('/insumos', async (c) => {
    await lerUmaVez(c, cadastrar);
    return c.json({ msg: 'Insumo cadastrado.' });
  });

  /** Never changes the quantity: only movements do. But two that swap their names would swap what is said to be there. */
  api.put('/insumos/:id', async (c) => {
    // The localId is taken out here so that only the rest is read as data of the stock item.
    const { localId, ...mudanca } = await lerCorpo(c);
    exigirUma(equipe, c, localId, [PermissaoMenu.insumos]);
    const id = c.req.param('id');
    const guardado = guardados.buscar(localId, id);
    if (!guardado) throw new Refusal(404, 'Este insumo foi removido.');
    const dados = lerDadosDoInsumo(guardados, localId, mudanca, id);
    // The stored unit is compared first, so the lookups of emUso run only when the unit changes.
    // Without this check, 2.5 booked in kilograms would be read as 2.5 of the new unit.
    if (dados.unidadeMedida !== guardado.unidadeMedida && emUso(localId, id)) throw new Refusal(409, UNIDADE_EM_USO);
    guardados.atualizar(localId, id, dados, clock.now());
    return c.json({ msg: 'Insumo atualizado.' });
  });

  /** What was on hand is gone with it, so whoever only keeps the menu deletes none. */
  api.delete('/insumos/:id', (c) => {
    const local = exigirUma(equipe, c, c.req.query('localId') ?? '', [PermissaoMenu.insumos]);
    const id = c.req.param('id');
    const autor = { local, uid: c.get('uid') };
    documents.together(() => {
      for (const de of ['produtos', 'itens'] as const) vinculos.trocar(autor, de, 'insumoId', id, []);
      // This has to come before excluir: esvaziar looks the item up to learn its quantity, and
      // would return without booking anything if the item were already gone.
      esvaziar(autor, id);
      guardados.excluir(local, id);
    });
    return c.json({ msg: 'Insumo excluído.' });
  });

  api.post('/insumo-produtos', async (c) => {
    // The product is split off here, and the rest goes on as the data of the new stock item,
    // together with quantidadeConsumo, which definirComoInsumo takes out in turn.
    await lerUmaVez(c, (autor, { produto, ...novo }) => definirComoInsumo(autor, 'produtos', produto, novo));
    return c.json({ msg: 'Produto definido como insumo.' });
  });

  api.post('/insumo-itens', async (c) => {
    await lerUmaVez(c, (autor, { item, ...novo }) => definirComoInsumo(autor, 'itens', item, novo));
    return c.json({ msg: 'Item definido como insumo.' });
  });

  /** Whoever deletes it says that there is none, as by a count. Otherwise nobody would miss the goods. */
  function esvaziar(autor: Autor, id: string): void {
    const { local } = autor;
    const insumo = guardados.buscar(local, id);
    // An item at zero or below has nothing to take out, so no movement is booked. One with 2.5 on
    // hand gets an exit of 2.5 and ends at 0.
    if (!insumo || insumo.quantidade <= 0) return;
    const agora = clock.now();
    const contagem = {
      data: agora,
      operacao: OperacaoMovimentacao.SAIDA,
      tipo: TipoMovimentacao.CORRECAO,
      motivoCorrecao: MotivoCorrecao.CONTAGEM_ESTOQUE,
      quantidade: insumo.quantidade,
      observacao: assinar(equipe, autor, 'Insumo excluído'),
    };
    movimentos.registrar(local, insumo, contagem, agora);
  }

  /** What has been counted in a unit means something else in another one. */
  function emUso(local: string, insumoId: string): boolean {
    // One line is enough to know that there are movements, so a single page of one is asked for.
    // Links count only while the product or option item is still on the menu.
    const primeira = { pagina: 1, porPagina: 1 };
    return (
      movimentos.listar(local, { insumoId }, 'recentes', primeira).length > 0 ||
      (['produtos', 'itens'] as const).some((de) =>
        vinculos.listar(local, de, { insumoId }).some(({ id }) => noCardapio(local, de, id)),
      )
    );
  }

  /** What has left the menu keeps its links for the orders that still have it. */
  function noCardapio(local: string, de: Estocado, id: string): boolean {
    return Boolean(documents.get(`locais/${local}/${COLECOES[de]}/${id}`));
  }

  async function lerCorpo(c: ApiContext): Promise<Corpo> {
    // The body has to be read before the permission can be checked, because the business that it
    // is checked for stands in the body.
    const corpo: Corpo = await readBody(c, { localId: 'id' });
    exigirInsumos(equipe, c, corpo.localId);
    return corpo;
  }

  async function lerUmaVez(c: ApiContext, fazer: (autor: Autor, corpo: Data) => void): Promise<void> {
    const corpo = await lerCorpo(c);
    const autor = { local: corpo.localId, uid: c.get('uid') };
    const feito = 'O insumo já foi cadastrado. Confira a lista de insumos.';
    umaVez({ documents, memory }, c, corpo, feito, () => fazer(autor, corpo));
  }

  /** The quantity that it begins with is its first movement. What an invoice brings was bought. */
  function cadastrar(autor: Autor, novo: Data): string {
    const { local } = autor;
    const { quantidade, data, notaFiscal, precoCusto, urlNotaFiscal } = novo;
    // Quantity and price may both be left out, and 0 counts as left out. Only what is there has to
    // be a proper quantity.
    if (quantidade && !ehQuantia(quantidade)) throw new Refusal(400, 'Digite a quantidade.');
    if (precoCusto && !ehQuantia(precoCusto)) throw new Refusal(400, 'Digite o preço de custo.');
    const agora = clock.now();
    // The id is made up front because the mark on the invoice, the stock item and its first
    // movement all refer to it.
    const id = documents.newId();
    documents.together(() => {
      receberDaNota({ insumos: guardados, memory }, local, notaFiscal, id);
      guardados.cadastrar(local, id, lerDadosDoInsumo(guardados, local, novo), agora);
      // An item that starts with nothing has no first movement, so its history stays empty.
      if (!quantidade) return;
      // The price is kept only for what came with an invoice. Without a date the movement counts
      // as made now.
      const movimento = {
        operacao: OperacaoMovimentacao.ENTRADA,
        tipo: notaFiscal ? TipoMovimentacao.COMPRA : TipoMovimentacao.CADASTRO_INSUMO,
        quantidade: quantidade as number,
        precoCusto: notaFiscal ? (precoCusto as number) : null,
        urlNotaFiscal: lerNotaFiscal(local, urlNotaFiscal),
        data: data ? lerMomento(documents, local, data) : agora,
        observacao: assinar(equipe, autor, ''),
      };
      // The item is read back because registrar needs a stored Insumo: it takes the quantity
      // before the movement, the name and the code from there.
      movimentos.registrar(local, guardados.buscar(local, id)!, movimento, agora);
    });
    return id;
  }

  function definirComoInsumo(autor: Autor, de: Estocado, alvo: unknown, { quantidadeConsumo, ...novo }: Data): void {
    const { local } = autor;
    // What the request sends as the target is unchecked. If it is missing, the id is undefined and
    // ends in the same 404 as an entry that has left the menu.
    const id = (alvo as Data | undefined)?.['id'];
    if (!isId(id) || !noCardapio(local, de, id)) {
      throw new Refusal(404, 'O cadastro foi excluído do cardápio.');
    }
    // A thousandth is the smallest amount that quantities can hold: 0.0004 would be rounded to 0,
    // and the product would consume nothing.
    if (!ehQuantia(quantidadeConsumo) || quantidadeConsumo < 0.001) {
      throw new Refusal(400, 'Digite quanto do insumo é consumido.');
    }
    const proprios = vinculos.listar(local, de, { ids: [id as string] });
    // Links to other stock items do not stand in the way. Only a link of the kind Proprio says
    // that the entry is a stock item itself.
    if (proprios.some(({ vinculo }) => vinculo === 'Proprio')) throw new Refusal(409, 'Já foi definido como insumo.');
    documents.together(() => {
      // The link needs the id that cadastrar returns, so the item comes first. Its own together
      // runs inside this one.
      const insumoId = cadastrar(autor, novo);
      const consumo = { quantidade: quantidadeConsumo, vinculo: 'Proprio' as const, produtoId: null, opcaoId: null };
      vinculos.trocar(autor, de, 'insumoId', insumoId, [{ id: id as string, insumoId, ...consumo }]);
    });
  }
}
