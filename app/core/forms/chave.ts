import { FormControl } from '@angular/forms';

/** The control of a switch. */
export function criarChave(ligada = false): FormControl<boolean> {
  return new FormControl(ligada, { nonNullable: true });
}

/** The fields count only while the switch is on. */
export function exigirEnquanto(chave: FormControl<boolean>, ...campos: FormControl[]): void {
  chave.valueChanges.subscribe((ligada) => campos.forEach((campo) => (ligada ? campo.enable() : campo.disable())));
}
