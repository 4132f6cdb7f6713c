import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ImpressaoDoPedido, RetiradaDoPedido } from '../../../record/pedido';
import type { ProdutoPedido } from '../../../record/produto-pedido';
import { retirada } from '../../../record/tirou-produto';
import { comPapel, textoDaRetirada } from './textos-do-registro';

const linha = (id: string, valor: number) =>
  ({ produto: { id }, qnt: 1, valor, opcoes: [], ps: [] }) as unknown as ProdutoPedido;

it('names no total that the bill never had when a dish takes the place of another', () => {
  const antes = { produtos: [linha('rodizio', 74)], acrescimo: 7.4 };
  const depois = { produtos: [linha('calzone', 34), linha('chope', 9)], acrescimo: 4.3 };
  const texto = textoDaRetirada({ nome: 'Carla', ...retirada(antes, depois) } as RetiradaDoPedido);
  assert.equal(texto.replace(/\u00a0/g, ' '), 'Carla tirou R$ 77,10 do pedido');
});

it('tells of no new dishes on paper where one was taken off, or the guests have moved', () => {
  const impressoes = [
    { mesa: 5, total: 182.6, soNovos: true },
    { mesa: 5, total: 172.7, soNovos: true },
    { mesa: 7, total: 172.7, soNovos: true },
    { mesa: 7, total: 172.7, soNovos: false },
    { mesa: 7, total: 179, soNovos: true },
  ] as ImpressaoDoPedido[];
  assert.deepEqual(comPapel(impressoes), [impressoes[0], impressoes[3], impressoes[4]]);
});
