/*
 * Checks who sees whom in the staff list. The test hands its own platform accounts to
 * `membrosVisiveis` in place of the default, so nothing depends on the real ones, and compares the
 * names in their sorted order.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { membrosVisiveis } from './membros-visiveis';

const contas = { administrador: 'adm@plataforma.com', suporte: 'suporte@plataforma.com', dominio: '' };
const membros = [
  { nome: 'Émile', email: null },
  { nome: 'Adm', email: contas.administrador },
  { nome: 'Suporte', email: contas.suporte },
  { nome: 'Ana', email: 'ana@cantina.com' },
  { nome: 'Zeca', email: 'zeca@cantina.com' },
];
const vistosPor = (email: string | null, administrador = false, plataforma = contas) =>
  membrosVisiveis(membros, { email, administrador }, plataforma).map(({ nome }) => nome);

it('shows the accounts of whoever runs the platform only to each other', () => {
  // Being an administrator is not enough: Ana's address is no platform account, so both of those
  // stay hidden.
  assert.deepEqual(vistosPor('ana@cantina.com', true), ['Ana', 'Émile', 'Zeca']);
  // Support lacks the administrator flag, so it sees itself but not Adm.
  assert.deepEqual(vistosPor(contas.suporte), ['Ana', 'Émile', 'Suporte', 'Zeca']);
  assert.deepEqual(vistosPor(contas.administrador, true), ['Adm', 'Ana', 'Émile', 'Suporte', 'Zeca']);
  // A platform without such accounts hides nobody, not even a member without an address.
  const semContas = { administrador: '', suporte: '', dominio: '' };
  assert.equal(vistosPor(null, false, semContas).length, membros.length);
});
