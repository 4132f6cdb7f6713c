/*
 * Checks the two staff warnings for a delivery marked as too far, where a measured distance leads
 * to the limit and a missing one to a request to check.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../../../../core/business-document/endereco';
import type { Local } from '../../../../core/business-document/local';
import { novoPedido } from '../../../record/pedido';
import { avisoDaEntrega } from './textos-da-situacao';

it('tells the staff what it decides on: a long way, or one that only the customer has measured', () => {
  const local = { taxaPorKm: { distanciaMax: 6 } } as Local;
  // Status, type and `st_entrega` must all match, or no warning is due. The distance itself is
  // never compared with the limit: 7.5 only counts as known, so the text names 6km, while null
  // returns before the limit is read.
  const aviso = (distancia: number | null) => {
    const entrega = { tipo: 'Entregar', st_entrega: 'distanciaMaior', status: 'Novo' } as const;
    const pedido = { ...novoPedido(), ...entrega, endereco_entrega: { ...novoEndereco(), distancia } };
    return avisoDaEntrega(pedido, { equipe: true, cliente: false }, local);
  };
  assert.equal(aviso(7.5), 'Distância de entrega maior que 6km !');
  assert.equal(aviso(null), 'A distância não foi confirmada. Confira o endereço e a taxa !');
});
