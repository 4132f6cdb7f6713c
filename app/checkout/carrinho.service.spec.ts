/*
 * Runs the cart service against a test shop with its own documents and accounts, and compares what
 * a tab shows with what is stored. A tab is a fresh `CarrinhoService`, and tabs find the same cart
 * through the id kept in `localStorage`. The cases cover simultaneous changes, failed storing,
 * changes in the menu, signing in and out, switching business, and the separate cart for editing
 * an order. The shop is shared by all cases, so each begins by forgetting the cart id and
 * restoring the two products.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { produto } from '../catalog/choices/cardapio-de-exemplo';
import { Imagens } from '../core/data/imagens';
import { novoIngrediente } from '../catalog/ingrediente';
import { IngredienteService } from '../catalog/ingrediente.service';
import type { Produto } from '../catalog/produto';
import { ProdutoService } from '../catalog/produto.service';
import { paraDocumento } from '../core/data/documento';
import { Http } from '../core/data/http';
import { TokenService } from '../core/device/token.service';
import { numero } from '../core/dinheiro';
import { Recusa } from '../core/recusa';
import { AnalyticsService } from '../analytics/analytics.service';
import { FacebookService } from '../analytics/facebook.service';
import type { Carrinho } from './carrinho';
import { CarrinhoService } from './carrinho.service';
import { ProdutoExcluido } from './linhas-no-cardapio';

let shop: Shop;
const suco = produto({ id: 'suco', nome: 'Suco', preco: '10,00' });
const bolo = produto({ id: 'bolo', nome: 'Bolo', preco: '8,00' });

before(async () => (shop = await Shop.open()));
after(() => shop.close());
// Without the key the next tab starts with an empty cart. The products are written again because
// some cases change their price, switch them off or remove them.
beforeEach(() => {
  localStorage.removeItem('carrinho');
  for (const { id, ...dados } of [suco, bolo]) {
    shop.platform.documents.set(`locais/cantina/produtos/${id}`, paraDocumento({ id, ...dados }));
  }
});

/** Another tab, or the same device after a restart: it knows what the device has stored. */
async function abrirAba(visita = shop.visit()): Promise<CarrinhoService> {
  const { nuvem, localService, authService } = visita;
  // The business must be known first, as the carts and products lie under its path.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const carrinhoService = new CarrinhoService(
    localService,
    authService,
    new ProdutoService(authService, localService, nuvem, new Http(), new Imagens(nuvem, localService)),
    new IngredienteService(localService),
    new FacebookService(localService, authService),
    new AnalyticsService(),
    new TokenService(localService),
  );
  // Tests get the tab only after this, so they never act on a cart that is still being prepared.
  await carrinhoService.preparar();
  return carrinhoService;
}

/**
 * The menu keeps the price as text and the cart line takes a number: '10,00' becomes 10.
 */
const adicionar = (aba: CarrinhoService, doCardapio: Produto, qnt = 1) =>
  aba.criarProdutoPedido({ produto: { ...doCardapio, preco: numero(doCardapio.preco) }, opcoes: [], qnt });
/**
 * Reads the store directly, past any tab. Undefined while the cart has an id but no document.
 */
const gravado = () =>
  shop.platform.documents.get<Carrinho>(`locais/cantina/carrinhos/${localStorage.getItem('carrinho')}`);
/**
 * The total first, then one text per line, so an empty cart gives [0] and a missing one undefined.
 */
const conteudo = (carrinho: Carrinho | undefined) =>
  carrinho && [carrinho.total, ...carrinho.produtos.map(({ produto: { nome }, qnt }) => `${qnt} ${nome}`)];

it('keeps what two tabs add at the same moment, and finds it after a restart', async () => {
  const [aba, outra] = [await abrirAba(), await abrirAba()];
  // Three times 10 and once 8 make 38. Equal products from different tabs end in one line of 3.
  await Promise.all([adicionar(aba, suco), adicionar(outra, suco, 2), adicionar(aba, bolo)]);
  assert.deepEqual(conteudo(gravado()), [38, '3 Suco', '1 Bolo']);
  // This tab did not add the cake, so it has to hear of it from the store; the wait allows for the
  // delay.
  await firstValueFrom(outra.carrinho$.pipe(filter((carrinho) => carrinho?.total === 38)));
  assert.deepEqual(conteudo((await abrirAba()).carrinho), [38, '3 Suco', '1 Bolo']);
});

it('shows a change at once, and takes it back when it cannot be stored', async () => {
  const aba = await abrirAba();
  // Not awaited yet, so that the total below is read while the change is still on its way.
  const adicao = adicionar(aba, suco);
  assert.equal(aba.carrinho?.total, 10);
  await adicao;
  const [linha] = aba.carrinho!.produtos;
  // Two million characters exceed the 1 MiB that Firestore allows for a document, so this change
  // cannot be stored.
  const impossivel = aba.atualizarProduto({ ...linha!, qnt: 2, valor: 20, observacoes: 'x'.repeat(2_000_000) });
  assert.equal(aba.carrinho?.total, 20);
  await assert.rejects(impossivel);
  // The shown 20 falls back to the 10 of the last cart that was stored.
  assert.equal(aba.carrinho?.total, 10);
});

it('goes on without being stored while the server has no room for it', async () => {
  let cheio = true;
  // The callback looks at the flag on each call, so setting it to false later lets the same cart
  // be stored.
  shop.platform.duties.refuse('carrinhos', () => {
    if (cheio) throw new Recusa('A loja está sem espaço.');
  });
  const aba = await abrirAba();
  await adicionar(aba, suco);
  await adicionar(aba, bolo);
  // Both lines are shown, 10 + 8, though no document exists.
  assert.deepEqual([conteudo(aba.carrinho), gravado()], [[18, '1 Suco', '1 Bolo'], undefined]);
  // As on the way to the checkout.
  await aba.buscarCarrinho();
  // Reading the cart again must not lose the changes that live on this device only.
  assert.deepEqual(conteudo(aba.carrinho), [18, '1 Suco', '1 Bolo']);
  cheio = false;
  await adicionar(aba, bolo);
  // The next change that succeeds carries the waiting ones along: 10 + 2 × 8 = 26.
  assert.deepEqual(conteudo(gravado()), [26, '1 Suco', '2 Bolo']);
});

it('brings the cart to the prices of the menu, and knows when a product is gone', async () => {
  const aba = await abrirAba();
  await adicionar(aba, suco, 2);
  // False means that nothing differed from the menu; true, below, that the cart was brought up to
  // date: 2 × 12 = 24.
  assert.equal(await aba.recalcular(), false);
  shop.platform.documents.set('locais/cantina/produtos/suco', { ...suco, preco: '12,00' });
  assert.equal(await aba.recalcular(), true);
  assert.deepEqual(conteudo(gravado()), [24, '2 Suco']);
  shop.platform.documents.remove('locais/cantina/produtos/suco');
  await assert.rejects(aba.recalcular(), ProdutoExcluido);
  // The failed recalculation leaves the stored cart as it was.
  assert.deepEqual(conteudo(gravado()), [24, '2 Suco']);
});

it('discards at the next start a cart of which nothing is sold any more', async () => {
  const aba = await abrirAba();
  await adicionar(aba, suco);
  await adicionar(aba, bolo);
  shop.platform.documents.set('locais/cantina/produtos/suco', { ...suco, on: false });
  // One product still on sale is enough to keep the whole cart, including the line that is
  // switched off.
  assert.deepEqual(conteudo((await abrirAba()).carrinho), [18, '1 Suco', '1 Bolo']);
  shop.platform.documents.set('locais/cantina/produtos/bolo', { ...bolo, on: false });
  assert.deepEqual(conteudo((await abrirAba()).carrinho), [0]);
});

it('notices that a product has moved to a category without the extra that was chosen', async () => {
  const [massas, doces] = ['massas', 'doces'].map((id) => ({ id, descricao: id }));
  const queijo = { id: 'queijo', nome: 'Queijo', preco: '2,00' };
  // The extra is offered for `massas` only, which is why a move to `doces` makes the line
  // outdated.
  const oferecido = { ...novoIngrediente(), ...queijo, categorias: [massas!] };
  shop.platform.documents.set('locais/cantina/ingredientes/queijo', oferecido);
  const aba = await abrirAba();
  const comQueijo = { aceitaIngredientes: true, aceitaAdicionais: true };
  const adicionais = [{ ingrediente: queijo, qnt: 1, default: 0 }];
  await aba.criarProdutoPedido({ produto: { ...bolo, ...comQueijo, preco: 10, adicionais }, opcoes: [], qnt: 1 });
  // Moves the product in the menu, then counts the lines that no longer agree with it. The line in
  // the cart itself stays the same.
  const alteradas = async (categoria: Produto['categoria']) => {
    shop.platform.documents.set('locais/cantina/produtos/bolo', paraDocumento({ ...bolo, ...comQueijo, categoria }));
    return (await aba.noCardapio.conferir(aba.carrinho!.produtos)).alteradas.length;
  };
  // Array elements are awaited from left to right, so the product is in `massas` for the first
  // count and in `doces` for the second.
  assert.deepEqual([await alteradas(massas), await alteradas(doces)], [0, 1]);
});

it('belongs to the account that signs in, and ends when it signs out', async () => {
  // Added before anyone signs in, so the cart has to be taken over by the account that enters
  // next.
  await adicionar(await abrirAba(), suco);
  const visita = await shop.enter({ nome: 'Maria Souza', tipo: 'Cliente' });
  await visita.authService.usuarioPronto();
  const aba = await abrirAba(visita);
  assert.deepEqual([gravado()?.uid, conteudo(gravado())], [visita.authService.uid, [10, '1 Suco']]);
  // Noted before signing out, because the key may not name this cart afterwards.
  const id = localStorage.getItem('carrinho');
  await visita.authService.sair();
  await aba.preparar();
  assert.equal(shop.platform.documents.get(`locais/cantina/carrinhos/${id}`), undefined);
  assert.deepEqual(conteudo(aba.carrinho), [0]);
});

it('stays as it is during a look at a sister business, until the customer signs out', async () => {
  shop.platform.documents.set('locais/norte', { nome: 'Cantina da Praça - Norte', slug: 'norte', config: {} });
  const visita = await shop.enter({ nome: 'Maria Souza', tipo: 'Cliente' });
  await visita.authService.usuarioPronto();
  const aba = await abrirAba(visita);
  // Switches the business, waits for the user there, and prepares the cart again before it is
  // looked at.
  const irPara = async (local: string) => {
    visita.localService.definirLocal(local);
    await visita.authService.usuarioPronto();
    await aba.preparar();
    return conteudo(aba.carrinho);
  };
  await adicionar(aba, suco);
  // The calls run one after the other: an empty cart in `norte`, then the untouched one on return.
  assert.deepEqual([await irPara('norte'), await irPara('cantina')], [[0], [10, '1 Suco']]);
  // Signing out happens while `norte` is open, yet the cart of `cantina` must be gone on return.
  await irPara('norte');
  await visita.authService.sair();
  await aba.preparar();
  assert.deepEqual(await irPara('cantina'), [0]);
});

it('changes an order in a cart of its own, and leaves the snapshot for the checkout', async () => {
  const aba = await abrirAba();
  await adicionar(aba, suco);
  const [linha] = aba.carrinho!.produtos;
  await aba.adicionarProduto(linha!, true);
  // The line gets a new id in the edit cart, so the two carts never share one.
  assert.notEqual(aba.carrinhoEdicao!.produtos[0]!.id, linha!.id);
  // The line has left the edit cart while it was open on the product screen.
  await aba.removerProduto(aba.carrinhoEdicao!.produtos[0]!, true);
  // The line being replaced is no longer in the edit cart, so the new one is added: 2 × 10 = 20.
  // The ordinary cart keeps its 10.
  await aba.criarProdutoPedido({ produto: linha!.produto, opcoes: [], qnt: 2 }, linha, true);
  assert.deepEqual(
    [conteudo(aba.carrinhoEdicao), conteudo(aba.carrinho)],
    [
      [20, '2 Suco'],
      [10, '1 Suco'],
    ],
  );
  // Set by hand here; clearing the edit cart must empty neither this snapshot nor the ordinary
  // cart.
  aba.carrinhoEdicaoBkp = aba.carrinhoEdicao;
  await aba.excluirCarrinho(true);
  assert.deepEqual([conteudo(aba.carrinhoEdicao), aba.carrinhoEdicaoBkp?.total, aba.carrinho?.total], [[0], 20, 10]);
});
