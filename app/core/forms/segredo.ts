import { Directive, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { GUARDADO } from '../guardado';

/**
 * A field for a secret that nobody gets to see again: `<ion-input segredo>`. One that is stored shows as dots. What is typed
 * replaces it, and a field left empty keeps it.
 */
@Directive({ selector: 'ion-input[segredo]' })
export class Segredo {
  constructor() {
    const campo = inject(IonInput);
    const escrever = campo.writeValue.bind(campo);
    const registrar = campo.registerOnChange.bind(campo);
    let guardado = false;
    campo.writeValue = (valor: string | null) => {
      guardado = valor === GUARDADO;
      if (guardado) campo.placeholder = '••••••••';
      escrever(guardado ? '' : valor);
    };
    campo.registerOnChange = (mudou: (valor: string) => void) =>
      registrar((texto: string) => mudou(texto || (guardado ? GUARDADO : '')));
  }
}
