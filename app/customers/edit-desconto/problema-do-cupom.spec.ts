/*
 * Runs `problemaDoCupom` over a table of coupons, some of which must pass and some be refused with
 * a certain text.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novoCupom, type Cupom } from '../cupom';
import { problemaDoCupom } from './problema-do-cupom';

const hoje = '2027-01-10';

it('says what speaks against a coupon', () => {
  // Each row has the fields that differ from the base coupon, what is known of the others, and the
  // text expected; undefined stands for no problem. Several rows sit at a limit: 10 per customer
  // out of 10 passes and 11 doesn't, and a coupon valid until today passes while yesterday's
  // doesn't.
  const casos: [Partial<Cupom>, Partial<Parameters<typeof problemaDoCupom>[1]>, RegExp | undefined][] = [
    [{ codigo: ' DEZ ' }, {}, undefined],
    [{ codigo: 'DEZ POR' }, {}, /espaços/],
    [{}, { mesmoCodigoId: 'b' }, /este código/],
    [{ id: 'b' }, { mesmoCodigoId: 'b' }, undefined],
    [{ tipo: 'Automático' }, { automaticoId: 'b' }, /automático/],
    [{ tipo: 'Automático', id: 'a', on: false }, { automaticoId: 'b' }, undefined],
    [{ tipo: 'Automático', id: 'b' }, { automaticoId: 'b' }, undefined],
    [{ limiteUso: 10, limiteUsoCliente: 10 }, {}, undefined],
    [{ limiteUso: 10, limiteUsoCliente: 11 }, {}, /limite por cliente/],
    [{ tipoValor: 'Reais', valorMinimo: 10 }, {}, undefined],
    [{ tipoValor: 'Reais', valorMinimo: 9.99 }, {}, /menor que o valor mínimo/],
    [{ tipoValor: 'Reais', valorMinimo: 0 }, {}, /menor que o valor mínimo/],
    [{ valorMinimo: 5 }, {}, undefined],
    [{ validade: hoje }, {}, undefined],
    [{ validade: '2027-01-09' }, {}, /após a data de hoje/],
    [{ qntUtilizado: 5, limiteUso: 5 }, {}, /quantidade disponível/],
    [{ qntUtilizado: 5, limiteUso: 6 }, {}, undefined],
  ];
  for (const [campos, outros, esperado] of casos) {
    // The base discount is 10, which is why a minimum of 9.99 is too low. `campos` comes last and
    // wins.
    const cupom = { ...novoCupom(), codigo: 'DEZ', valorDesconto: 10, ...campos };
    const problema = problemaDoCupom(cupom, { hoje, ...outros });
    // Names the row when an assertion fails.
    const caso = JSON.stringify(campos);
    if (esperado) assert.match(problema!.texto, esperado, caso);
    else assert.equal(problema, undefined, caso);
  }
});
