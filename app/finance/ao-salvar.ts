import type { TextosAoSalvar } from '../core/forms/salvamento';

/** What the editors of the finances say. */
export const AO_SALVAR: TextosAoSalvar = {
  incompleto: 'Verifique todos os campos!',
  feito: 'Salvo com sucesso!',
  falha: 'Ocorreu um erro inesperado. Tente novamente!',
};
