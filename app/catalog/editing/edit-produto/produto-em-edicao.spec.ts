// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaCategoria, type Categoria } from '../../categoria';
import type { OpcaoProduto, Produto } from '../../produto';
import { criarFormularioDoProduto, type FormularioDoProduto } from './formulario-do-produto';
import { emCampos, paraGravar } from './produto-em-edicao';

const bebidas: Categoria = { ...novaCategoria(), id: 'bebidas', descricao: 'Bebidas', status: 'Ativado' };
/**
 * No sales channel and no regular price are stored here, so the tests can show what is made of
 * absent fields.
 */
const suco: Produto = {
  id: 'suco',
  nome: 'Suco',
  on: true,
  preco: '12,00',
  medida: 'Unidade',
  categoria: { id: 'bebidas', descricao: 'Bebidas' },
};
/**
 * During a promotion `preco` holds the promotional price, 9,90, and `precoOriginal` the regular
 * one, 12,00. The form shows them the other way round.
 */
const emPromocao = { isPromocao: true, preco: '9,90', precoOriginal: '12,00', dataTerminoPromocao: '2030-03-31' };

/** Opens a product, changes it as the staff would, and says what is stored then. */
function editar(produto: Partial<Produto>, mudar: FormularioDoProduto['value'] = {}, categoria = bebidas) {
  // It uses the real form, so its defaults and the links between its fields take part. The reset
  // loads the product, and the patch then touches only the fields that are given.
  const form = criarFormularioDoProduto();
  form.reset(emCampos(produto));
  form.patchValue(mudar);
  return paraGravar(form.getRawValue(), categoria);
}

it('shows the regular price while a promotion runs, and stores the same prices again', () => {
  const promocoes: Partial<Produto> = {
    ...emPromocao,
    precoDiferenteConsumo: true,
    isPromocaoConsumo: true,
    precoConsumo: '8,00',
    precoOriginalConsumo: '10,00',
  };
  // The stored 9,90 moves to `precoPromocional` and the 12,00 takes its place in `preco`; for
  // consumption, 10,00 is shown in place of 8,00.
  const aberto = emCampos({ ...suco, ...promocoes });
  assert.partialDeepStrictEqual(aberto, { preco: '12,00', precoPromocional: '9,90', precoConsumo: '10,00' });
  // Without a change the way back must restore the stored prices. Only the fields listed in
  // `promocoes` are compared.
  assert.partialDeepStrictEqual(editar({ ...suco, ...promocoes }), promocoes);
});

it('goes back to the regular price when a promotion is switched off', () => {
  // Ending the promotion puts 12,00 back into `preco` and empties `precoOriginal`; otherwise the
  // product would go on being sold at 9,90.
  const encerrada = editar({ ...suco, ...emPromocao }, { isPromocao: false, dataTerminoPromocao: null });
  const normal = { isPromocao: false, preco: '12,00', precoOriginal: null, dataTerminoPromocao: null };
  assert.partialDeepStrictEqual(encerrada, normal);
});

it('sells a new product everywhere until a channel is switched off', () => {
  const canais = (produto: Partial<Produto>, mudar?: FormularioDoProduto['value']) => {
    const { vendaDelivery, vendaConsumo } = editar(produto, mudar);
    return [vendaDelivery, vendaConsumo];
  };
  assert.deepEqual(canais({}), [true, true]);
  assert.deepEqual(canais({}, { vendaDelivery: false }), [false, true]);
  // With neither channel stored, both count as on. Once one is stored, as in the next case, the
  // absent one counts as off.
  assert.deepEqual(canais(suco), [true, true]);
  assert.deepEqual(canais({ ...suco, vendaDelivery: true }), [true, false]);
});

it('forgets what no longer belongs to the product', () => {
  const quentes = { id: 'quentes', nome: 'Quentes' };
  const comSub = { ...bebidas, exibeSubcategorias: true, subcategorias: [quentes] };
  // The two options carry nothing but an id, which is enough to see whether they are kept and how
  // they are numbered.
  const cafe = { ...suco, subcategoria: quentes, opcoes: [{ id: 'a' }, { id: 'b' }] as OpcaoProduto[] };
  const guardado = editar(cafe, {}, comSub);
  // The subcategory stays because the category lists it. The options go, since `aceitaOpcoes` is
  // not on.
  assert.deepEqual([guardado.subcategoria, guardado.opcoes], [quentes, []]);
  assert.equal(editar(cafe, {}, { ...comSub, subcategorias: [] }).subcategoria, null);
  // With options accepted both stay, and each gets its position in the list as `ordem`.
  const comOpcoes = editar({ ...cafe, aceitaOpcoes: true }).opcoes!;
  assert.deepEqual(
    comOpcoes.map(({ ordem }) => ordem),
    [0, 1],
  );
  // No `possuiSabores` is stored, yet the 2 flavours survive opening and storing. Details that
  // hold just a line break count as empty.
  const doce = editar({ ...suco, qntSabores: 2, destaque: true, podeRepetirDestaque: true, detalhes: '<br>' });
  assert.partialDeepStrictEqual(doce, { qntSabores: 2, podeRepetirDestaque: true, detalhes: null });
  // Switching the flavours off drops their amount, and without `destaque` the permission to repeat
  // it is dropped too.
  const simples = editar({ ...suco, qntSabores: 2, podeRepetirDestaque: true }, { possuiSabores: false });
  assert.partialDeepStrictEqual(simples, { qntSabores: null, podeRepetirDestaque: false });
});
