/*
 * Pins down that case, accents and outer spaces do not matter, while an unlisted short form such
 * as 'Master' gets the neutral picture.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { bandeiraDaMaquininha } from './bandeira-da-maquininha';

it('finds the picture of a brand however the business has spelt it', () => {
  const exemplos = {
    ' Visa ': 'visa',
    'VR Refeição': 'vr-refeicao',
    'Ticket alimentaçao': 'ticket',
    Master: 'no-image',
  };
  for (const [nome, arquivo] of Object.entries(exemplos)) assert.equal(bandeiraDaMaquininha(nome), arquivo);
});
