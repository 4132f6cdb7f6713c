// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { FormControl, FormGroup } from '@angular/forms';
import { criarChave } from './chave';
import { atualizarNaoEditados } from './edicao';

it('shows what older apps have stored as null as it counts, and what is missing as for a new record', () => {
  const form = new FormGroup({ obrigatorio: criarChave(true), qnt: new FormControl(1, { nonNullable: true }) });
  // The cast lets null in where the form's type forbids it. The two nulls end differently: the
  // switch turns off, while the quantity goes back to its initial 1.
  atualizarNaoEditados(form, { obrigatorio: null, qnt: null } as unknown as typeof form.value);
  assert.deepEqual(form.value, { obrigatorio: false, qnt: 1 });
  // Missing keys bring back the initial values, so the switch is on again.
  atualizarNaoEditados(form, {});
  assert.deepEqual(form.value, { obrigatorio: true, qnt: 1 });
});
