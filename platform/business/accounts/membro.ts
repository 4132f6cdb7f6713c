import { isDeepStrictEqual } from 'node:util';
import { TipoUsuario } from '../../../app/accounts/usuario';
import { Refusal } from '../frame/api';
import type { Data } from '../frame/plain-values';

export const A_SI_MESMO = 'Você não pode excluir a si mesmo da equipe. Peça a outra pessoa da gerência.';
export const SO_A_GERENCIA = 'Só a gerência pode fazer isso.';
const SO_O_PROPRIO = 'Você só pode dar acesso ao que você mesmo acessa. Peça a alguém da gerência.';

/** What is said of a member, in his document or by the staff's editor. */
export interface DadosDoMembro extends Data {
  uid?: string;
  nome?: string | null;
  email?: string;
  tipo?: string;
  empresa?: boolean;
  administrador?: boolean;
  kelbo?: boolean;
  permissoes?: { menu?: string[]; pedidos?: string[] };
  locais?: string[];
}

/**
 * Whoever is not the management neither makes nor changes it, and gives nobody more than he has himself, nor another name:
 * by that the business knows who has taken money. `atual` is what he changes, if he is not hiring.
 */
export function exigirAlcance(
  quem: DadosDoMembro,
  aSiMesmo: boolean,
  novo: DadosDoMembro,
  atual: DadosDoMembro | undefined,
): void {
  const daPlataforma = atual?.administrador || atual?.kelbo;
  if (daPlataforma && !quem.administrador && !aSiMesmo) throw new Refusal(403, 'Esta conta não é da empresa.');
  if (daGerencia(quem)) return;
  const mudaOsSeus = aSiMesmo && !mesmosDireitos(novo, atual);
  if (daGerencia(novo) || daGerencia(atual) || mudaOsSeus || temOutroNome(novo, atual)) {
    throw new Refusal(403, SO_A_GERENCIA);
  }
  // Somebody who no longer works here may still have his rights written down.
  const antes = acessosDe(atual?.empresa ? atual : undefined);
  const ganha = acessosDe({ ...atual, ...novo }).filter((acesso) => !antes.includes(acesso));
  // Otherwise he would hire a second self with more rights.
  const proprios = acessosDe(quem);
  if (!ganha.every((acesso) => proprios.includes(acesso))) throw new Refusal(403, SO_O_PROPRIO);
}

function mesmosDireitos(novo: DadosDoMembro, atual: DadosDoMembro = {}): boolean {
  return novo.tipo === atual.tipo && isDeepStrictEqual(novo.permissoes, atual.permissoes);
}

function temOutroNome({ nome }: DadosDoMembro, atual: DadosDoMembro | undefined): boolean {
  return Boolean(atual?.empresa && atual.nome) && nome !== undefined && nome !== atual!.nome;
}

export function daGerencia(membro: DadosDoMembro | undefined): boolean {
  return membro?.tipo === TipoUsuario.gerencia;
}

/** Every right of a member. The counter's role opens the cash register. */
function acessosDe({ tipo, permissoes }: DadosDoMembro = {}): string[] {
  const acoes = permissoes?.pedidos?.map((acao) => `pedidos: ${acao}`) ?? [];
  return [...(permissoes?.menu ?? []), ...acoes, ...(tipo === TipoUsuario.atendimento ? [tipo] : [])];
}
