/*
 * Checks how lerEndereco splits a typed address into street, door and neighbourhood, above all
 * where a number belongs to the street's name.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerEndereco } from './texto-da-busca';

it('tells the door from the street in an address that nobody has found', () => {
  const casos: [texto: string, logradouro: string, numero?: string, bairro?: string][] = [
    ['Rua Nova 77', 'Rua Nova', '77'],
    ['Rua Nova, 77B, Centro', 'Rua Nova', '77B', 'Centro'],
    ['Rua Nova, Centro, Curitiba', 'Rua Nova', undefined, 'Centro'],
    ['Rua 15', 'Rua 15'],
    ['Rua 15, 30', 'Rua 15', '30'],
    ['av. Sete de Setembro 1200', 'av. Sete de Setembro', '1200'],
    ['Rua 15 de Novembro', 'Rua 15 de Novembro'],
  ];
  for (const [texto, ...esperado] of casos) {
    const { logradouro, numero, bairro } = lerEndereco(texto);
    // Indexing pads short cases with undefined, so "Rua 15" must yield neither a door nor a
    // neighbourhood.
    assert.deepEqual([logradouro, numero, bairro], [esperado[0], esperado[1], esperado[2]], texto);
  }
});
