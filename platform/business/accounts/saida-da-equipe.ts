import { PermissaoMenu, TipoUsuario } from '../../../app/accounts/usuario';
import { AcaoSenhaAdm } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';
import { A_SI_MESMO, SO_A_GERENCIA, daGerencia, type DadosDoMembro } from './membro';
import { exigirSenhaAdm } from './senha-adm';

const ULTIMO_GERENTE = 'A empresa precisa de alguém da gerência com a permissão "Equipe".';

/** Who may leave the staff, and what else goes with him. */
export function saidaDaEquipe(business: Business): void {
  const { documents, duties } = business;
  const ler = (local: string, uid: string) => documents.get<DadosDoMembro>(`locais/${local}/usuarios/${uid}`);

  duties.refuse<DadosDoMembro>('usuarios', ({ before, after, id, local, uid }) => {
    if (after || !uid || uid === id) return;
    const { excluirCliente, excluirEquipe } = AcaoSenhaAdm;
    exigirSenhaAdm(business, local, uid, before?.empresa ? excluirEquipe : excluirCliente);
  });

  duties.refuse<DadosDoMembro>('usuarios', ({ before, after, id, local, uid }) => {
    if (!before?.empresa) return;
    if (!after && uid) {
      if (uid === id) throw new Recusa(A_SI_MESMO);
      if (daGerencia(before) && !daGerencia(ler(local, uid))) throw new Recusa(SO_A_GERENCIA);
    }
    // Nobody could let anybody in any more.
    if (!contrata(before) || contrata(after)) return;
    const gerentes = documents.find<DadosDoMembro>(`locais/${local}/usuarios`, {
      where: { tipo: TipoUsuario.gerencia },
    });
    if (!gerentes.some(contrata)) throw new Recusa(ULTIMO_GERENTE);
  });

  // His documents in other units would bring him back with the next change there.
  duties.follow<DadosDoMembro>('usuarios', ({ before, after, id, local }) => {
    if (!before?.empresa || after?.empresa) return;
    for (const outro of documents.find('locais')) {
      const { locais = [] } = ler(outro.id, id) ?? {};
      if (!locais?.includes(local)) continue;
      documents.update(`locais/${outro.id}/usuarios/${id}`, { locais: locais.filter((unidade) => unidade !== local) });
    }
  });

  // A member sees only the orders of the deliverer that he is, and nobody could give him any.
  duties.follow('entregadores', ({ after, id, local }) => {
    if (after) return;
    const usuarios = `locais/${local}/usuarios`;
    for (const membro of documents.find(usuarios, { where: { 'entregador.id': id } })) {
      documents.update(`${usuarios}/${membro.id}`, { entregador: null });
    }
  });
}

/** Whether the member can hire anybody, managers included. */
function contrata(membro: DadosDoMembro | undefined): boolean {
  return !!membro?.empresa && daGerencia(membro) && !!membro.permissoes?.menu?.includes(PermissaoMenu.equipe);
}
