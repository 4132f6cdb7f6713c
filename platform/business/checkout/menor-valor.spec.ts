/*
 * Builds order lines from the demo catalogue and holds their prices against `menorValor`. Each
 * product is taken at its plain prices and at those of `comPrecosDeConsumo`, three times with
 * other choices and quantities. A line may cost neither less than the minimum nor far more, so a
 * minimum that is much too low fails as well.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import {
  comAdicionais,
  novasEscolhas,
  opcoesEscolhidas,
  produtoEscolhido,
} from '../../../app/catalog/escolhas/escolhas';
import { copiarParaProduto, type Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import { montarLinha } from '../../../app/checkout/montar-linha';
import type { ConfigLocal } from '../../../app/core/business-document/config-local';
import { novaLinha, type OpcaoPedido } from '../../../app/orders/produto-pedido';
import { criarCatalogo } from '../../demo/catalogo';
import { menorValor } from './menor-valor';

const catalogo = criarCatalogo(new Map());
const doCatalogo = <Tipo>(colecao: string) =>
  [...catalogo]
    .filter(([path]) => path.split('/').length === 2 && path.startsWith(`${colecao}/`))
    .map(([, dados]) => dados as Tipo);

test('whatever a customer chooses from the menu costs at least what the back end expects', () => {
  const ingredientes = doCatalogo<Ingrediente>('ingredientes');
  const atuais = new Map(ingredientes.map((ingrediente) => [ingrediente.id!, ingrediente]));
  let linhas = 0;
  for (const produto of doCatalogo<Produto>('produtos')) {
    for (const versao of [produto, comPrecosDeConsumo(produto)]) {
      for (const vez of [0, 1, 2]) {
        const regra = regraDosSabores(versao, { valorDoSabor: 'maisCaro' });
        // With two items, the passes take the first, the second and the first again. Without
        // items, `vez % 0` is NaN, nothing is found and the option stays unchosen.
        const escolher = (opcao: OpcaoPedido): OpcaoPedido => {
          const itens = versao.opcoes?.find(({ id }) => id === opcao.id)?.itens ?? [];
          const item = itens[vez % itens.length];
          if (!item) return opcao;
          const escolhido = { id: item.id, nome: item.nome, preco: item.preco };
          return { ...opcao, ...(opcao.itens ? { itens: [escolhido] } : { item: escolhido }) };
        };
        const adicionais = versao.aceitaAdicionais ? ingredientes.map(copiarParaProduto) : [];
        const vazias = comAdicionais(novasEscolhas(versao, regra), adicionais);
        // In pass 1 the extras get the quantities 1, 2, 0, 1 and so on, so some are left at zero.
        const escolhas = {
          ...vazias,
          opcoes: vazias.opcoes.map(escolher),
          sabores: vazias.sabores.map(escolher),
          adicionais: vazias.adicionais.map((adicional, i) => ({ ...adicional, qnt: (i + vez) % 3 })),
        };
        const pronto = { produto: produtoEscolhido(versao, escolhas), opcoes: opcoesEscolhidas(escolhas) };
        const linha = montarLinha({ ...pronto, qnt: vez + 1, peso: 0.35 + vez }, novaLinha());
        // It gets `produto`, not `versao`, because `menorValor` derives the table prices itself
        // and takes the lowest result.
        const minimo = menorValor(linha, produto, atuais, { valorDoSabor: 'maisCaro' } as ConfigLocal);
        assert.ok(linha.valor >= minimo - 0.01, `${produto.nome}: ${linha.valor} < ${minimo}`);
        // A minimum of 20 allows up to 40; the fixed 10 leaves room for cheap lines.
        assert.ok(linha.valor <= minimo * 1.5 + 10, `${produto.nome}: ${linha.valor} is far more than ${minimo}`);
        linhas++;
      }
    }
  }
  // Each product gives six lines, so this needs at least nine products. With an empty catalogue
  // the loops would assert nothing.
  assert.ok(linhas > 50);
});
