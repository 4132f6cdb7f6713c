import { PermissaoMenu } from '../../app/accounts/usuario';
import { SEM_PERMISSAO, type Equipe } from '../business/accounts/equipe';
import { Refusal, type ApiContext } from '../business/frame/api';

const { insumos, produtos, opcoes, historicoInsumos } = PermissaoMenu;

/** Whoever keeps the menu may say what its dishes are made of. Answers the business. */
export function exigirInsumos(equipe: Equipe, c: ApiContext, local = c.req.query('localId') ?? ''): string {
  return exigirUma(equipe, c, local, [insumos, produtos, opcoes]);
}

/** Whoever reads the history narrows it down by the categories, too. */
export function exigirCategorias(equipe: Equipe, c: ApiContext): string {
  return exigirUma(equipe, c, c.req.query('localId') ?? '', [insumos, produtos, opcoes, historicoInsumos]);
}

/** Refuses a caller who has none of these permissions. */
export function exigirUma(equipe: Equipe, c: ApiContext, local: string, permissoes: PermissaoMenu[]): string {
  const { menu } = equipe.exigir(c, local).permissoes;
  if (!permissoes.some((permissao) => menu.includes(permissao))) throw new Refusal(403, SEM_PERMISSAO);
  return local;
}
