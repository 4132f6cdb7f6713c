import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { criarChave, exigir } from '../../core/forms/chave';

export type FormularioFiscal = ReturnType<typeof criarFormularioFiscal>;

/** The fiscal codes of a product or a category. They are asked for only while it is issued on receipts. */
export function criarFormularioFiscal() {
  const form = new FormGroup({
    emiteNf: criarChave(true),
    codigoNcm: obrigatorio<string>(),
    cfop: obrigatorio<string>(),
    icmsOrigem: obrigatorio<number>(),
    icmsSituacaoTributaria: obrigatorio<string>(),
    modalidadeBaseCalculo: obrigatorio<number>(),
    codigoCest: new FormControl<string | null>(null),
    aliquota: obrigatorio<number>(Validators.min(0), Validators.max(100)),
  });
  const { emiteNf, modalidadeBaseCalculo, ...codigos } = form.controls;
  form.valueChanges.subscribe(() => {
    // Whoever has no codes of its own is asked for none.
    if (form.disabled) return;
    exigir(emiteNf.value, Object.values(codigos));
    exigir(emiteNf.value && codigos.icmsSituacaoTributaria.value === '00', [modalidadeBaseCalculo]);
  });
  return form;
}

function obrigatorio<T>(...regras: ValidatorFn[]) {
  return new FormControl<T | null>(null, [Validators.required, ...regras]);
}
