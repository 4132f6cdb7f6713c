/*
 * Checks when a customer's number is shown plainly and when it is marked as unconfirmed.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Usuario } from '../accounts/usuario';
import { celularDito } from './cliente-conhecido';

it('tells the number of a customer from one that somebody has only typed', () => {
  const celular = '(41) 98888-7777';
  const casos: [quem: string, cliente: Usuario, dito: string][] = [
    ['entered by the staff', { id: 'a' }, celular],
    ['signs in by it', { uid: 'a', celularConfirmado: true }, celular],
    ['has ordered', { uid: 'a', qntPedidos: 1 }, celular],
    ['has ordered under another one', { uid: 'a', qntPedidos: 1, celularNovo: true }, `${celular} (não confirmado)`],
    ['has only signed up', { uid: 'a', qntPedidos: 0 }, `${celular} (não confirmado)`],
  ];
  // The number is laid over every case, so the table holds only the fields that decide; `quem`
  // names the case that fails.
  for (const [quem, cliente, dito] of casos) assert.equal(celularDito({ ...cliente, celular }), dito, quem);
});
