import { Validators } from '@angular/forms';

/** Of a stock item and of its category. */
export const regrasDoNome = [Validators.required, Validators.minLength(3), Validators.maxLength(255)];

export const ERROS_DO_NOME = {
  required: 'Obrigatório',
  minlength: 'Digite no mínimo 3 caracteres',
  maxlength: 'Digite no máximo 255 caracteres',
};
