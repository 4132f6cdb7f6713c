/*
 * Signs people up against a test shop and reads back the stored document, to show what a sign-up
 * may change. One shop is opened before the tests and closed after them, and both sign-ups run in
 * it, one for a known customer and one for a member of staff.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../../test/shop';
import { CadastroService } from './cadastro.service';
import type { Usuario } from '../usuario';
import { UsuarioService } from '../usuario.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

/** Signs up somebody whom the business knows like this already; answers what it knows then. */
async function cadastrar(conhecido: Usuario, dados: Usuario): Promise<Usuario> {
  const { nuvem, localService, authService } = await shop.enter(conhecido);
  const guardado = () => shop.platform.documents.get<Usuario>(`locais/cantina/usuarios/${authService.uid}`)!;
  const cadastro = new CadastroService(authService, new UsuarioService(nuvem, localService));
  // For staff `salvar` has to reject. The document is read afterwards all the same, so that the
  // test can show it was left as it was.
  if (conhecido.empresa) await assert.rejects(cadastro.salvar(dados, 'email'));
  else await cadastro.salvar(dados, 'email');
  return guardado();
}

it('keeps what the business knows of a person who signs up, and leaves its staff alone', async () => {
  // The null phone is filtered out before writing, so the stored number stays. No `tipo` was
  // known, so 'Cliente' and the tag are added.
  const bia = await cadastrar({ celular: '(41) 99999-8888', score: 50 }, { nome: 'Bia Reis', celular: null });
  assert.deepEqual(
    [bia.nome, bia.celular, bia.score, bia.tipo, bia.tag],
    ['Bia Reis', '(41) 99999-8888', 50, 'Cliente', 'email'],
  );
  // A known `tipo` of the team makes the sign-up fail before anything is written, so 'Rui Lima'
  // never reaches the document.
  const rui = await cadastrar({ nome: 'Rui', tipo: 'Garçom', empresa: true }, { nome: 'Rui Lima' });
  assert.deepEqual([rui.nome, rui.tipo], ['Rui', 'Garçom']);
});
