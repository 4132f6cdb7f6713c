/*
 * Checks how chat lines are merged and dated, which messages count as unread for each side, and
 * which signs are escaped. The messages are built by one helper and shared between the tests.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { MensagemChat } from '../chat';
import { comMarcacao } from './com-marcacao';
import { linhasDoChat, naoLidas } from './linhas-do-chat';

/**
 * Without `quando` it has no `criadaEm`, like a message still on its way. `outros` comes last and
 * overrides the defaults.
 */
const mensagem = (id: string, quando?: string, outros: Partial<MensagemChat> = {}): MensagemChat => ({
  id,
  conteudo: id,
  isCliente: true,
  ...(quando && { criadaEm: Timestamp.fromDate(new Date(`${quando}:00-03:00`)) }),
  ...outros,
});
/**
 * Two minutes before the answer below, yet on another day. In UTC both fall on 6 April, so days
 * counted there would lose a heading.
 */
const assunto = mensagem('p', '2024-04-05T23:59', { isCliente: undefined, pedidoId: 'p' });
const resposta = mensagem('r', '2024-04-06T00:01', { isCliente: false });

it('names each day once, and what is still on its way once, below the rest', () => {
  const chegaram = [mensagem('a', '2024-03-05T09:07'), mensagem('b', '2024-03-05T21:00'), assunto, resposta];
  // b is in both lists and must appear once, with the hour of the arrived one; c has neither day
  // nor hour.
  const linhas = linhasDoChat(chegaram, [mensagem('b'), mensagem('c')], false);
  assert.deepEqual(
    linhas.map(({ mensagem, dia, hora, lado }) => [mensagem.id, dia, hora, lado]),
    [
      ['a', '05/03/2024', '09:07', 'propria'],
      ['b', undefined, '21:00', 'propria'],
      ['p', '05/04/2024', '23:59', 'assunto'],
      ['r', '06/04/2024', '00:01', 'outra'],
      ['c', undefined, '', 'propria'],
    ],
  );
});

it('leaves to each side what the other one has written; lines about orders are read by the customer', () => {
  const ids = (equipe: boolean) => naoLidas([mensagem('a'), assunto, resposta], equipe).map(({ id }) => id);
  assert.deepEqual([ids(true), ids(false)], [['a'], ['p', 'r']]);
});

it('keeps words that only look like HTML', () => {
  // `a<b` is escaped although b is a permitted tag, because no `>` closes it.
  const casos = {
    'Dois <sem cebola> e <b>um</b> com': 'Dois &lt;sem cebola> e <b>um</b> com',
    'a<b': 'a&lt;b',
    '<img src=x>': '&lt;img src=x>',
  };
  for (const [texto, esperado] of Object.entries(casos)) assert.equal(comMarcacao(texto), esperado);
});
