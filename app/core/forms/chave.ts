import { FormControl, type AbstractControl } from '@angular/forms';

/** The control of a switch. */
export function criarChave(ligada = false): FormControl<boolean> {
  return new FormControl(ligada, { nonNullable: true });
}

/** The fields count only while the switch is on. */
export function exigirEnquanto(chave: FormControl<boolean>, ...campos: FormControl[]): void {
  chave.valueChanges.subscribe((ligada) => exigir(ligada, campos));
}

/** A field that does not count keeps its value, and none of its rules holds. Older apps store a switch that is off as null. */
export function exigir(exigidos: boolean | null, campos: AbstractControl[]): void {
  for (const campo of campos) if (campo.enabled !== Boolean(exigidos)) campo[exigidos ? 'enable' : 'disable']();
}
