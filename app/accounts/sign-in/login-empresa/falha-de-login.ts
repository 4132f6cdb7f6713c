import { ErroHttp } from '../../../core/data/http';
import { Recusa } from '../../../core/recusa';
import { senhaOuContaErrada } from '../../senha-ou-conta-errada';

export const DADOS_INCORRETOS = 'Dados incorretos!';

/** Passes the failure of a login on; one that comes from what was typed in, as a refusal that says so. */
export function explicarFalha(erro: unknown): never {
  const incorretos = (erro instanceof ErroHttp && erro.status === 400) || senhaOuContaErrada(erro);
  throw incorretos ? new Recusa(DADOS_INCORRETOS) : erro;
}
