// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { criarFormulario } from './formulario';

it('tells customers only a time to wait that makes sense, whichever end of it was typed last', () => {
  const form = criarFormulario();
  const { exibeTempoEntrega, minEntrega, maxEntrega } = form.controls;
  exibeTempoEntrega.setValue(true);
  // The minimum is set last, so the verdict on the maximum is right only if a change of the
  // minimum rechecks it.
  const aceita = (minimo: number | null, maximo: number | null) => {
    maxEntrega.setValue(maximo);
    minEntrega.setValue(minimo);
    return minEntrega.valid && maxEntrega.valid;
  };
  // 60 to 50 and 30 to 30 fail because the maximum must be greater; 0 is below one minute, and
  // null is missing.
  const esperas = [aceita(30, 50), aceita(60, 50), aceita(30, 30), aceita(0, 50), aceita(null, 50)];
  assert.deepEqual(esperas, [true, false, false, false, false]);
  exibeTempoEntrega.setValue(false);
  assert.ok(!minEntrega.enabled && !maxEntrega.enabled);
});
