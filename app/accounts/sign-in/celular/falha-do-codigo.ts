import { FirebaseError } from 'firebase/app';
import { access } from '../../../core/data/access';
import { ErroHttp } from '../../../core/data/http';
import { horaEm } from '../../../core/time/fuso';

const MINUTO_MS = 60_000;

/** Causes that the app tells apart, in the words of the sign-in service and of the back end. */
const CAUSAS: Record<string, CausaDoCodigo> = {
  'auth/too-many-requests': 'muitasTentativas',
  TOO_MANY_ATTEMPTS_TRY_LATER: 'muitasTentativas',
  'auth/invalid-verification-code': 'codigoErrado',
  INVALID_CODE: 'codigoErrado',
  'auth/code-expired': 'expirou',
  SESSION_EXPIRED: 'expirou',
  INVALID_SESSION: 'sessaoInvalida',
};
type CausaDoCodigo = 'muitasTentativas' | 'codigoErrado' | 'expirou' | 'sessaoInvalida';

/** Why a code could not be sent or confirmed; undefined for a cause that nobody expected. */
export function causaDaFalha(erro: unknown): CausaDoCodigo | undefined {
  const codigo = erro instanceof FirebaseError ? erro.code : access(corpoDo(erro), 'data', 'error', 'message');
  return CAUSAS[String(codigo)];
}

/** When the next code may be asked for: "após 10:02", or "mais tarde" when the back end does not say. */
export function quandoTentar(erro: unknown, agora: Date): string {
  const espera = Number(access(corpoDo(erro), 'data', 'time'));
  if (!espera) return 'mais tarde';
  const fim = new Date(agora.getTime() + espera);
  if (fim.getSeconds() >= 15) fim.setTime(fim.getTime() + MINUTO_MS);
  return `após ${horaEm(fim)}`;
}

function corpoDo(erro: unknown): unknown {
  return erro instanceof ErroHttp ? erro.corpo : undefined;
}
