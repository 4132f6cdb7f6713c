// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarFormularioFiscal } from './formulario-fiscal';

// Walks one form through its states in sequence, so each step relies on the values left by the one
// before.
it('asks for the codes only of what is issued on receipts', () => {
  const form = criarFormularioFiscal();
  // Lists the names of the invalid controls in the order in which the form declares them. A
  // disabled control is never invalid in Angular, so it does not show up.
  const falta = () => Object.entries(form.controls).flatMap(([nome, campo]) => (campo.invalid ? nome : []));
  const codigos = { codigoNcm: '2202', cfop: '5405', icmsOrigem: 0, aliquota: 0 };
  form.reset({ emiteNf: true, ...codigos });
  assert.deepEqual(falta(), ['icmsSituacaoTributaria']);
  form.patchValue({ icmsSituacaoTributaria: '00' });
  assert.deepEqual(falta(), ['modalidadeBaseCalculo']);
  form.patchValue({ modalidadeBaseCalculo: 0, aliquota: 100.5 });
  assert.deepEqual(falta(), ['aliquota']);

  form.patchValue({ emiteNf: false, modalidadeBaseCalculo: null });
  assert.deepEqual(falta(), []);
  // Enabling a group enables all its controls, so the rules must be applied again afterwards or
  // the codes would be asked for here.
  form.disable();
  form.enable();
  assert.deepEqual(falta(), []);
  // The rate of 100.5 was kept while nothing was issued, so it is reported again.
  form.patchValue({ emiteNf: true });
  assert.deepEqual(falta(), ['modalidadeBaseCalculo', 'aliquota']);
});
