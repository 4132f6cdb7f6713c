/*
 * Builds a table from two customers with `tabela` and `COLUNAS`, and checks where the optional
 * columns land.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoEndereco } from '../../core/business-document/endereco';
import { tabela } from '../../core/export/tabela';
import { COLUNAS } from './planilha-dos-clientes';

it('has the first three addresses, and what some customers lack behind what all have', () => {
  const rua = (logradouro: string) => ({ ...novoEndereco(), logradouro });
  const { colunas, linhas } = tabela(
    [
      { nome: 'Rui', enderecos: [rua('Rua A')] },
      { nome: 'Ivo', score: 3, enderecos: ['B', 'C', 'D', 'E'].map(rua) },
    ],
    COLUNAS,
  );
  const titulos = colunas.map(({ titulo }) => titulo);
  assert.deepEqual(titulos.slice(6, 9), ['Data Nascimento', 'Logradouro 1', 'Número 1']);
  // Seven fixed columns fill 0 to 6. Rui brings the ten of address 1, 7 to 16, before Ivo brings
  // his score at 17.
  assert.deepEqual(titulos.slice(16, 19), ['Longitude 1', 'Fidelidade Cashback', 'Logradouro 2']);
  assert.deepEqual(titulos.at(-1), 'Longitude 3');
  assert.deepEqual(linhas[1]![titulos.indexOf('Logradouro 3')]?.valor, 'D');
});
