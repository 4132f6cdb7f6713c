import { Recusa } from '../../core/recusa';
import type { Cupom } from '../cupom';
import { expirou, limiteAlcancado } from '../regras-do-cupom';

/** Why the coupon cannot be switched on. `hoje` as "YYYY-MM-DD"; `automatico` is the active one that needs no code. */
export function recusaDaAtivacao(cupom: Cupom, hoje: string, automatico?: Cupom | null): Recusa | undefined {
  const titulo = 'Não é possível ativar';
  if (limiteAlcancado(cupom, 0)) {
    return new Recusa('Limite de uso alcançado para este cupom. Recomendamos alterar o cupom ou criar outro.', titulo);
  }
  if (expirou(cupom, hoje)) {
    return new Recusa('O cupom já expirou. Recomendamos alterar o cupom ou criar outro.', titulo);
  }
  if (!automatico) return undefined;
  return new Recusa(
    'Já existe um cupom automático ativado. Precisa desativá-lo para ativar este cupom.',
    'Não foi possível ativar',
  );
}
