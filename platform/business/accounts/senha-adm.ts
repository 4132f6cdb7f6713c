import type { AcaoSenhaAdm, Local } from '../../../app/core/business-document/local';
import { GUARDADO } from '../../../app/core/guardado';
import { Recusa } from '../../../app/core/recusa';
import { hashPassword, isPassword } from '../../auth/passwords';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';
import { Palpites } from './palpites-da-senha';

/** Whoever was asked for it in an editor may take a while to save. */
const VALE_MS = 60 * 60 * 1000;
/** It was given for one thing, which may take a second try, or need another one besides. */
const POUCO_MS = 5 * 60 * 1000;

/** The password with which a business guards its sensitive actions. The business document only says that there is one. */
export function senhaAdm(business: Business): void {
  const { api, clock, documents, duties, equipe, memory } = business;
  const palpites = new Palpites(business);
  const confere = async (local: string, uid: string, ...senhas: string[]): Promise<boolean> => {
    const hash = memory.get<string>(chave(local));
    palpites.contar(local, uid, hash);
    const iguais = hash ? await Promise.all(senhas.map((senha) => isPassword(senha, hash))) : [];
    const certa = iguais.includes(true);
    if (certa) palpites.perdoar(local, uid, hash);
    return certa;
  };
  const existe = (local: string) => !!documents.get(`locais/${local}`)?.['senhaAdm'];

  api.post('/senha-adm/criar', async (c) => {
    const { localId, senha, opcoes } = await readBody(c, { localId: 'id', senha: 'text', opcoes: 'texts' });
    equipe.exigirGerencia(c, localId);
    if (!senha) throw new Refusal(400, 'Digite uma senha.');
    // Hashing takes a while, in which another manager could set one: it is looked at last.
    const hash = await hashPassword(senha);
    if (!existe(localId)) memory.set(chave(localId), hash);
    // Unless the answer to the first time was lost.
    else if (!(await confere(localId, c.get('uid')!, senha))) {
      throw new Refusal(409, 'Já existe uma senha. Informe a senha atual para alterá-la.');
    }
    documents.update(`locais/${localId}`, { senhaAdm: GUARDADO, opcoesExibeSenha: opcoes });
    return c.json({ sucesso: true, msg: 'Senha criada com sucesso!' });
  });

  api.put('/senha-adm/alterar', async (c) => {
    const body = await readBody(c, { localId: 'id', senha: 'text?', senhaAtual: 'text', opcoes: 'texts' });
    equipe.exigirGerencia(c, body.localId);
    // It is the new one already where the answer to the first time was lost.
    const senhas = body.senha ? [body.senhaAtual, body.senha] : [body.senhaAtual];
    if (!(await confere(body.localId, c.get('uid')!, ...senhas))) return c.json(SENHA_INCORRETA);
    // An empty new password leaves the old one: only the guarded actions change.
    if (body.senha) memory.set(chave(body.localId), await hashPassword(body.senha));
    documents.update(`locais/${body.localId}`, { opcoesExibeSenha: body.opcoes });
    return c.json({ sucesso: true, msg: body.senha ? 'Senha alterada com sucesso!' : 'Salvo com sucesso!' });
  });

  api.post('/senha-adm/confirmar', async (c) => {
    const { localId, senha, acoes } = await readBody(c, { localId: 'id', senha: 'text', acoes: 'texts?' });
    equipe.exigir(c, localId);
    const uid = c.get('uid')!;
    const certa = await confere(localId, uid, senha);
    if (certa) {
      const agora = clock.now().getTime();
      // Older apps do not say what they ask for.
      memory.set(chaveDeQuem(localId, uid), agora + (acoes ? POUCO_MS : VALE_MS));
      for (const acao of acoes ?? []) memory.set(chaveDeQuem(localId, uid, acao), agora + VALE_MS);
    }
    return c.json(certa ? { sucesso: true, msg: 'Senha confirmada.' } : SENHA_INCORRETA);
  });

  api.post('/senha-adm/remover', async (c) => {
    const { localId, senhaAtual = '' } = await readBody(c, { localId: 'id', senhaAtual: 'text?' });
    equipe.exigirGerencia(c, localId);
    if (existe(localId) && !(await confere(localId, c.get('uid')!, senhaAtual))) return c.json(SENHA_INCORRETA);
    removerSenhaAdm({ documents, memory }, localId);
    return c.json({ sucesso: true, msg: 'Senha removida com sucesso!' });
  });

  duties.keep('locais', ['senhaAdm', 'opcoesExibeSenha']);
}

/** Refuses a member what the business guards with its password, unless he has just given it. */
export function exigirSenhaAdm(
  { clock, documents, memory }: Pick<Business, 'clock' | 'documents' | 'memory'>,
  local: string,
  uid: string,
  acao: AcaoSenhaAdm,
): void {
  const { senhaAdm, opcoesExibeSenha } = documents.get<Local>(`locais/${local}`) ?? {};
  if (!senhaAdm || !opcoesExibeSenha?.includes(acao)) return;
  const agora = clock.now().getTime();
  const chaves = [chaveDeQuem(local, uid), chaveDeQuem(local, uid, acao)];
  const valem = chaves.filter((chave) => (memory.get<number>(chave) ?? 0) >= agora);
  if (!valem.length) throw new Recusa('Para fazer isso, informe a senha master.');
  for (const chave of valem) memory.set(chave, Math.min(memory.get<number>(chave)!, agora + POUCO_MS));
}

export function removerSenhaAdm({ documents, memory }: Pick<Business, 'documents' | 'memory'>, local: string): void {
  documents.update(`locais/${local}`, { senhaAdm: null });
  memory.remove(chave(local));
}

function chave(local: string): string {
  return `senha-adm/${local}`;
}

/** Until when what a member has given holds: for that action, or for all. */
export function chaveDeQuem(local: string, uid: string, acao = ''): string {
  return `senha-adm-informada/${local}/${uid}${acao && `/${acao}`}`;
}

const SENHA_INCORRETA = { sucesso: false, msg: 'Senha incorreta.' };
