/*
 * Checks the rating and the address as the header shows them to customers.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../../core/business-document/endereco';
import { enderecoDivulgado } from '../../core/business-document/endereco-divulgado';
import { notaMedia } from '../../history/nota-media';

it('shows the average rating with one decimal', () => {
  // Averages are in hundredths: 475 stands for 4.75 and reads "4,8". Object keys are strings,
  // hence the conversion below.
  const exemplos = { 475: '4,8', 450: '4,5', 437: '4,4', 500: '5,0' };
  for (const [media, texto] of Object.entries(exemplos)) assert.equal(notaMedia(Number(media)), texto);
});

it('tells the address, as far as it is known, unless the business keeps it to itself', () => {
  const rua = { ...novoEndereco(), logradouro: 'Rua das Flores', numero: '45', bairro: 'Centro' };
  // The spaces around the town check that it is trimmed.
  const endereco = { ...rua, cidade: ' Curitiba ', uf: 'PR' };
  assert.equal(enderecoDivulgado({ endereco }), 'Rua das Flores, 45 - Centro\nCuritiba/PR');
  assert.equal(enderecoDivulgado({ endereco: rua, divulgarEndereco: true }), 'Rua das Flores, 45 - Centro');
  // Only an explicit false hides the address; the first case leaves the setting out and still gets
  // it.
  assert.equal(enderecoDivulgado({ endereco, divulgarEndereco: false }), undefined);
  // Without a street nothing is shown, even though the town is known.
  assert.equal(enderecoDivulgado({ endereco: { ...endereco, logradouro: '' } }), undefined);
});
