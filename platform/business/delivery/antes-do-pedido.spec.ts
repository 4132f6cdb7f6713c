/*
 * Plays one scenario through a test kitchen: a member of the staff alters customers' addresses and
 * adds a fee, then orders going to those addresses are checked for the correction that names him.
 * The steps share one store and build on each other, because a change is told in a single order,
 * so their sequence matters.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { textoDaAlteracao, type Alteracao } from '../../../app/core/business-document/alteracao';
import type { Pedido } from '../../../app/orders/record/pedido';
import { orderOf, startKitchen } from '../../test/orders';

test('who of the staff has changed where an order will go, or what that costs, stands beside it, and in the first order that others send there', async (t) => {
  const server = await startKitchen({ config: { retirar: true } });
  t.after(() => server.stop());
  const { documents } = server.platform;
  const permissoes = { menu: [], pedidos: ['Cadastrar', 'Confirmar'] };
  // His menu is empty, yet he may add a neighbourhood that the table lacks, which the fee for
  // Longe relies on.
  documents.set('locais/centro/usuarios/leo', { uid: 'leo', nome: 'Leo', empresa: true, tipo: 'Garçom', permissoes });
  documents.set('locais/centro/taxas_entrega/centro', { id: 'centro', bairro: 'Centro', valor: 0 });
  const casa = { logradouro: 'Rua das Flores', numero: '45', bairro: 'Centro' };
  const outra = { ...casa, numero: '54' };
  // One has an account, the other one calls.
  const eva = { uid: 'eva', nome: 'Eva' };
  const ivo = { id: 'ivo', nome: 'Ivo' };
  documents.set('locais/centro/usuarios/eva', { ...eva, tipo: 'Cliente', enderecos: [casa] });
  documents.set('locais/centro/usuarios/ivo', { ...ivo, tipo: 'Cliente', enderecos: [casa] });

  const leoMuda = async (cliente: string, endereco: typeof casa) =>
    assert.equal(await server.update('leo', `locais/centro/usuarios/${cliente}`, { enderecos: [endereco] }), 'ok');
  /** Answers what the order tells of its address. Before it is a delivery, it is to be fetched. */
  const pedir = async (quem: string, cliente: object, endereco_entrega: typeof casa) => {
    const caminho = `locais/centro/pedidos/${documents.newId()}`;
    const pedido = { cliente, cliente_solicitou: quem === 'eva', forma_pagamento: 'Dinheiro' };
    assert.equal(await server.set(quem, caminho, orderOf(quem, 10, pedido)), 'ok');
    // The destination is still empty after the first update and appears with the second; that
    // transition makes the duty look for changes to tell.
    for (const mudanca of [{ status: 'Novo' }, { tipo: 'Entregar', endereco_entrega }]) {
      assert.equal(await server.update(quem, caminho, mudanca), 'ok');
    }
    // The duty writes this field only when there is something to tell, hence the empty default.
    const { correcoes = [] } = documents.get<Pedido>(caminho)!;
    return correcoes.filter(({ oQue }) => oQue === 'endereco').map(({ nome, era }) => `${nome}: ${era}`);
  };

  await leoMuda('eva', outra);
  assert.deepEqual(await pedir('eva', eva, outra), ['Leo: Rua das Flores, 45 - Centro']);
  // The first order has used up the note, so the same address is not told twice.
  assert.deepEqual(await pedir('eva', eva, outra), []);
  await leoMuda('ivo', outra);
  assert.deepEqual(await pedir('ana', ivo, outra), ['Leo: Rua das Flores, 45 - Centro']);
  // He is named as whoever has entered it.
  await leoMuda('ivo', casa);
  // Leo has to go first: his order uses up the note about the move back to 45 without showing it,
  // since he enters it himself, and ana's then finds nothing left.
  for (const quem of ['leo', 'ana']) assert.deepEqual(await pedir(quem, ivo, casa), [], quem);

  const longe = { id: 'longe', bairro: 'Longe', valor: '0,01' };
  assert.equal(await server.set('leo', 'locais/centro/taxas_entrega/longe', longe), 'ok');
  const notas = (registro: string) =>
    documents
      .find<Alteracao>(`locais/centro/${registro}/alteracoes`)
      .map((nota) => textoDaAlteracao(nota).replaceAll('\u00a0', ' '));
  assert.deepEqual(notas('taxas_entrega/longe'), ['Leo acrescentou Longe R$ 0,01']);
  assert.deepEqual(notas('usuarios/eva'), ['Leo mudou Rua das Flores, 45 - Centro para Rua das Flores, 54 - Centro']);
});
