/*
 * Runs planilhaDosPedidos on small hand-made orders and reads single columns back by their titles.
 * Each order starts from novoPedido and changes only what its case needs, so a row differs from
 * its neighbours in just the members written in the test. The cases cover loyalty counts, the
 * sheets for options and items, the kind of surcharge, and orders with parts missing.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaFidelidade } from '../../core/business-document/fidelidade';
import type { Folhas } from '../../core/export/planilha';
import type { Tabela } from '../../core/export/tabela';
import { novoPedido, TipoPedido, type Pedido } from '../../orders/record/pedido';
import { lerPedido } from '../../orders/record/ler-pedido';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { planilhaDosPedidos } from './planilha-dos-pedidos';

/**
 * The minimum is text with a comma here, while the orders carry numbers; both are compared in
 * cents.
 */
const fidelidade = { ...novaFidelidade(), valMin: '50,00' };
/**
 * The cast lets a test leave out members of a line, so a misspelt one is not reported by the type
 * checker.
 */
const linha = (dados: object) => ({ id: 'l', opcoes: [], ps: [], valor: 30, ...dados }) as unknown as ProdutoPedido;
const PIZZA = { id: 'pizza', nome: 'Pizza', preco: 30, fidelidade: { acumular: true } };
const bacon = { id: 'bacon', nome: 'Bacon', preco: '2,50' };
const pedido = (dados: Partial<Pedido>): Pedido => ({ ...novoPedido(), ...dados });

/** What stands in a column, row by row. */
function coluna(folhas: Folhas, folha: string, titulo: string): unknown[] {
  const { colunas, linhas } = folhas[folha] as Tabela;
  // A title that does not exist gives -1, and every row then reads as undefined, just like an
  // empty cell. Expecting only undefined therefore does not prove that the column is there.
  const lugar = colunas.findIndex((uma) => uma.titulo === titulo);
  return linhas.map((celulas) => celulas[lugar]?.valor);
}

it('counts loyalty products only of orders that reach the minimum without fee and coupon', () => {
  const produtos = [linha({ produto: PIZZA, qnt: 3, qntResgatado: 1 })];
  const folhas = planilhaDosPedidos(
    [
      pedido({ produtos, valor_total: 50 }),
      pedido({ produtos, valor_total: 55, valor_entrega: 8 }),
      pedido({ produtos, valor_total: 80, cupom: 5 }),
      pedido({ produtos, valor_total: 80, pontos: 7 }),
    ],
    fidelidade,
  );
  // 50 reaches the minimum exactly. 55 less the fee of 8 is 47 and falls short, the coupon shuts
  // out the third order, and the points take the place of products in the fourth.
  assert.deepEqual(coluna(folhas, 'Pedidos', 'Produtos Acumulados Fidelidade'), [3, undefined, undefined, undefined]);
  // The first order redeemed one too, but what it accumulated takes precedence. The second
  // accumulates nothing, so its redeemed one shows.
  assert.deepEqual(coluna(folhas, 'Pedidos', 'Produtos Resgatados Fidelidade'), [undefined, 1, undefined, undefined]);
  assert.deepEqual(coluna(folhas, 'Pedidos', 'Subtotal'), [undefined, 47, undefined, undefined]);
  // The lines have no options, so the two deeper sheets are left out altogether.
  assert.deepEqual(Object.keys(folhas), ['Pedidos', 'Produtos dos Pedidos']);
});

it('has a row for each item that was chosen, and weights and addresses as people write them', () => {
  const grupo = { id: 'g', nome: 'Borda', qnt: 2, obrigatorio: true };
  const opcoes = [
    { ...grupo, item: bacon },
    { ...grupo, itens: [bacon, { ...bacon, nome: 'Alho', qnt: 3 }] },
  ];
  const endereco = {
    logradouro: 'Rua A',
    numero: '10',
    bairro: 'Centro',
    cidade: 'Curitiba',
    uf: 'PR',
    cep: '80000-000',
  };
  const folhas = planilhaDosPedidos(
    [
      pedido({
        produtos: [linha({ produto: PIZZA, peso: 0.456, opcoes })],
        endereco_entrega: endereco as Pedido['endereco_entrega'],
      }),
    ],
    undefined,
  );
  assert.deepEqual(coluna(folhas, 'Produtos dos Pedidos', 'Peso'), [0.46]);
  assert.deepEqual(coluna(folhas, 'Opcões dos Produtos Pedido', 'Obrigatório'), ['Sim', 'Sim']);
  // The single item takes the 2 of its group. Items in a list keep their own count, which the
  // first of them lacks.
  assert.deepEqual(coluna(folhas, 'Itens das Opcões do Pedido', 'Quantidade'), [2, undefined, 3]);
  assert.deepEqual(coluna(folhas, 'Pedidos', 'Endereço Entrega'), ['Rua A 10, Centro Curitiba - PR, 80000-000']);
});

it('tells the service charge of a table from a surcharge in reais', () => {
  // Both orders carry the same amounts, so only the kind of order can make the difference.
  const acrescimos = [TipoPedido.consumir, TipoPedido.entregar].map((tipo) =>
    pedido({ tipo, valorAcrescimo: 10, acrescimo: 5 }),
  );
  const folhas = planilhaDosPedidos(acrescimos, undefined);
  assert.deepEqual(coluna(folhas, 'Pedidos', 'Tipo de Acréscimo'), ['Porcentagem', 'Dinheiro']);
});

it('leaves empty what an older order lacks', () => {
  // The orders pass through lerPedido first, because the spreadsheet reads produtos and produto
  // without checking them.
  const [velho, semProduto] = [null, [{ id: 'l', valor: 5 }]].map((produtos) =>
    lerPedido(pedido({ produtos: produtos as ProdutoPedido[] })),
  );
  const folhas = planilhaDosPedidos([velho!, semProduto!], fidelidade);
  // One row in all: the order with null for its products adds none, and the line without a product
  // still keeps its value.
  assert.deepEqual(coluna(folhas, 'Produtos dos Pedidos', 'Nome'), [undefined]);
  assert.deepEqual(coluna(folhas, 'Produtos dos Pedidos', 'Valor Total'), [5]);
});
