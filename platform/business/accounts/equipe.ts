import { PAPEIS_DA_EQUIPE } from '../../../app/accounts/acesso';
import { TipoUsuario, type PermissaoMenu, type PermissaoPedido } from '../../../app/accounts/usuario';
import { Refusal, type ApiContext } from '../frame/api';
import type { Documents } from '../frame/documents';

export const SEM_PERMISSAO = 'Você não tem permissão para isso. Peça à gerência.';

export interface Membro {
  uid: string;
  nome: string;
  empresa: boolean;
  tipo: TipoUsuario;
  permissoes: { menu: PermissaoMenu[]; pedidos: PermissaoPedido[] };
  /** The deliverer that he is. */
  entregador?: { id: string } | null;
}

/** Whoever changes something of a business; without a `uid`, the back end itself. */
export interface Autor {
  local: string;
  uid?: string | undefined;
}

/** Older apps store what nobody has granted as null. */
type Guardado = Omit<Membro, 'permissoes'> & {
  permissoes?: { menu?: PermissaoMenu[] | null; pedidos?: PermissaoPedido[] | null } | null;
};

/** The staff of the businesses, as their user documents say. */
export class Equipe {
  constructor(private readonly documents: Documents) {}

  membro(local: string, uid: string | undefined): Membro | undefined {
    const usuario = uid ? this.documents.get<Guardado>(`locais/${local}/usuarios/${uid}`) : undefined;
    if (!usuario?.empresa || !PAPEIS_DA_EQUIPE.includes(usuario.tipo)) return undefined;
    const { menu, pedidos } = usuario.permissoes ?? {};
    return { ...usuario, permissoes: { menu: menu ?? [], pedidos: pedidos ?? [] } };
  }

  /** The name by which the others know him; an empty one for whoever does not work there. */
  nome(local: string, uid: string | undefined): string {
    return this.membro(local, uid)?.nome ?? '';
  }

  /** Whether somebody works there and may open that entry of the menu, or take that step with an order. */
  pode(local: string, uid: string | undefined, permissao: PermissaoMenu | PermissaoPedido): boolean {
    const { menu = [], pedidos = [] } = this.membro(local, uid)?.permissoes ?? {};
    return [...menu, ...pedidos].includes(permissao);
  }

  /** In any business of this server. */
  trabalha(uid: string): boolean {
    return this.documents.find('locais', { only: [] }).some(({ id }) => this.membro(id, uid));
  }

  /** Refuses a caller who is not on the staff of the business, or lacks the menu permission. */
  exigir(c: ApiContext, local: string, permissao?: PermissaoMenu): Membro {
    const membro = this.membro(local, c.get('uid'));
    if (!membro) throw new Refusal(c.get('uid') ? 403 : 401, 'Entre com uma conta da equipe.');
    if (permissao && !membro.permissoes.menu.includes(permissao)) throw new Refusal(403, SEM_PERMISSAO);
    return membro;
  }

  exigirGerencia(c: ApiContext, local: string): void {
    if (this.exigir(c, local).tipo !== TipoUsuario.gerencia) throw new Refusal(403, SEM_PERMISSAO);
  }

  /** Refuses a caller who does not manage every business of this server. */
  exigirGerenciaGeral(c: ApiContext): void {
    const locais = this.documents.find('locais', { only: [] });
    if (!locais.length) throw new Refusal(403, SEM_PERMISSAO);
    locais.forEach(({ id }) => this.exigirGerencia(c, id));
  }
}
