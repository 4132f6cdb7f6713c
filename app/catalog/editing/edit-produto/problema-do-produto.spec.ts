// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaCategoria, type Categoria } from '../../categoria';
import type { ItemOpcao, OpcaoProduto } from '../../produto';
import { criarFormularioDoProduto, type ValoresDoProduto } from './formulario-do-produto';
import { problemaDoProduto } from './problema-do-produto';

const pizzas: Categoria = { ...novaCategoria(), id: 'pizzas', descricao: 'Pizzas', status: 'Ativado' };
/**
 * With every setting on, no check is skipped; the second test switches them off where that
 * matters.
 */
const tudoLigado = { opcoesProduto: true, ingredientes: true, destacarProdutos: true };
const contexto = { categoria: pizzas, config: tudoLigado, temAdicionais: false };

/**
 * Begins with the values of an untouched form, so a case names just what it is about. The context
 * is merged one level deep: a `config` passed in replaces the whole one, which is why callers
 * spread `tudoLigado`.
 */
const problema = (produto: Partial<ValoresDoProduto>, outros: Partial<typeof contexto> = {}) =>
  problemaDoProduto({ ...criarFormularioDoProduto().getRawValue(), ...produto }, { ...contexto, ...outros });

/**
 * `sabor` marks the group as the one with the flavours, and `quantos` is the number of items that
 * is held against `qntSabores`.
 */
const grupo = (nome: string, sabor: boolean, quantos: number): OpcaoProduto => ({
  id: nome,
  nome,
  sabor,
  obrigatorio: true,
  qnt: 1,
  qntMin: 1,
  itens: Array.from({ length: quantos }, (_, i): ItemOpcao => ({ id: `${i}`, nome: `${i}`, preco: '1,00' })),
});

it('says what keeps a product from being sold', () => {
  // Two flavours put the limit between the cases below: a group with one item is refused, since 2
  // > 1, and one with two items passes.
  const pizza = { aceitaOpcoes: true, possuiSabores: true, qntSabores: 2 };
  const comIngredientes = { aceitaIngredientes: true };
  const comAdicionais = { ...comIngredientes, aceitaAdicionais: true };
  const promocao = { isPromocao: true, preco: '30,00' };
  const noConsumo = { precoDiferenteConsumo: true, isPromocaoConsumo: true, precoPromocionalConsumo: '30,00' };
  // Undefined stands for a product that can be sold. Several cases sit right at a limit: weights
  // of 2 and 2 are refused but 1 and 2 pass, and a promotion at 30,00 on a price of 30,00 is
  // refused but 29,99 passes. 'Sabores' with 'Doces' makes two flavour groups, while 'Borda' is
  // not counted as one.
  const casos: [Partial<ValoresDoProduto>, RegExp | undefined][] = [
    [{}, undefined],
    [{ medida: 'Kilograma', minPeso: 2, maxPeso: 2 }, /^O mínimo do peso/],
    [{ medida: 'Kilograma', minPeso: 1, maxPeso: 2 }, undefined],
    [pizza, /^Adicione alguma opção/],
    [{ ...pizza, opcoes: [grupo('Borda', false, 2)] }, /^Adicione a opção com os sabores/],
    [{ ...pizza, opcoes: [grupo('Sabores', true, 1)] }, /no mínimo 2 sabores.* na opção Sabores\.$/],
    [{ ...pizza, opcoes: [grupo('Sabores', true, 2), grupo('Doces', true, 2)] }, /^Precisa ter somente uma/],
    [{ ...pizza, opcoes: [grupo('Sabores', true, 2), grupo('Borda', false, 2)] }, undefined],
    [comIngredientes, /^Adicione algum ingrediente/],
    [comAdicionais, /^Adicione a categoria Pizzas .* escolha "Ingredientes"\.$/],
    [{ ...promocao, precoPromocional: '30,00' }, /^O preço promocional deve/],
    [{ ...promocao, precoPromocional: '29,99' }, undefined],
    [{ ...noConsumo, precoConsumo: '30,00' }, /^O preço promocional para consumo/],
    [{ destaque: true }, /foto do produto!$/],
    [{ destaque: true, imagem: 'data:image/jpeg;base64,' }, undefined],
  ];
  for (const [produto, esperado] of casos) {
    const texto = problema(produto);
    // The empty text matters: test() would turn undefined into the word "undefined" and match
    // against that. The message names the case that failed.
    assert.ok(esperado ? esperado.test(texto ?? '') : !texto, `${JSON.stringify(produto)}: ${texto}`);
  }
});

it('lets nothing be in the way that the staff cannot see', () => {
  const semIngredientes = { ...pizzas, aceitaIngredientes: false };
  // The ingredient list is empty here, but a category without ingredients ends the check before it
  // is looked at.
  assert.equal(problema({ aceitaIngredientes: true }, { categoria: semIngredientes }), undefined);
  assert.equal(problema({ destaque: true }, { config: { ...tudoLigado, destacarProdutos: false } }), undefined);
  // One ingredient that can be added is enough, even with an empty list on the product itself.
  assert.equal(problema({ aceitaIngredientes: true, aceitaAdicionais: true }, { temAdicionais: true }), undefined);
});
