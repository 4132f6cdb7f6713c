/*
 * Checks that the value stored for a choice, the label of the button and the success text agree,
 * by running each case through all three functions.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { quandoEnviar, type EscolhaDeEnvio } from '../quando-enviar';
import { textoDoBotao, textoDoSucesso } from './textos-do-envio';

it('says how each message will be sent, and stores it so', () => {
  const casos: [EscolhaDeEnvio, boolean, string, string, string][] = [
    ['umaVez', false, 'agora', 'Enviar agora', 'A mensagem será enviada agora mesmo!'],
    [
      'nuncaPediu',
      true,
      'nuncaPediuAgendada',
      'Salvar e agendar envio',
      'A mensagem será enviada na data e hora que você agendou para os clientes que nunca fizeram pedido!',
    ],
    ['niver', true, 'niver', 'Salvar e programar envio', 'A mensagem será enviada no dia do aniversário dos clientes!'],
  ];
  // `niver` comes with `agendar` on to show that the flag changes nothing for an occasion that
  // can't be scheduled.
  for (const [escolha, agendar, guardado, botao, sucesso] of casos) {
    assert.equal(quandoEnviar(escolha, agendar), guardado);
    assert.deepEqual([textoDoBotao({ escolha, agendar }), textoDoSucesso({ escolha, agendar })], [botao, sucesso]);
  }
  // Editing has its own wording for birthdays: "na data de aniversário" instead of "no dia do
  // aniversário".
  const editada = textoDoSucesso({ escolha: 'niver', agendar: false, editando: true });
  assert.equal(editada, 'A mensagem foi editada e será enviada na data de aniversário dos clientes!');
});
