/*
 * Runs `avisoDoMenu` over a table in which each row starts with the expected text and goes on with
 * the arguments of the call. Joining the lines with a comma checks their order as well as their
 * words.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { avisoDoMenu } from './aviso-do-menu';

/**
 * Has no `fimPausa`, hence "em breve" in the last row.
 */
const pausado = { id: 'turno', inicio: null, status: 'Fechado', pausado: true } as const;

it('says whether the business takes orders, and for when it can be asked for one', () => {
  const casos: [aviso: string, ...situacao: Parameters<typeof avisoDoMenu>][] = [
    ['Estamos fechados, Vamos abrir hoje - 18:00', null, 'hoje - 18:00', false],
    // On a Saturday night, when the next opening is one of another week.
    ['Estamos fechados, Agende seu pedido!', null, undefined, true],
    ['Não estamos recebendo pedidos no momento, Retornaremos em breve', pausado, 'hoje - 18:00', true],
  ];
  for (const [aviso, ...situacao] of casos) assert.equal(avisoDoMenu(...situacao).join(', '), aviso);
});
