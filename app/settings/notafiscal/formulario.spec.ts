// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { novaDefNotaFiscal, type DefNotaFiscal } from '../../core/business-document/def-nota-fiscal';
import { criarFormulario, emCampos, lerMudanca } from './formulario';

/**
 * With only NF-e switched on, emCampos gives tipos as ['NF-e'], so the tests begin with a shop
 * that already issues that kind.
 */
const comNfe: DefNotaFiscal = { ...novaDefNotaFiscal(), nfceHabilitada: false, nfeHabilitada: true };

/**
 * patchValue leaves the controls pristine. The conditional rules look at dirty, so a form that has
 * just been opened does not ask for the NF-e fields yet.
 */
function abrir(guardada?: DefNotaFiscal) {
  const form = criarFormulario();
  form.patchValue(emCampos(guardada));
  return form;
}

it('asks for what an NF-e needs once somebody chooses it, not of a shop that has done without', () => {
  const { tipos, codigoPis, aliquotaPis, cscProducao, cscTeste, isProducao } = abrir(comNfe).controls;
  assert.ok(codigoPis.valid && aliquotaPis.valid && cscTeste.valid);
  // setValue alone does not make a control dirty. Marking it first matters, because the value
  // change that follows is what rechecks the tax fields.
  tipos.markAsDirty();
  tipos.setValue(['NF-e']);
  assert.ok(codigoPis.invalid && aliquotaPis.invalid);
  isProducao.markAsDirty();
  isProducao.setValue(true);
  assert.ok(cscProducao.invalid && cscTeste.valid);
});

it('stores what was edited, with rates as numbers, and the whole of a first setting', () => {
  const form = abrir(comNfe);
  form.controls.razaoSocial.markAsDirty();
  form.patchValue({ razaoSocial: 'Cantina', aliquotaPis: 3.456 });
  const tipos = { nfceHabilitada: false, nfeHabilitada: true };
  // Both rates appear though neither was marked as edited, since lerMudanca adds them whenever
  // NF-e is chosen; 3.456 is stored as 3.46.
  const mudanca = { razaoSocial: 'Cantina', plano: 'padrao', ...tipos, aliquotaCofins: 0, aliquotaPis: 3.46 };
  assert.deepEqual(lerMudanca(form, comNfe), mudanca);
  assert.deepEqual(lerMudanca(abrir(), undefined), novaDefNotaFiscal());
});
