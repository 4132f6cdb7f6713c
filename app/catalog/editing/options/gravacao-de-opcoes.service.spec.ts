/*
 * Runs GravacaoDeOpcoes against a test shop and checks what ends up stored in groups and products.
 * The shop is opened once and shared by the tests, so what one of them stores is still there for
 * the next, and each works with group ids of its own. Groups and items are stored through the
 * collections, products straight into the platform's documents.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../../../test/shop';
import { colecaoDe } from '../../../core/data/colecao';
import type { ItemOpcao, OpcaoProduto, Produto } from '../../produto';
import { GravacaoDeOpcoes } from './gravacao-de-opcoes.service';

let shop: Shop;
let gravacao: GravacaoDeOpcoes;
let colecoes: ReturnType<typeof abrirColecoes>;

before(async () => {
  shop = await Shop.open();
  const permissoes = { menu: ['Opções no Produto' as const], pedidos: [] };
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  // The first local that is not empty has to arrive before the service and the collections are put
  // to use.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  gravacao = new GravacaoDeOpcoes(localService);
  colecoes = abrirColecoes(localService);
});
after(() => shop.close());

function abrirColecoes(localService: Parameters<typeof colecaoDe>[0]) {
  return {
    grupos: colecaoDe<OpcaoProduto>(localService, 'opcoes_produto'),
    itens: colecaoDe<ItemOpcao>(localService, 'itens_opcao'),
    produtos: colecaoDe<Produto>(localService, 'produtos'),
  };
}

/**
 * Items cost 5,00 unless a test says otherwise, so any other price in a result can be traced to
 * the line that set it.
 */
const item = (id: string, preco = '5,00'): ItemOpcao => ({ id, nome: id, preco, on: true });
const grupo = (id: string, itens: ItemOpcao[], sabor = false): OpcaoProduto => {
  return { id, nome: id, obrigatorio: true, qnt: 1, qntMin: 1, sabor, on: true, itens };
};
const produto = (id: string, opcoes: OpcaoProduto[]) => ({ id, nome: id, preco: '9,00', on: true, opcoes }) as Produto;
/** Whoever keeps the options may not make products. */
const guardarProdutos = (produtos: Produto[]) => {
  for (const guardado of produtos) {
    shop.platform.documents.set(`locais/cantina/produtos/${guardado.id}`, { ...guardado });
  }
};
/** "ovo 5,00 | alho 2,00" */
const lerItens = async (id: string) => {
  const { itens } = (await colecoes.grupos.buscarPorIdUmaVez(id))!;
  return itens!.map(({ nome, preco }) => `${nome} ${preco}`).join(' | ');
};

it('keeps what another manager has done to the other items of a group', async () => {
  // Both items cost 5,00 when the editing began. Meanwhile the stored group has got alho at 2,00
  // and a new sal. The person adds mel and raises ovo to 6,00 but leaves alho alone, so alho keeps
  // the stored 2,00 and sal stays, at the end.
  const lidos = [item('ovo'), item('alho')];
  await colecoes.grupos.salvarTodos([grupo('extra', [item('ovo'), item('alho', '2,00'), item('sal')])]);
  await gravacao.salvar(grupo('extra', [item('mel'), item('ovo', '6,00'), item('alho')]), [], lidos);
  assert.equal(await lerItens('extra'), 'mel 5,00 | ovo 6,00 | alho 2,00 | sal 5,00');
});

it('puts a group into all the chosen products or into none', async () => {
  const ids = Array.from({ length: 300 }, (_, i) => `prato${i}`);
  // Together they are more than the database takes at once.
  const extras = grupo(
    'extras',
    Array.from({ length: 100 }, (_, i) => item(`extra${i}`)),
  );
  // Being a group of flavours, it makes associarProdutos look for another such group in the
  // products first.
  const tamanhos = grupo('tamanhos', [item('grande')], true);
  await colecoes.grupos.salvarTodos([tamanhos]);
  guardarProdutos(ids.map((id) => produto(id, [extras])));
  guardarProdutos([produto('pizza', [grupo('sabores', [item('calabresa')], true)])]);
  const escolhas = ids.map((id) => ({ id, itens: ['grande'] }));
  // The products are made without aceitaOpcoes, so one counts here only if the service has written
  // both the flag and the group.
  const quantos = async () => {
    const produtos = await colecoes.produtos.listarUmaVez();
    return produtos.filter(({ aceitaOpcoes, opcoes }) => aceitaOpcoes && opcoes?.some(({ id }) => id === 'tamanhos'))
      .length;
  };
  // pizza already has the flavour group sabores and stands last of 301 choices, in the seventh
  // portion of 50. If each portion were checked just before its own writing, 300 products would
  // have the group by the time of the refusal.
  await assert.rejects(gravacao.associarProdutos('tamanhos', [...escolhas, { id: 'pizza', itens: ['grande'] }]), {
    message: 'Precisa ter somente uma opção para os sabores.',
  });
  assert.equal(await quantos(), 0);
  await gravacao.associarProdutos('tamanhos', escolhas);
  assert.equal(await quantos(), 300);
});

it('gives an item to groups and to the products that want it, and each size keeps its price', async () => {
  // milho costs 20,00 in this group and 3,00 in the general list. Associating it again must leave
  // the 20,00 alone, while molhos, which lacks it, takes the 3,00.
  const broto = grupo('broto', [item('milho', '20,00')], true);
  const molhos = grupo('molhos', [item('pesto')]);
  const antigos = grupo('antigos', [item('milho'), item('pesto')]);
  await colecoes.grupos.salvarTodos([broto, molhos, antigos]);
  await colecoes.itens.salvarTodos([item('milho', '3,00')]);
  guardarProdutos([produto('massa', [molhos]), produto('carne', [molhos])]);
  const grupos = [
    { id: 'broto', com: [], sem: [] },
    { id: 'molhos', com: ['massa'], sem: ['carne'] },
  ];
  await gravacao.associarItem('milho', grupos, ['antigos']);
  assert.deepEqual(await Promise.all(['broto', 'molhos', 'antigos'].map(lerItens)), [
    'milho 20,00',
    'pesto 5,00 | milho 3,00',
    'pesto 5,00',
  ]);
  // Each product has molhos as its sole group, hence the index 0. massa stands under com and gets
  // milho after pesto; carne stands under sem and keeps its copy as it was.
  const nosProdutos = await Promise.all(['massa', 'carne'].map((id) => colecoes.produtos.buscarPorIdUmaVez(id)));
  assert.deepEqual(
    nosProdutos.map((lido) => lido!.opcoes![0]!.itens!.map(({ id }) => id).join()),
    ['pesto,milho', 'pesto'],
  );
});
