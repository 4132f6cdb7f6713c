import { EMAIL, type Account } from '../../auth/accounts';
import { hashPassword } from '../../auth/passwords';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import type { Data } from '../frame/plain-values';

const GERENCIA = 'Gerência';
const PAPEIS = ['Atendimento', 'Garçom', 'Produção', 'Entregador', GERENCIA];
const TAMANHO_DA_SENHA = 6;

/** What the staff's editor decides of a member. The rest of the document is the person's or the back end's own. */
const DO_EDITOR = ['nome', 'celular', 'email', 'tipo', 'permissoes', 'entregador', 'locais'];

interface Membro extends Data {
  uid?: string;
  email?: string;
  tipo?: string;
  empresa?: boolean;
  administrador?: boolean;
  kelbo?: boolean;
  locais?: string[];
}

/** The staff's accounts: whoever manages the staff makes them and changes them, with their roles and permissions. */
export function membros({ api, accounts, clock, documents, equipe }: Business): void {
  const ler = (local: string, uid: string) => documents.get<Membro>(`locais/${local}/usuarios/${uid}`);

  api.post('/usuarios', async (c) => {
    const { local, senha, usuario, email } = await lerPedido(c);
    const conhecida = accounts.find('email', email);
    // A stranger may have opened the account with this address, to be given the staff's rights by mistake.
    if (conhecida && !conhecida.emailVerified) throw new Refusal(409, EMAIL_SEM_DONO);
    if (!conhecida && senha.length < TAMANHO_DA_SENHA) throw new Refusal(400, 'Digite no mínimo 6 caracteres');
    const passwordHash = await hashPassword(senha);
    const { uid } = conhecida ?? accounts.create({ email, passwordHash });
    gravar(c, local, uid, usuario);
    const aviso = conhecida ? 'Usuário cadastrado! Ele entra com a senha que já usa.' : 'Usuário cadastrado!';
    return c.json({ msg: aviso });
  });

  api.put('/usuarios', async (c) => {
    const { local, senha, usuario, email } = await lerPedido(c);
    const conta = usuario.uid ? accounts.find('uid', usuario.uid) : undefined;
    const atual = conta && ler(local, conta.uid);
    if (!conta || !atual?.empresa) throw new Refusal(404, 'Usuário não encontrado.');
    exigirAlcance(c, local, conta.uid, usuario, atual);
    if (senha || email !== conta.email) await trocarCredenciais(c, conta, email, senha);
    gravar(c, local, conta.uid, usuario);
    return c.json({ msg: 'Usuário alterado!' });
  });

  async function lerPedido(c: ApiContext) {
    const { local, senha, usuario } = await readBody(c, { local: 'id', senha: 'text', usuario: 'record' });
    const membro = usuario as Membro;
    const { tipo } = equipe.exigir(c, local, 'Equipe');
    const email = typeof membro.email === 'string' ? membro.email.trim().toLowerCase() : '';
    if (!EMAIL.test(email)) throw new Refusal(400, 'Digite um e-mail válido');
    if (!PAPEIS.includes(membro.tipo ?? '')) throw new Refusal(400, 'Escolha o perfil do usuário');
    if (membro.tipo === GERENCIA && tipo !== GERENCIA) throw new Refusal(403, SO_A_GERENCIA);
    return { local, senha, usuario: membro, email };
  }

  /** Whoever is not the management neither changes it nor gives himself more than he has. */
  function exigirAlcance(c: ApiContext, local: string, uid: string, usuario: Membro, atual: Membro): void {
    if (atual.administrador || atual.kelbo) throw new Refusal(403, 'Esta conta não é da empresa.');
    if (equipe.exigir(c, local).tipo === GERENCIA) return;
    const muda =
      JSON.stringify([usuario.tipo, usuario.permissoes]) !== JSON.stringify([atual.tipo, atual['permissoes']]);
    if (atual.tipo === GERENCIA || (uid === c.get('uid') && muda)) throw new Refusal(403, SO_A_GERENCIA);
  }

  /** The sign-in opens every business that the person works in, so each of them has to agree. */
  async function trocarCredenciais(c: ApiContext, conta: Account, email: string, senha: string): Promise<void> {
    for (const { id } of documents.find('locais')) if (equipe.membro(id, conta.uid)) equipe.exigir(c, id, 'Equipe');
    if (senha && senha.length < TAMANHO_DA_SENHA) throw new Refusal(400, 'Digite no mínimo 6 caracteres');
    const passwordHash = senha ? await hashPassword(senha) : undefined;
    if (email !== conta.email && accounts.find('email', email)) throw new Refusal(409, 'E-mail já está cadastrado.');
    // As it is by now: hashing takes a while.
    const atual = accounts.find('uid', conta.uid);
    if (!atual) throw new Refusal(404, 'Usuário não encontrado.');
    if (passwordHash) accounts.signOut({ ...atual, email, passwordHash });
    else accounts.save({ ...atual, email });
  }

  /** Into every business that the member works in, and out of those that he has left, as far as the caller may. */
  function gravar(c: ApiContext, local: string, uid: string, usuario: Membro): void {
    const campos = Object.fromEntries(
      DO_EDITOR.filter((campo) => campo in usuario).map((campo) => [campo, usuario[campo]]),
    );
    const { locais } = usuario;
    const outros = Array.isArray(locais) ? documents.find('locais').filter(({ id }) => podeEquipar(c, id)) : [];
    documents.together(() => {
      for (const id of new Set([local, ...outros.map((outro) => outro.id)])) {
        const caminho = `locais/${id}/usuarios/${uid}`;
        const atual = documents.get<Membro>(caminho);
        if (id !== local && !locais?.includes(id)) {
          if (atual?.empresa) documents.remove(caminho);
        } else if (atual) documents.update(caminho, { ...campos, empresa: true, uid });
        else documents.set(caminho, { ...campos, empresa: true, uid, dataCadastro: clock.now() });
      }
    });
  }

  function podeEquipar(c: ApiContext, local: string): boolean {
    return !!equipe.membro(local, c.get('uid'))?.permissoes?.menu.includes('Equipe');
  }
}

const SO_A_GERENCIA = 'Só a gerência pode fazer isso.';
const EMAIL_SEM_DONO =
  'Este e-mail já tem uma conta. Peça à pessoa que defina uma nova senha em "Esqueci minha senha" e tente novamente.';
