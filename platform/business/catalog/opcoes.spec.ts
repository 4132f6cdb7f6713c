/*
 * Checks that a change to an option group, or to an item on its own, reaches the copies inside
 * 1000 products. Half of these offer both items of the group and half only one, and the test
 * expects this difference to survive each change. Writes go through the manager, then the
 * timetable runs until the products have settled, and only then are the distinct results compared.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { addManager } from '../../test/people';
import { TestPlatform } from '../../test/test-platform';

const PRODUTOS = 1000;
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  const { documents } = server.platform;
  documents.set('locais/centro', { id: 'centro' });
  addManager(server, 'centro', 'ana');
  const item = (id: string, preco: string) => ({ id, nome: id, preco, on: true });
  const borda = {
    id: 'borda',
    nome: 'Borda',
    qnt: 1,
    on: true,
    itens: [item('catupiry', '9,00'), item('cheddar', '9,00')],
  };
  documents.set('locais/centro/opcoes_produto/borda', borda);
  documents.set('locais/centro/itens_opcao/cheddar', item('cheddar', '9,00'));
  documents.together(() => {
    for (let i = 0; i < PRODUTOS; i++) {
      const outra = { id: 'molho', nome: 'Molho', itens: [item('tartaro', '1,00')] };
      // Even products offer only catupiry, odd ones catupiry and cheddar. The copy has its own
      // `ordem` and comes second, after a group that nothing here changes.
      const copia = { ...borda, ordem: 1, itens: i % 2 ? borda.itens : [borda.itens[0]] };
      documents.set(`locais/centro/produtos/${i}`, { on: true, aceitaOpcoes: true, opcoes: [outra, copia] });
    }
  });
});

after(() => server.stop());

const gravar = async (caminho: string, mudancas: object) => {
  assert.equal(await server.update('ana', `locais/centro/${caminho}`, { ...mudancas }), 'ok');
  assentar();
};
/** "Borda: catupiry 9,00, cheddar 9,00 (off)" for each kind of product that there is. */
const opcoes = () => {
  // The first group is cut off, and the set folds 1000 products into the few texts that differ. A
  // product left without the followed group yields an empty text.
  const produtos = server.platform.documents.find<{ opcoes: Grupo[] }>('locais/centro/produtos');
  const texto = ({ nome, itens }: Grupo) =>
    `${nome}: ${itens.map(({ id, preco, on }) => `${id} ${preco}${on ? '' : ' (off)'}`).join(', ')}`;
  return [...new Set(produtos.map((produto) => produto.opcoes.slice(1).map(texto).join()))].sort();
};
interface Grupo {
  nome: string;
  itens: { id: string; preco: string; on: boolean }[];
}

function assentar(): void {
  // 1000 / 50 is 20, and counting from 0 up to 20 makes 21 rounds.
  for (let i = 0; i <= PRODUTOS / 50; i++) server.platform.timetable.runAll();
}

test('products follow their option groups, and each goes on offering what it did', async () => {
  const itens = [
    { id: 'nutella', nome: 'Nutella', preco: '12,00' },
    { id: 'cheddar', nome: 'Cheddar', preco: '10,00', on: true },
    { id: 'catupiry', nome: 'Catupiry', preco: '9,50', on: true },
  ];
  // Nutella is new to the group, and no product is expected to take it up; the others get the new
  // name and prices.
  await gravar('opcoes_produto/borda', { nome: 'Bordas', itens });
  assert.deepEqual(opcoes(), ['Bordas: catupiry 9,50', 'Bordas: catupiry 9,50, cheddar 10,00']);

  // This travels in two hops: from the item to the group that holds it, then from the group to the
  // products.
  await gravar('itens_opcao/cheddar', { on: false });
  assert.deepEqual(opcoes(), ['Bordas: catupiry 9,50', 'Bordas: catupiry 9,50, cheddar 10,00 (off)']);
  await gravar('itens_opcao/cheddar', { on: true });
  assert.deepEqual(opcoes(), ['Bordas: catupiry 9,50', 'Bordas: catupiry 9,50, cheddar 10,00']);

  assert.equal(await server.remove('ana', 'locais/centro/opcoes_produto/borda'), 'ok');
  assentar();
  assert.deepEqual(opcoes(), ['']);
});
