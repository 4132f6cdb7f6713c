import { FormControl, type AbstractControl } from '@angular/forms';

/** The control of a switch. */
export function criarChave(ligada = false): FormControl<boolean> {
  return new FormControl(ligada, { nonNullable: true });
}

/** The fields count only while the switch is on. */
export function exigirEnquanto(chave: FormControl<boolean>, ...campos: FormControl[]): void {
  chave.valueChanges.subscribe((ligada) => exigir(ligada, campos));
}

/** A field that does not count keeps its value, and none of its rules holds. */
export function exigir(exigidos: boolean, campos: AbstractControl[]): void {
  for (const campo of campos) if (campo.enabled !== exigidos) campo[exigidos ? 'enable' : 'disable']();
}
