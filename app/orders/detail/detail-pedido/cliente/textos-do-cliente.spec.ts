import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../../../../core/business-document/endereco';
import { novoPedido, type Pedido } from '../../../pedido';
import { celular, getEndereco, msgTaxa } from './textos-do-cliente';

it('writes an address with what is known of it', () => {
  const completo = {
    ...novoEndereco(),
    logradouro: 'Rua das Acácias',
    numero: '210',
    complemento: ' ap 4 ',
    bairro: 'Batel ',
    cidade: 'Curitiba',
    uf: 'PR',
    referencia: 'portão azul',
  };
  assert.deepEqual(getEndereco(completo), ['Rua das Acácias, 210 - ap 4 - Batel', 'Curitiba/PR', 'portão azul']);
  assert.deepEqual(getEndereco({ ...completo, complemento: ' ', cidade: null, uf: null, referencia: '' }), [
    'Rua das Acácias, 210 - Batel',
  ]);
});

it('dials a number without its mask', () => {
  assert.equal(celular('(41) 99999-8888'), '41999998888');
});

it('tells the customer how it stands with a delivery without a fee', () => {
  const nota = (outros: Partial<Pedido>) => msgTaxa({ ...novoPedido(), st_entrega: 'novoBairro', ...outros });
  assert.equal(nota({ status: 'Novo' }), 'Vamos verificar se conseguiremos entregar no seu bairro');
  assert.equal(nota({ status: 'Rejeitado' }), 'Infelizmente não conseguimos te atender!');
  assert.equal(nota({ status: 'Confirmado', st_entrega: 'novoOk' }), undefined);
});
