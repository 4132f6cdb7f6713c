// The form library is compiled when it is loaded.
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { inicioDoDia } from '../../core/time/data-hora';
import { FormRecorrencia } from './form-recorrencia';

// One form serves all the cases, so their order matters: 49 comes after 48 and must clear the 48
// copies already there. Null stays valid because the min and max validators ignore an empty value,
// whereas 0 breaks the minimum of 1.
it('lets up to 48 follow the first expense, and none where nobody says how many', () => {
  const casos: [quantidade: number | null, copias: number, valido: boolean][] = [
    [48, 48, true],
    [49, 0, false],
    [0, 0, false],
    [null, 0, true],
  ];
  const form = new FormRecorrencia();
  for (const [quantidade, copias, valido] of casos) {
    form.controls.quantidade.setValue(quantidade);
    form.gerar({ descricao: 'Aluguel', valor: 1500, dataVencimento: inicioDoDia('2030-01-31') });
    assert.deepEqual([form.controls.copias.length, form.valid], [copias, valido], `${quantidade}`);
  }
});
