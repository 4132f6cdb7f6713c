/*
 * Checks how two edits of one order are merged. Both start from `lido`; one is still on the screen
 * and the other already stored, and `juntarEdicoes` takes the three copies in that order. Cases
 * build them with `mesa` and look at the merged lines and total, or at `undefined` where a merge
 * is refused.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { comMaisUnidades } from './linha-do-balcao';
import { mudancasAoSalvar, PedidoMudou } from './gravar-pedido';
import { juntarEdicoes } from './juntar-edicoes';
import { novoPedido, StatusEntrega, TipoPedido, type Pedido } from './record/pedido';
import type { ProdutoPedido } from './record/produto-pedido';

/**
 * Without `ps`, a higher `qnt` does not count as added units but as an ordinary change of the
 * line.
 */
const linha = (id: string | undefined, valor: number, qnt = 1) => ({ id, valor, qnt }) as ProdutoPedido;
const pizza = linha('pizza', 60);
const suco = linha('suco', 10);

/** A table with a service charge of 10 %. */
function mesa(produtos: ProdutoPedido[], outros: Partial<Pedido> = {}): Pedido {
  const soma = produtos.reduce((total, { valor }) => total + valor, 0);
  // For pizza and suco: 70 in lines, 7 of service, 77 in total. `outros` is spread later and can
  // replace the total, but nothing is recalculated then.
  const conta = { valorAcrescimo: 10, acrescimo: soma / 10, valor_total: soma * 1.1 };
  return { ...novoPedido(), id: 'p', tipo: 'Consumir', produtos, ...conta, ...outros };
}

it('keeps the lines of two waiters who serve one table at the same time', () => {
  const lido = mesa([pizza, suco]);
  // Name, own lines, stored lines, expected lines. Stored lines keep their order and own new ones
  // follow, so the line without an id comes last.
  const casos: [string, ProdutoPedido[], ProdutoPedido[], ProdutoPedido[]][] = [
    [
      'both add',
      [pizza, suco, linha(undefined, 5)],
      [pizza, suco, linha('x', 8)],
      [pizza, suco, linha('x', 8), linha(undefined, 5)],
    ],
    ['one removes, one adds', [pizza], [pizza, suco, linha('x', 8)], [pizza, linha('x', 8)]],
    ['both remove the same', [pizza], [pizza], [pizza]],
    [
      'each changes another',
      [pizza, linha('suco', 20, 2)],
      [linha('pizza', 120, 2), suco],
      [linha('pizza', 120, 2), linha('suco', 20, 2)],
    ],
    ['saved twice', [pizza, suco, linha('y', 5)], [pizza, suco, linha('y', 5)], [pizza, suco, linha('y', 5)]],
  ];
  for (const [caso, minhas, guardadas, juntas] of casos) {
    const junto = juntarEdicoes(lido, mesa(minhas), mesa(guardadas))!;
    assert.deepEqual(junto.produtos, juntas, caso);
    // Rounded, since `soma * 1.1` can leave a binary remainder.
    assert.equal(junto.valor_total.toFixed(2), mesa(juntas).valor_total.toFixed(2), caso);
  }
});

it('adds up the units that two waiters have added to one line, and never takes one for two', () => {
  const [t1, t2, t3] = [1, 2, 3].map((minuto) => new Date(2030, 0, 1, 20, minuto)) as [Date, Date, Date];
  // `ps` holds one moment per added unit, which is how the merge tells units apart.
  const agua = { ...linha('agua', 5), produto: { preco: 5 }, ps: [t1] } as ProdutoPedido;
  const com = (momento: Date, outros: Partial<ProdutoPedido> = {}) =>
    mesa([{ ...comMaisUnidades(agua, 1, momento), ...outros }]);
  const lido = mesa([agua]);
  // The own unit is put on top of the stored line: 2 units with t1 and t2 become 3 with t3, at 3 x
  // 5 = 15, and 16.50 with service.
  const junto = juntarEdicoes(lido, com(t3), com(t2))!;
  assert.deepEqual(junto.produtos, [{ ...agua, qnt: 3, valor: 15, ps: [t1, t2, t3] }]);
  assert.equal(junto.valor_total.toFixed(2), '16.50');
  // Stored before, by an attempt whose answer was lost: as a line of its own, since it has become dearer.
  const maisCara = { ...agua, id: 'outra', valor: 7, ps: [t2] };
  // The moment t2 is already in the stored new line, so the own line falls back to the one in
  // `lido` and adds nothing.
  assert.deepEqual(juntarEdicoes(lido, com(t2), mesa([agua, maisCara]))!.produtos, [agua, maisCara]);
  // In the same one, or changed in another way as well.
  const recusados = [
    com(t2, { statusProduto: 'Pronto' }),
    com(t3, { qnt: 3, ps: [t1, t2, t3] }),
    mesa([{ ...agua, observacoes: 'Gelada' }]),
  ];
  // Own unit at t3 against a changed status, a line that already holds t3, and a changed note: in
  // none of them can the units simply be added up.
  for (const guardado of recusados) assert.equal(juntarEdicoes(lido, com(t3), guardado), undefined);
  assert.equal(juntarEdicoes(lido, mesa([{ ...agua, observacoes: 'Gelada' }]), com(t2)), undefined);
});

it('keeps what else each has changed, and gives up only where both have changed one line', () => {
  const lido = mesa([pizza, suco], { observacoes: null });
  const guardado = mesa([pizza, linha('suco', 20, 2)], { numero_mesa: 7 });
  const { observacoes, numero_mesa } = juntarEdicoes(lido, mesa([pizza, suco], { observacoes: 'Janela' }), guardado)!;
  assert.deepEqual([observacoes, numero_mesa], ['Janela', 7]);
  assert.equal(juntarEdicoes(lido, mesa([pizza, linha('suco', 30, 3)]), guardado), undefined);
  // Removing a line counts as changing it, so it collides with the other one's second suco.
  assert.equal(juntarEdicoes(lido, mesa([pizza]), guardado), undefined);
});

it('takes the fee of a delivery off once when both make a pickup of it', () => {
  const lido = mesa([pizza], { tipo: 'Entregar', valor_entrega: 25, valor_total: 91 });
  const levar = mesa([pizza], { tipo: 'Levar', valor_entrega: 0 });
  // Merged, the 25 would come off twice: 66 - 25 = 41.
  assert.equal(juntarEdicoes(lido, levar, levar), undefined);
  // Only one side has changed it: 60 for the pizza, 6 of service, and the fee of 25 is gone from
  // 91.
  assert.equal(juntarEdicoes(lido, levar, lido)!.valor_total, 66);
});

it('gives no coupon for dishes that the other one has taken off', () => {
  const lido = mesa([pizza, suco], { tipo: 'Levar', valor_total: 70 });
  const semPizza = { ...lido, produtos: [suco], valor_total: 10 };
  const comCupom = { ...lido, cupom: 7, valor_total: 63 };
  // The lines fell from 70 to 10 on one side while the other set a coupon, and the order of the
  // two must not matter.
  assert.equal(juntarEdicoes(lido, semPizza, comCupom), undefined);
  assert.equal(juntarEdicoes(lido, comCupom, semPizza), undefined);
  // Nor for a way that nobody goes any more.
  const comTaxa = { ...lido, valor_entrega: 18, valor_total: 88 };
  // The dishes are the same here. It is refused because both sides changed something that
  // `decidiuPelosPratos` watches: one the fee, the other the coupon.
  assert.equal(juntarEdicoes(comTaxa, lido, { ...comTaxa, cupom: 44, valor_total: 44 }), undefined);
  // Nor the free delivery of a larger order, which leaves the total as it was.
  const gratis = { ...lido, tipo: TipoPedido.entregar, st_entrega: StatusEntrega.gratis };
  // Both totals are 70, so only `st_entrega` shows the difference. The refusal arrives as an
  // exception here, not as `undefined`.
  assert.throws(() => mudancasAoSalvar(gratis, semPizza, lido), PedidoMudou);
});

it('adds nothing to a bill that was paid meanwhile', () => {
  const minha = mesa([pizza, suco, linha(undefined, 5)]);
  // The new line collides with nothing; the closed status alone stops the merge, as `lido` was
  // still open.
  assert.equal(juntarEdicoes(mesa([pizza, suco]), minha, mesa([pizza, suco], { status: 'Finalizado' })), undefined);
});
