/*
 * Pins the intention that each sample message must yield, including none at all for a meaningless
 * one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { intencaoDe } from './intencao';

test('the bot knows what a customer writes about', () => {
  // Several samples fit more than one pattern and so guard their order: "que horas chega meu
  // pedido" also fits `horario` and `pedir`, yet must give `acompanhar`.
  const casos: [string, string | undefined][] = [
    ['Oi, boa tarde', 'cumprimentar'],
    ['Bom dia! Qual o horário de funcionamento?', 'horario'],
    ['Vocês estão ABERTOS hoje?', 'aberto'],
    ['quero cancelar meu pedido', 'cancelar'],
    ['Aceitam pix?', 'pagamento'],
    ['vocês entregam no Batel?', 'entrega'],
    ['Quanto custa a calabresa?', 'cardapio'],
    ['Cadê minha pizza?', 'acompanhar'],
    ['que horas chega meu pedido', 'acompanhar'],
    ['meu pedido veio errado', 'atendente'],
    ['Fazem entrega?', 'entrega'],
    ['o link não abre', 'cardapio'],
    ['Me manda o cardápio', 'cardapio'],
    ['Quero fazer um pedido', 'pedir'],
    ['Muito obrigada!', 'agradecer'],
    ['asdf', undefined],
  ];
  // The text is passed as the failure message, to show which sample broke.
  for (const [texto, intencao] of casos) assert.equal(intencaoDe(texto), intencao, texto);
});
