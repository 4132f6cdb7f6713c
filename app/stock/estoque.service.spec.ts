/*
 * Runs the real EstoqueService against a test shop whose stock addresses are made to act like a
 * foreign server. It checks that an unknown invoice gives an empty list and that a movement
 * repeated under its key counts once.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../test/shop';
import { Http } from '../core/data/http';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { EstoqueService } from './estoque.service';
import type { NovaMovimentacao } from './movimentacao';

let shop: Shop;

// Opened once for the file and closed after the last test.
before(async () => (shop = await Shop.open()));
after(() => shop.close());

const CABECALHOS = ['Authorization', 'Content-Type', 'ServerApiKey'];

/** Another server's stock remembers no invoices, and browsers send it no header that it does not name. */
async function perguntarAOutro(pedir: typeof fetch, endereco: string, opcoes: RequestInit = {}): Promise<Response> {
  // Stands in for a browser's cross-origin check, where fetch rejects with a TypeError instead of
  // giving a response. The names are compared with their exact case.
  const estranho = Object.keys(opcoes.headers ?? {}).find((nome) => !CABECALHOS.includes(nome));
  if (estranho) throw new TypeError(`Failed to fetch: ${estranho}`);
  return endereco.includes('/notas-de-compra/') ? new Response('', { status: 404 }) : pedir(endereco, opcoes);
}

it('takes movements and invoices also where the stock belongs to another server', async (t) => {
  const permissoes = { menu: ['Insumos', 'Histórico de Insumos'], pedidos: [] } as never;
  const { nuvem, localService } = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true, permissoes });
  const { insumos } = shop.platform;
  insumos.salvarCategoria('cantina', 'frios', 'Frios');
  const queijo = { codigo: '00001', nome: 'Muçarela', categoriaId: 'frios', quantidadeMinima: 0, descricao: null };
  insumos.cadastrar('cantina', 'queijo', { ...queijo, unidadeMedida: 'Quilograma' }, new Date());
  const estoque = new EstoqueService(nuvem, new Http(), localService, new ErrorHandlerService());

  // The real fetch is taken before the mock replaces it; looked up inside the mock, it would call
  // itself endlessly. Addresses without /estoque/ go straight to it.
  const { fetch } = globalThis;
  t.mock.method(globalThis, 'fetch', (endereco: string, opcoes?: RequestInit) =>
    endereco.includes('/estoque/') ? perguntarAOutro(fetch, endereco, opcoes) : fetch(endereco, opcoes),
  );
  // The 404 has to come out as an empty list, not as an error.
  assert.deepEqual(await estoque.buscarItensDaNota('3526'), []);
  const compra = { insumoId: 'queijo', data: '2026-03-10T08:00', operacao: 'Entrada', tipo: 'Compra', quantidade: 1 };
  // Three sendings under two keys: the second "a" repeats the first, so 1 + 1 = 2 is left in
  // stock. Without the key it would be 3.
  for (const chave of ['a', 'a', 'b']) await estoque.registrarMovimentacao(compra as NovaMovimentacao, chave);
  assert.equal(insumos.buscar('cantina', 'queijo')!.quantidade, 2);
});
