/*
 * Checks the choice of first page as a table of cases, then the reading of the staff login from an
 * address. Each case names only what differs from a plain visitor, so a row shows which condition
 * decides.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaConfigLocal } from '../core/business-document/config-local';
import { pedeLoginDaEmpresa } from '../shell/pede-login-da-empresa';
import { primeiraPagina, type Chegada } from './primeira-pagina';
import type { Usuario } from './usuario';

const membro: Usuario = { uid: 'ana', empresa: true, tipo: 'Garçom' };
const cliente: Usuario = { uid: 'maria', tipo: 'Cliente' };
/**
 * Has both a store link and the welcome setting; podeDarBoasVindas needs the two together.
 */
const comAplicativo = { linkIos: 'https://loja', config: { ...novaConfigLocal(), exibeBemVindo: true } };

/**
 * With these defaults no condition applies, and the result is HomePage.
 */
const visitante: Chegada = {
  usuario: null,
  anonimo: false,
  pedeLogin: false,
  aparelhoDaEquipe: false,
  instalado: false,
  local: {},
  voltaDoGoogle: false,
  mesa: false,
};

it('sends the staff to the orders, new visitors to the welcome page, and customers to the menu', () => {
  // Rows that combine conditions pin their order: a staff member goes to the orders even when the
  // address asks for the login, and a staff device beats the welcome page.
  const casos: [esperada: string, chegada: Partial<Chegada>][] = [
    ['HomePage', {}],
    ['PedidosPage', { usuario: membro, pedeLogin: true }],
    ['LoginEmpresaPage', { pedeLogin: true, local: comAplicativo }],
    ['LoginEmpresaPage', { pedeLogin: true, usuario: cliente }],
    ['BemvindoPage', { local: comAplicativo }],
    ['HomePage', { local: comAplicativo, mesa: true }],
    ['LoginEmpresaPage', { local: comAplicativo, aparelhoDaEquipe: true }],
    ['LoginEmpresaPage', { aparelhoDaEquipe: true }],
    ['HomePage', { local: comAplicativo, instalado: true }],
    ['HomePage', { local: comAplicativo, usuario: cliente }],
    ['HomePage', { local: comAplicativo, anonimo: true }],
    ['HomePage', { local: comAplicativo, voltaDoGoogle: true }],
    ['HomePage', { local: { ...comAplicativo, linkIos: undefined } }],
  ];
  for (const [esperada, chegada] of casos) {
    // The spread is shallow, so a case's `local` replaces the default one whole.
    assert.equal(primeiraPagina({ ...visitante, ...chegada }), esperada, JSON.stringify(chegada));
  }
});

it('reads the wish for the staff login from the address', () => {
  const pede = (search: string, hash = '') => pedeLoginDaEmpresa({ search, hash });
  // The encoded blank after 'true' is tolerated, another value is not, and the hash route alone is
  // enough.
  assert.deepEqual([pede('?empresa=true%20'), pede('?empresa=sim'), pede('', '#/login-empresa')], [true, false, true]);
});
