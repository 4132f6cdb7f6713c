// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoLocal, type Local } from '../../../core/business-document/local';
import { atualizarNaoEditados, editados } from '../../../core/forms/edicao';
import { criarFormularioDoNegocio, emCampos, paraLocal, unirOEditado } from './formulario-do-negocio';
import { cartoesSemBandeira, problemaAoSalvar } from './problema-ao-salvar';

/**
 * Mixes the stored shapes on purpose: one PIX key is a bare string and the other an object, and 'A
 * prazo' is a way to pay that formasQuePodeAceitar does not offer.
 */
const cantina: Local = {
  ...novoLocal(),
  nome: 'Cantina',
  telefone1: '(41) 3333-0000',
  fps: ['Dinheiro', 'Pix', 'A prazo'],
  chavesPix: ['cantina@pix.com', { chave: '41999990000', taxa: 1.5 }],
  cartoes: ['Crédito'],
  tipoCartoes: [{ tipo: 'Crédito', bandeiras: [{ nome: 'Visa', diasReceber: 30, taxa: 2 }] }],
};

/**
 * Fills the form as the page does with its first document. No control is marked dirty by it, so
 * editados finds nothing to write.
 */
function abrir(local = cantina) {
  const form = criarFormularioDoNegocio();
  atualizarNaoEditados(form, emCampos(local));
  return form;
}

it('writes what was edited, and keeps ways to pay that cannot be chosen here', () => {
  const form = abrir();
  assert.equal(form.getRawValue().nomeApp, 'Cantina');
  assert.deepEqual(paraLocal(editados(form), cantina), {});
  const { fps, chavesPix } = form.controls;
  fps.setValue(['Dinheiro']);
  // setValue alone does not mark a control as edited, so the tests do it by hand, as the user's
  // input would.
  fps.markAsDirty();
  chavesPix.setValue(chavesPix.value!.slice(0, 1));
  chavesPix.markAsDirty();
  // Pix was offered and left out, so it goes; 'A prazo' was not offered, so it comes back from the
  // stored list. The bare string key is written as an object with taxa 0.
  assert.deepEqual(paraLocal(editados(form), cantina), {
    fps: ['Dinheiro', 'A prazo'],
    chavesPix: [{ chave: 'cantina@pix.com', taxa: 0 }],
  });
});

it('joins the ways to pay that two people choose at the same time', () => {
  const form = abrir();
  const { cartoes, fps } = form.controls;
  fps.setValue(['Dinheiro', 'Maquininha de cartão']);
  fps.markAsDirty();
  cartoes.setValue(['Débito']);
  cartoes.markAsDirty();
  // Against the first document, one person drops Pix and adds the card machine, while the other
  // drops 'A prazo' and adds payment in the app. Both removals and both additions have to survive.
  unirOEditado(form, cantina, {
    ...cantina,
    fps: ['Dinheiro', 'Pix', 'Pagamento online no celular'],
    cartoes: ['Crédito', 'Refeição'],
  });
  assert.deepEqual(fps.value, ['Dinheiro', 'Maquininha de cartão', 'Pagamento online no celular']);
  assert.deepEqual(cartoes.value, ['Débito', 'Refeição']);
});

it('asks only for what the choices call for', () => {
  const form = abrir();
  const { cartoes, config, fps } = form.controls;
  assert.ok(form.valid);
  // No kind of card is needed as long as the card machine is not among the ways to pay.
  cartoes.setValue([]);
  assert.ok(form.valid);
  fps.setValue(['Maquininha de cartão']);
  assert.ok(!form.valid);
  cartoes.setValue(['Débito']);
  // Selling on credit now asks for configPrazo, which is still null.
  config.controls.vendaPrazo.setValue(true);
  assert.ok(!form.valid);
  // 100 is the highest number of days allowed, and the two days of the month stay empty because
  // billing by order does not ask for them.
  config.patchValue({ configPrazo: 'cobrarPorPedido', qntDiasCobrarPedido: 100 });
  assert.ok(form.valid);
  // 32 is over the limit of 31. Once vendaPrazo is off, it no longer counts.
  config.patchValue({ configPrazo: 'diaFaturamento', diaFaturamentoPrazo: 32, diaFechamento: 1 });
  assert.ok(!form.valid);
  config.controls.vendaPrazo.setValue(false);
  assert.ok(form.valid);
});

it('says what is missing beyond single fields', () => {
  const campos = abrir().getRawValue();
  // Each entry after the first changes one thing in a form that can be saved, so the messages
  // below match by position.
  const problemas = [
    campos,
    { ...campos, instagram: '@cantina' },
    { ...campos, facebook: 'www.facebook.com/cantina' },
    { ...campos, chavesPix: [] },
    { ...campos, bandeiras: { ...campos.bandeiras, Crédito: [] } },
  ].map(problemaAoSalvar);
  assert.deepEqual(problemas, [
    undefined,
    'Digite somente o nome do seu Instagram.',
    'Digite somente o nome do seu Facebook.',
    'Adicione chave Pix!',
    'Há cartões sem bandeiras adicionadas.',
  ]);
  // A kind of card that never had a brand is in order.
  assert.deepEqual(cartoesSemBandeira({ ...campos, cartoes: ['Débito'] }), []);
});
