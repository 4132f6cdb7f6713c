import { isDeepStrictEqual } from 'node:util';
import { PAPEIS_DA_EQUIPE } from '../../../app/accounts/acesso';
import { recusaDoEmail } from '../../../app/accounts/conta-especial';
import { PermissaoMenu, TipoUsuario } from '../../../app/accounts/usuario';
import { AcaoSenhaAdm } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import { EMAIL, type Account, type SignIn } from '../../auth/accounts';
import { hashPassword, isPassword } from '../../auth/passwords';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import type { Data } from '../frame/plain-values';
import { exigirSenhaAdm } from './senha-adm';

const GERENCIA = TipoUsuario.gerencia;
const EQUIPE = PermissaoMenu.equipe;
const TAMANHO_DA_SENHA = 6;
const CONVITE_MINUTOS = 7 * 24 * 60;

/** What the staff's editor decides of a member. The rest of the document is the person's or the back end's own. */
const DO_EDITOR = ['nome', 'celular', 'email', 'tipo', 'permissoes', 'entregador'];

interface Membro extends Data {
  uid?: string;
  email?: string;
  tipo?: string;
  empresa?: boolean;
  administrador?: boolean;
  kelbo?: boolean;
  permissoes?: { menu?: string[]; pedidos?: string[] };
  locais?: string[];
}

/** What the staff's editor has sent. */
interface Ficha {
  local: string;
  usuario: Membro;
  email: string;
  /** Nothing where the password stays as it is. */
  passwordHash: string | undefined;
  /** It is the one that the account has. */
  mesmaSenha: boolean;
}

/** The staff's accounts: whoever manages the staff makes them and changes them, with their roles and permissions. */
export function membros(business: Business): void {
  const { api, accounts, clock, documents, duties, equipe, memory, outbox, passwordLinks } = business;
  const ler = (local: string, uid = '') => documents.get<Membro>(`locais/${local}/usuarios/${uid}`);

  api.post('/usuarios', async (c) => {
    const ficha = await lerFicha(c);
    return c.json({ msg: documents.together(() => cadastrar(c, ficha)) });
  });

  api.put('/usuarios', async (c) => {
    const ficha = await lerFicha(c);
    documents.together(() => alterar(c, ficha));
    return c.json({ msg: 'Usuário alterado!' });
  });

  async function lerFicha(c: ApiContext): Promise<Ficha> {
    const { local, senha, usuario } = await readBody(c, { local: 'id', senha: 'text?', usuario: 'record' });
    const membro = usuario as Membro;
    equipe.exigir(c, local, EQUIPE);
    const { cadastrarEquipe, editarEquipe } = AcaoSenhaAdm;
    exigirSenhaAdm(business, local, c.get('uid')!, c.req.method === 'PUT' ? editarEquipe : cadastrarEquipe);
    const email = typeof membro.email === 'string' ? membro.email.trim().toLowerCase() : '';
    if (!EMAIL.test(email)) throw new Refusal(400, 'Digite um e-mail válido');
    const recusa = recusaDoEmail(email, ler(local, c.get('uid')));
    if (recusa) throw new Refusal(403, recusa);
    if (!PAPEIS_DA_EQUIPE.includes(membro.tipo)) throw new Refusal(400, 'Escolha o perfil do usuário');
    const { nome, celular, permissoes, locais } = membro;
    const textos = [nome ?? '', celular ?? ''].every((valor) => typeof valor === 'string');
    const listas = [permissoes?.menu ?? [], permissoes?.pedidos ?? [], locais ?? []].every(saoTextos);
    if (!textos || !listas) throw new Refusal(400, 'Dados incorretos: usuario.');
    if (senha && senha.length < TAMANHO_DA_SENHA) throw new Refusal(400, SENHA_CURTA);
    const { passwordHash: atual } = accounts.find('email', email) ?? {};
    const mesmaSenha = !!senha && !!atual && (await isPassword(senha, atual));
    return { local, usuario: membro, email, passwordHash: senha ? await hashPassword(senha) : undefined, mesmaSenha };
  }

  // With which address the business has made an account: its owner may have changed it since.
  const feitaAqui = ({ uid, email }: Account) => memory.get(`conta-da-equipe/${uid}`) === email;
  /** Notes who had his account before he was hired. */
  const contaPropria = (uid: string) => `conta-propria/${uid}`;

  function cadastrar(c: ApiContext, { local, usuario, email, passwordHash, mesmaSenha }: Ficha): string {
    const conhecida = accounts.find('email', email);
    const membro = conhecida && ler(local, conhecida.uid);
    if (membro?.empresa) {
      // The answer to the first time was lost.
      if (mesmaSenha && isDeepStrictEqual(doEditor(membro), doEditor({ ...usuario, email }))) return CADASTRADO;
      throw new Refusal(409, EMAIL_EM_USO);
    }
    // A stranger may have opened the account with this address, to be given the staff's rights by mistake.
    if (conhecida && !conhecida.emailVerified && !feitaAqui(conhecida)) throw new Refusal(409, EMAIL_SEM_DONO);
    if (!conhecida && !passwordHash) throw new Refusal(400, SENHA_CURTA);
    const conta = conhecida ?? accounts.create({ email, passwordHash });
    if (!conhecida) memory.set(`conta-da-equipe/${conta.uid}`, email);
    else if (!feitaAqui(conhecida)) memory.set(contaPropria(conhecida.uid), true);
    gravar(c, conta.uid, { ...usuario, email }, unidadesDe(usuario, local));
    if (!conhecida) convidar(conta, local);
    return conhecida ? 'Usuário cadastrado! Ele entra com a senha que já usa.' : CADASTRADO;
  }

  /** Whoever typed the password for him knows it: with the link he chooses one of his own. */
  function convidar(conta: Account, local: string): void {
    if (!outbox.sendsMail) return;
    const { nome = '' } = documents.get<{ nome?: string }>(`locais/${local}`) ?? {};
    const link = passwordLinks.create(conta, CONVITE_MINUTOS);
    const text = `Você agora faz parte da equipe de ${nome}. Para escolher a sua senha, abra este endereço: ${link}`;
    outbox.send({ kind: 'E-mail', to: conta.email!, subject: `Convite de ${nome}`, text });
  }

  function alterar(c: ApiContext, { local, usuario, email, passwordHash }: Ficha): void {
    const conta = usuario.uid ? accounts.find('uid', usuario.uid) : undefined;
    if (!conta || !ler(local, conta.uid)?.empresa) throw new Refusal(404, 'Usuário não encontrado.');
    const trocaCredenciais = !!passwordHash || email !== conta.email;
    // With a new password, whoever has hired a customer would order with his cards.
    if (trocaCredenciais && conta.uid !== c.get('uid') && memory.get(contaPropria(conta.uid))) {
      throw new Refusal(403, CONTA_PROPRIA);
    }
    gravar(c, conta.uid, { ...usuario, email }, unidadesDe(usuario, local), trocaCredenciais);
    if (trocaCredenciais) trocar(c, conta, email, passwordHash);
  }

  function trocar(c: ApiContext, conta: Account, email: string, passwordHash = conta.passwordHash): void {
    const emailNovo = email !== conta.email;
    if (emailNovo && accounts.find('email', email)) throw new Refusal(409, EMAIL_EM_USO);
    const mudada = { ...conta, email, emailVerified: conta.emailVerified && !emailNovo, passwordHash };
    if (passwordHash === conta.passwordHash) accounts.save(mudada);
    else accounts.signOut(mudada, conta.uid === c.get('uid') ? entrada(c) : undefined);
  }

  /**
   * Into every unit that the member is to work in, and out of those that he leaves. The caller needs the right to it in
   * each of them; the sign-in opens them all.
   */
  function gravar(c: ApiContext, uid: string, usuario: Membro, unidades: string[], trocaCredenciais = false): void {
    const campos = doEditor(usuario);
    for (const { id, nome } of documents.find('locais')) {
      const caminho = `locais/${id}/usuarios/${uid}`;
      const atual = documents.get<Membro>(caminho);
      const trabalha = unidades.includes(id);
      if (!trabalha && !atual?.empresa) continue;
      if (!equipe.membro(id, c.get('uid'))?.permissoes.menu.includes(EQUIPE)) {
        if (atual?.empresa && trabalha && !trocaCredenciais) continue;
        throw new Refusal(403, `Você não cuida da equipe da unidade "${nome as string}".`);
      }
      exigirAlcance(c, id, uid, usuario, atual);
      if (trocaCredenciais && uid !== c.get('uid')) exigirAcessos(c, id, acessosDe(atual));
      if (!trabalha && uid === c.get('uid')) throw new Refusal(403, A_SI_MESMO);
      const novo = { ...campos, locais: unidades, empresa: true, uid };
      if (!trabalha) documents.remove(caminho);
      else if (atual) documents.update(caminho, novo);
      else documents.set(caminho, { ...novo, dataCadastro: clock.now() });
    }
  }

  /** Whoever is not the management neither makes nor changes it, and gives nobody more than he has himself. */
  function exigirAlcance(c: ApiContext, local: string, uid: string, usuario: Membro, atual: Membro | undefined): void {
    const quem = ler(local, c.get('uid'))!;
    const daPlataforma = atual?.administrador || atual?.kelbo;
    if (daPlataforma && !quem.administrador && uid !== c.get('uid'))
      throw new Refusal(403, 'Esta conta não é da empresa.');
    if (quem.tipo === GERENCIA) return;
    const acesso = ({ tipo, permissoes }: Membro) => ({ tipo, permissoes });
    const muda = !isDeepStrictEqual(acesso(usuario), acesso(atual ?? {}));
    const daGerencia = usuario.tipo === GERENCIA || atual?.tipo === GERENCIA;
    if (daGerencia || (uid === c.get('uid') && muda)) throw new Refusal(403, SO_A_GERENCIA);
    const antes = acessosDe(atual);
    exigirAcessos(
      c,
      local,
      acessosDe(usuario).filter((acesso) => !antes.includes(acesso)),
    );
  }

  /** Otherwise he would hire a second self with more rights, or sign in as somebody who has them. */
  function exigirAcessos(c: ApiContext, local: string, acessos: string[]): void {
    const quem = ler(local, c.get('uid'))!;
    const proprios = acessosDe(quem);
    if (quem.tipo !== GERENCIA && !acessos.every((acesso) => proprios.includes(acesso))) {
      throw new Refusal(403, SO_O_PROPRIO);
    }
  }

  // His documents in other units would bring him back with the next change there.
  duties.follow<Membro>('usuarios', ({ before, after, id, local }) => {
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

  duties.refuse<Membro>('usuarios', ({ before, after, id, local, uid }) => {
    if (!after && uid && uid !== id) {
      const { excluirCliente, excluirEquipe } = AcaoSenhaAdm;
      exigirSenhaAdm(business, local, uid, before?.empresa ? excluirEquipe : excluirCliente);
    }
    if (!before?.empresa) return;
    if (!after && uid) {
      if (uid === id) throw new Recusa(A_SI_MESMO);
      if (before.tipo === GERENCIA && ler(local, uid)?.tipo !== GERENCIA) throw new Recusa(SO_A_GERENCIA);
    }
    // Nobody could let anybody in any more.
    const gerentes = () => documents.find<Membro>(`locais/${local}/usuarios`, { where: { tipo: GERENCIA } });
    if (contrata(before) && !contrata(after) && !gerentes().some(contrata)) throw new Recusa(ULTIMO_GERENTE);
  });
}

/** Whoever changes his own password goes on with his work, on this device alone. */
function entrada(c: ApiContext): SignIn {
  const { session, auth_time: signedInAt } = c.get('token')!;
  return { session: session as string | undefined, signedInAt: Number(signedInAt) };
}

function doEditor(membro: Membro): Data {
  return Object.fromEntries(DO_EDITOR.filter((campo) => campo in membro).map((campo) => [campo, membro[campo]]));
}

/** Whether the member can hire anybody, managers included. */
function contrata(membro: Membro | undefined): boolean {
  return !!membro?.empresa && membro.tipo === GERENCIA && !!membro.permissoes?.menu?.includes(EQUIPE);
}

/** Every right of a member. The counter's role opens the cash register. */
function acessosDe({ tipo, permissoes }: Membro = {}): string[] {
  const acoes = permissoes?.pedidos?.map((acao) => `pedidos: ${acao}`) ?? [];
  return [...(permissoes?.menu ?? []), ...acoes, ...(tipo === TipoUsuario.atendimento ? [tipo] : [])];
}

function saoTextos(valor: unknown): boolean {
  return Array.isArray(valor) && valor.every((item) => typeof item === 'string');
}

/** The business's only one, where the app had nothing to choose from. */
function unidadesDe({ locais }: Membro, local: string): string[] {
  return Array.isArray(locais) && locais.length ? locais : [local];
}

const CADASTRADO = 'Usuário cadastrado!';
const SENHA_CURTA = 'Digite no mínimo 6 caracteres';
const SO_A_GERENCIA = 'Só a gerência pode fazer isso.';
const SO_O_PROPRIO = 'Você só pode dar acesso ao que você mesmo acessa. Peça a alguém da gerência.';
const A_SI_MESMO = 'Você não pode excluir a si mesmo da equipe. Peça a outra pessoa da gerência.';
const ULTIMO_GERENTE = 'A empresa precisa de alguém da gerência com a permissão "Equipe".';
const EMAIL_EM_USO = 'E-mail já está cadastrado.';
const CONTA_PROPRIA = 'Esta pessoa já tinha a sua conta. Só ela mesma pode mudar o e-mail e a senha.';
const EMAIL_SEM_DONO =
  'Este e-mail já tem uma conta. Peça à pessoa que defina uma nova senha em "Esqueci minha senha" e tente novamente.';
