/*
 * Stores three records through colecaoDe in a test shop and checks the order in which they are
 * read back.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { orderBy } from 'firebase/firestore';
import { Shop } from '../../../test/shop';
import { colecaoDe } from './colecao';

interface Ingrediente {
  id: string;
  nome: string;
  ordem?: number;
}

let shop: Shop;
let ingredientes: ReturnType<typeof colecaoDe<Ingrediente>>;

before(async () => {
  shop = await Shop.open();
  const permissoes = { menu: ['Ingredientes' as const], pedidos: [] };
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  ingredientes = colecaoDe(localService, 'ingredientes');
});
after(() => shop.close());

it('stores a new order of the records as a whole or not at all', async () => {
  const [anis, bacon, coentro] = await Promise.all(
    ['Anis', 'Bacon', 'Coentro'].map((nome) => ingredientes.cadastrar({ nome })),
  );
  // None has an `ordem` yet, so all three are written: 0, 1 and 2.
  await ingredientes.ordenar([coentro!, anis!, bacon!]);
  const nomes = async () => (await ingredientes.listarUmaVez(orderBy('ordem'))).map(({ nome }) => nome);
  assert.deepEqual(await nomes(), ['Coentro', 'Anis', 'Bacon']);
  await ingredientes.excluir(bacon!.id);
  // The update of the deleted record fails and takes the whole batch with it. Had Anis moved to 0
  // and Coentro to 2, the next reading would begin with Anis.
  await assert.rejects(ingredientes.ordenar([anis!, bacon!, coentro!]));
  assert.deepEqual(await nomes(), ['Coentro', 'Anis']);
});
