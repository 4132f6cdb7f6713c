// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Fidelidade } from '../../core/business-document/fidelidade';
import { explicacao } from './explicacao';
import { criarFormulario, emCampos, paraPrograma, type Valores } from './formulario';
import { recusaDoPrograma } from './recusa-do-programa';

/**
 * Both sets pass all rules of their type, so a row that changes one value shows the effect of that
 * value alone.
 */
const pontos: Partial<Valores> = { valPto: '10,00', descPt: '0,50', minPto: 10, limDes: 20, valMin: '30,00' };
const produtos: Partial<Valores> = { tipo: 'produto', qntProdutos: 10, qntProdutosParaGanhar: 2, valMin: '0,00' };

/**
 * The stored programme goes in first, or a new one when none is given, and the changes come on
 * top, as if somebody had edited it. Patching also sets off the subscriptions that adapt the rules
 * to the type.
 */
function preencher(valores: Partial<Valores>, guardado?: Fidelidade) {
  const form = criarFormulario();
  form.reset(emCampos(guardado));
  form.patchValue(valores);
  return form;
}

/**
 * The second part names the invalid fields, joined by commas in the order in which the form
 * declares them; empty means that the form is valid. The limit may equal the minimum of 10 points,
 * but 9 is too few.
 */
const exemplos: [Partial<Valores>, falta: string][] = [
  [pontos, ''],
  [{ ...pontos, limDes: 9 }, 'limDes'],
  [{ ...pontos, limDes: 10 }, ''],
  [{ ...pontos, minPto: 0 }, 'minPto'],
  [{ ...pontos, valMin: '' }, 'valMin'],
  [produtos, ''],
  [{ ...produtos, qntProdutos: 51, qntProdutosParaGanhar: 11 }, 'qntProdutos,qntProdutosParaGanhar'],
  [
    { ...produtos, personalizarTextos: true, textoAcumularSingular: 'pizza', textoAcumularPlural: 'pizzas' },
    'textoGanharSingular,textoGanharPlural',
  ],
  // Nobody sees these words now, so they hold up nothing.
  [{ ...pontos, personalizarTextos: true }, ''],
];
for (const [valores, falta] of exemplos) {
  it(`asks for "${falta}" of ${JSON.stringify(valores)}`, () => {
    // A disabled control is never `invalid` in Angular, so it would not be named here.
    const invalidos = Object.entries(preencher(valores).controls).filter(([, campo]) => campo.invalid);
    assert.equal(invalidos.map(([nome]) => nome).join(), falta);
  });
}

it('refuses what could not work, and says why', () => {
  // One product earns and the other can be won, so `slice(1)` leaves a menu where nothing earns.
  const menu = [{ fidelidade: { acumular: true } }, { fidelidade: { trocar: true } }];
  // The start of a message is enough to tell the refusals apart.
  const recusa = (valores: Partial<Valores>, doMenu = menu) =>
    recusaDoPrograma(preencher(valores).getRawValue(), doMenu)?.slice(0, 42);
  assert.equal(recusa(pontos), undefined);
  assert.equal(recusa({ ...pontos, valMin: '0,00' }), 'Os valores não podem ser 0,00. Verifique e');
  // A discount equal to the value spent is refused already. The empty menu does not matter for
  // points.
  assert.equal(
    recusaDoPrograma(preencher({ ...pontos, descPt: '10,00' }).getRawValue(), []),
    'O desconto deve ser menor que o valor anterior (10,00).',
  );
  assert.equal(recusa(produtos), undefined);
  // An empty menu breaks both rules for products; the missing reward is reported first.
  assert.equal(recusa(produtos, []), 'Configure pelo menos um produto que possa ');
  assert.equal(recusa(produtos, menu.slice(1)), 'Configure pelo menos um produto que vai po');
  assert.equal(recusa({ ...produtos, expirar: true }), 'Informe quantos dias os produtos acumulado');
});

it('keeps the values of the other type, and drops the days when nothing expires any more', () => {
  // The 30 days make `emCampos` switch `expirar` on; the test then switches it off.
  const guardado: Fidelidade = {
    valPto: '10,00',
    minPto: 5,
    qntProdutos: 8,
    qntProdutosParaGanhar: 1,
    qntDiasExpirar: 30,
  };
  // `valPto` and `minPto` belong to points and survive although the type is now "produto".
  const gravado = paraPrograma(preencher({ tipo: 'produto', expirar: false }, guardado).getRawValue());
  // A partial comparison, because the result also carries the other fields of the form.
  assert.partialDeepStrictEqual(gravado, { ...guardado, tipo: 'produto', qntDiasExpirar: null });
});

it('explains the programme as it stands', () => {
  // Makes no-break spaces plain, so amounts compare with text typed here.
  const texto = (valores: Partial<Valores>) => explicacao(preencher(valores).getRawValue()).replace(/\s/g, ' ');
  // Ten points at 10,00 are R$ 100,00 in orders, and ten at 0,50 are R$ 5,00 off.
  assert.equal(
    texto(pontos),
    'A cada R$ 100,00 em pedidos, o cliente vai ganhar R$ 5,00 de desconto, podendo utilizar até 20 ponto(s). ' +
      'Ele deve comprar no mínimo R$ 30,00 para acumular ou utilizar os pontos.',
  );
  // Without a limit the sentence stops after the discount, although a minimum order of 30,00 is
  // set.
  assert.match(texto({ ...pontos, limDes: 0 }), /R\$ 5,00 de desconto\.$/);
  assert.match(texto({}), /^Utilize a fidelidade do app/);
  assert.equal(texto(produtos), 'Quando o cliente comprar 10 produtos, ele ganha 2 produtos na próxima compra.');
  // The plurals are enough here, as both 10 and 2 call for them.
  const proprias = { personalizarTextos: true, textoAcumularPlural: 'pizzas', textoGanharPlural: 'sucos' };
  assert.equal(
    texto({ ...produtos, ...proprias }),
    'Quando o cliente comprar 10 pizzas, ele ganha 2 sucos na próxima compra.',
  );
});
