/*
 * Follows the choices for a product from the empty answer to an order line and back, against
 * prices worked out by hand. Choices begin in `novasEscolhas`, pass through functions that return
 * changed copies, and end in a price, a list of what is missing or a line. Because of those
 * copies, `novaPizza` and `novoSanduiche` can be shared between tests. Pizza sums are written as
 * base + flavours + crust, which shows the part that moved when one fails.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { OpcaoPedido } from '../../orders/record/produto-pedido';
import type { Produto } from '../produto';
import { borda, grupo, ingrediente, item, molhos, pizza, produto, sanduiche } from './cardapio-de-exemplo';
import {
  comAdicionais,
  comPrecosDaLinha,
  escolhasDaLinha,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
  type Escolhas,
} from './escolhas';
import { alternarItem, estaCheia, mudarQntDoItem } from './escolher-item';
import { adicionaisOferecidos, mudarAdicional, mudarIngrediente, nadaRestou, podeAdicionar } from './ingredientes';
import { manterEscolhas } from './manter-escolhas';
import { instrucao, pendencia, pendencias } from './pendencias';
import { precoUnitario } from './preco-das-escolhas';
import { comTantosSabores, escolheuSabores, itensDeSabor, quantidadesDeSabores } from './sabores';

/**
 * Toggles the item in whichever group offers it, so choosing the same name twice takes it away
 * again. Groups that do not offer it keep their answer.
 */
const escolher = (escolhas: Escolhas, nome: string): Escolhas => ({
  ...escolhas,
  opcoes: escolhas.opcoes.map((opcao) => {
    const escolhido = escolhas.grupos.find(({ id }) => id === opcao.id)!.itens!.find(({ id }) => id === nome);
    return escolhido ? alternarItem(opcao, escolhido) : opcao;
  }),
});
/**
 * Sets the number of flavours to the number of names, then fills them by position. A name that is
 * not on offer, such as an empty one, still takes up a place but leaves it unanswered.
 */
const comSabores = (escolhas: Escolhas, ...nomes: string[]): Escolhas => ({
  ...comTantosSabores(escolhas, nomes.length),
  sabores: comTantosSabores(escolhas, nomes.length).sabores.map((sabor, i) => ({
    ...sabor,
    item: itensDeSabor(escolhas).find(({ id }) => id === nomes[i]),
  })),
});

const novaPizza = novasEscolhas(pizza, 'fracionar');

it('prices a pizza by base, flavours and crust, however often they are changed', () => {
  // The 5,00 base counts before anything is chosen.
  assert.equal(precoUnitario(novaPizza), 5);
  const comBorda = escolher(comSabores(novaPizza, 'Calabresa', 'Portuguesa'), 'Catupiry');
  // Under `fracionar` each of two flavours counts for half: (58 + 64) / 2 = 61.
  assert.deepEqual([precoUnitario(comBorda), pendencias(comBorda)], [5 + 61 + 9, []]);
  // The crust is a group of one, so Cheddar replaces Catupiry and the 9 goes out as the 11 comes
  // in.
  assert.equal(precoUnitario(escolher(comBorda, 'Cheddar')), 5 + 61 + 11);
  // A second Catupiry is a tick taken away, not another unit.
  assert.equal(precoUnitario(escolher(comBorda, 'Catupiry')), 5 + 61);
  // Going down to one flavour charges it whole, and the crust chosen before survives the change.
  assert.equal(precoUnitario(comSabores(comBorda, 'Portuguesa')), 5 + 64 + 9);
  // The rule is read when the price is worked out, so swapping it on finished choices is enough:
  // the dearer of 58 and 64 counts for the whole pizza.
  assert.equal(precoUnitario({ ...comBorda, regraDosSabores: 'maisCaro' }), 5 + 64 + 9);
});

it('waits for the last flavour', () => {
  const incompleta = comSabores(novaPizza, 'Calabresa', '');
  // Half an answer adds nothing: the 58 of Calabresa stays out of the price until the second
  // flavour is there too.
  assert.deepEqual([escolheuSabores(incompleta), precoUnitario(incompleta)], [false, 5]);
  assert.deepEqual(
    pendencias(incompleta).map(({ opcao }) => opcao.nome),
    ['Sabor 2'],
  );
  // The number in the name is there to tell several flavours apart, so a single one loses it.
  assert.equal(comTantosSabores(incompleta, 1).sabores[0]!.nome, 'Sabor');
});

it('brings the choices of a line back as they were, at the price that was paid', () => {
  const escolhas = escolher(comSabores(novaPizza, 'Calabresa', 'Portuguesa'), 'Catupiry');
  const linha = { produto: produtoEscolhido(pizza, escolhas), opcoes: opcoesEscolhidas(escolhas) };
  // 75 is 5 + 61 + 9; the base is kept apart as `precoInicial`.
  assert.deepEqual([linha.produto.preco, linha.produto.precoInicial], [75, 5]);
  // The cart has priced it anew: the base is 2,00 dearer.
  const editada = escolhasDaLinha({ ...linha, produto: { ...linha.produto, preco: 77 } }, 'fracionar');
  // The base is worked back from the line's price, 77 - (61 + 9) = 7, and not taken from
  // `precoInicial`, which still says 5.
  assert.deepEqual([precoUnitario(editada), editada.precoBase], [77, 7]);
  assert.deepEqual([editada.sabores, editada.opcoes], [escolhas.sabores, escolhas.opcoes]);
});

it('offers every number of flavours between the fewest and the most', () => {
  // A minimum that is missing, zero or negative counts as 1, and one above the maximum comes down
  // to it. Without `qntSabores` there is nothing to offer.
  const casos: [Partial<Produto>, number[]][] = [
    [{ qntSabores: 3, qntMinSabores: 2 }, [2, 3]],
    [{ qntSabores: 2 }, [1, 2]],
    [{ qntSabores: 2, qntMinSabores: -1 }, [1, 2]],
    [{ qntSabores: 2, qntMinSabores: 0 }, [1, 2]],
    [{ qntSabores: 2, qntMinSabores: 3 }, [2]],
    [{}, []],
  ];
  for (const [sabores, esperadas] of casos) assert.deepEqual(quantidadesDeSabores(produto(sabores)), esperadas);
});

it('offers only the groups that can be answered, with the items on sale', () => {
  const desligado = item('Fora', '1,00', { on: false });
  const opcoes = [
    grupo('Vazio', { itens: [desligado] }),
    grupo('Desligado', { on: false, itens: [item('A', '1,00')] }),
    grupo('Exige demais', { qnt: 2, qntMin: 2, itens: [item('A', '1,00'), desligado] }),
    grupo('Repete', { qnt: 2, qntMin: 2, permiteRepetirItem: true, itens: [item('A', '1,00'), desligado] }),
    grupo('Comum', { itens: [item('B', '1,00'), item('A', '1,00')] }),
  ];
  // Three groups drop out: one has no item on sale, one is off, and one wants two different items
  // with a single one left. `Repete` wants two as well, but the same item may be taken twice.
  const { grupos } = novasEscolhas(produto({ aceitaOpcoes: true, opcoes }), 'fracionar');
  assert.deepEqual(
    grupos.map(({ nome, itens }) => [nome, itens!.map((oferecido) => oferecido.nome).join()]),
    [
      ['Comum', 'A,B'],
      ['Repete', 'A'],
    ],
  );
});

it('counts an item that may be chosen several times, up to the limit of the group', () => {
  const [barbecue, tartaro] = molhos.itens!;
  const { opcoes } = novasEscolhas(produto({ aceitaOpcoes: true, opcoes: [molhos] }), 'fracionar');
  const um = mudarQntDoItem(opcoes[0]!, barbecue!, 1);
  // One unit is below the group's minimum of 2.
  assert.equal(pendencia(um), 'minimo');
  const tres = mudarQntDoItem(mudarQntDoItem(um, barbecue!, 1), tartaro!, 1);
  assert.deepEqual([estaCheia(tres), pendencia(tres)], [true, undefined]);
  // A full group comes back as the very same object, which is why this compares identity and not
  // content.
  assert.equal(mudarQntDoItem(tres, tartaro!, 1), tres);
  // An item counted down to zero leaves the list instead of staying with a quantity of 0.
  assert.deepEqual(
    mudarQntDoItem(tres, tartaro!, -1).itens!.map(({ nome, qnt }) => [nome, qnt]),
    [['Barbecue', 2]],
  );
});

it('says what is missing in a group, and how much can be chosen', () => {
  const opcao = (campos: Partial<OpcaoPedido>): OpcaoPedido => ({
    id: '',
    nome: '',
    qnt: 2,
    obrigatorio: false,
    ...campos,
  });
  const [a, b, c] = ['a', 'b', 'c'].map((id) => ({ id, nome: id, preco: 0 }));
  // An optional group left empty lacks nothing, even with a minimum of 2; the minimum applies once
  // something is chosen. The instruction depends on the limits, not on the answer: equal minimum
  // and maximum give an exact number, otherwise the maximum is named.
  const casos: [Partial<OpcaoPedido>, string | undefined, string][] = [
    [{ qnt: 1, obrigatorio: true }, 'obrigatorio', 'Escolha 1 item'],
    [{ qnt: 1, obrigatorio: true, item: a }, undefined, 'Escolha 1 item'],
    [{ obrigatorio: true, itens: [] }, 'obrigatorio', 'Escolha no máximo 2 itens'],
    [{ qntMin: 2, itens: [] }, undefined, 'Escolha 2 itens'],
    [{ qntMin: 2, itens: [a!] }, 'minimo', 'Escolha 2 itens'],
    [{ itens: [a!, b!, c!] }, 'maximo', 'Escolha no máximo 2 itens'],
  ];
  for (const [campos, falta, texto] of casos) {
    // The fields serve as the message, so a failure tells which case it was.
    assert.deepEqual([pendencia(opcao(campos)), instrucao(opcao(campos))], [falta, texto], JSON.stringify(campos));
  }
});

/**
 * Takes the bare ingredients out of their entries, since extras are offered without a quantity.
 * Queijo has the same id as the one in the sandwich, which links the extra to the ingredient.
 */
const [queijo, bacon] = [ingrediente('Queijo', '4,00'), ingrediente('Bacon', '6,00')].map((i) => i.ingrediente);
const novoSanduiche = comAdicionais(novasEscolhas(sanduiche, 'fracionar'), [
  queijo!,
  { ...bacon!, limiteAdicional: 2 },
]);

it('charges extras, up to the limit of each', () => {
  const comBacon = mudarAdicional(mudarAdicional(novoSanduiche, 'Bacon', 1), 'Bacon', 1);
  // Two units of Bacon at 6,00 make the 12.
  assert.equal(precoUnitario(comBacon), 26 + 12);
  assert.deepEqual(comBacon.adicionais.map(podeAdicionar), [false, true]);
  // Bacon is no longer offered, so its two units go and the price falls back to the base.
  assert.equal(precoUnitario(comAdicionais(comBacon, [queijo!])), 26);
});

it('leaves the extras of a line at the price at which they were sold', () => {
  const vendido = mudarAdicional(novoSanduiche, 'Bacon', 1);
  const linha = { produto: produtoEscolhido(sanduiche, vendido), opcoes: [] };
  const editada = escolhasDaLinha(linha, 'fracionar');
  // Both extras now cost 9,00 in the menu, but only Bacon was sold with the line.
  const maisCaros = [queijo!, bacon!].map((extra) => ({ ...extra, preco: '9,00' }));
  const aberta = comAdicionais(editada, comPrecosDaLinha(maisCaros, editada));
  // Bacon stays at 6, so 26 + 6 = 32. Queijo was not part of the sale and comes in at the new
  // price: 32 + 9 = 41.
  assert.deepEqual([precoUnitario(aberta), precoUnitario(mudarAdicional(aberta, 'Queijo', 1))], [32, 41]);
});

it('offers no more of what the customer wants less of', () => {
  const semQueijo = mudarIngrediente(mudarAdicional(novoSanduiche, 'Queijo', 1), 'Queijo', -1);
  // Taking the cheese out of the sandwich also sets the extra cheese to zero, so its 4,00 is gone.
  assert.equal(precoUnitario(semQueijo), 26);
  const nomes = (escolhas: Escolhas) => adicionaisOferecidos(escolhas).map(({ ingrediente: { nome } }) => nome);
  assert.deepEqual(nomes(semQueijo), ['Bacon']);
  // Once back in full, Queijo is offered again.
  assert.deepEqual(nomes(mudarIngrediente(semQueijo, 'Queijo', 1)), ['Bacon', 'Queijo']);
});

it('notices that nothing is left of a sandwich', () => {
  // Both ingredients have a quantity of 1, so one step each empties the sandwich. A single extra
  // is then enough for something to be left.
  const vazio = mudarIngrediente(mudarIngrediente(novoSanduiche, 'Queijo', -1), 'Alface', -1);
  assert.deepEqual(
    [nadaRestou(novoSanduiche), nadaRestou(vazio), nadaRestou(mudarAdicional(vazio, 'Bacon', 1))],
    [false, true, false],
  );
});

it('keeps what is still on offer when the menu changes meanwhile, at the new price', () => {
  const escolhas = escolher(comSabores(novasEscolhas(pizza, 'fracionar'), 'Calabresa'), 'Catupiry');
  // Only the crust items change; the flavour group is taken over from the pizza as it is.
  const mudada = (itens: typeof borda.itens) => ({ ...pizza, opcoes: [pizza.opcoes![0]!, { ...borda, itens }] });
  const depois = (itens: typeof borda.itens) =>
    precoUnitario(manterEscolhas(escolhas, novasEscolhas(mudada(itens), 'fracionar')));
  // One flavour stays one, though the new choices start with two places, and Catupiry is charged
  // at its new 10,00.
  assert.equal(depois([item('Catupiry', '10,00')]), 5 + 58 + 10);
  // Catupiry has left the menu, so the crust goes back to unanswered and Cheddar is not put in its
  // place.
  assert.equal(depois([item('Cheddar', '11,00')]), 5 + 58);
});
