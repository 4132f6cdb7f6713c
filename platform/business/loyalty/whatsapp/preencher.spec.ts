/*
 * Checks by example how placeholders are filled, names cut down and greetings chosen by the hour,
 * without a server or a clock.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { preencher, primeiroNome, saudacao } from './preencher';

test('an answer is filled in, and reads well without what is not known', () => {
  const casos: [string, Record<string, string>, string][] = [
    ['Até mais {{nome}} 👋', { nome: 'Rui' }, 'Até mais Rui 👋'],
    ['Até mais {{nome}} 👋', {}, 'Até mais 👋'],
    ['{{nome}}, não encontrei nenhum pedido.', {}, 'Não encontrei nenhum pedido.'],
    ['Ligue: \n📞 {{telefone1}} \n📞 {{telefone2}}', { telefone1: '(41) 3333' }, 'Ligue: \n📞 (41) 3333 '],
    ['{{saudacao}}!\n\nTudo bem?', { saudacao: 'boa noite' }, 'Boa noite!\n\nTudo bem?'],
  ];
  for (const [mensagem, valores, texto] of casos) assert.equal(preencher(mensagem, valores), texto);
  assert.deepEqual(['Rui Alves', ' 🌻 Ana', 'site.com/premio'].map(primeiroNome), ['Rui', 'Ana', 'sitecompremio']);
  // These hours are edges: '04:59' sorts before '05:00' as text, so it is still night, while
  // '12:00' and '18:00' already belong to the part of the day that they begin.
  assert.deepEqual(['04:59', '05:00', '12:00', '18:00'].map(saudacao), [
    'boa noite',
    'bom dia',
    'boa tarde',
    'boa noite',
  ]);
});
