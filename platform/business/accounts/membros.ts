import { isDeepStrictEqual } from 'node:util';
import { PAPEIS_DA_EQUIPE } from '../../../app/accounts/acesso';
import { recusaDoEmail } from '../../../app/accounts/conta-especial';
import { PermissaoMenu } from '../../../app/accounts/usuario';
import { AcaoSenhaAdm } from '../../../app/core/business-document/local';
import { normalizar } from '../../../app/core/lists/texto-de-busca';
import { EMAIL, type Account, type SignIn } from '../../auth/accounts';
import { hashPassword } from '../../auth/passwords';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import type { Data } from '../frame/plain-values';
import { A_SI_MESMO, daGerencia, exigirAlcance, SO_A_GERENCIA, type DadosDoMembro } from './membro';
import { exigirSenhaAdm } from './senha-adm';

const TAMANHO_DA_SENHA = 6;
/** Of a name. It stands in every order that he enters. */
const MAIOR_TEXTO = 300;
const CONVITE_MINUTOS = 7 * 24 * 60;

/** What the staff's editor decides of a member. The rest of the document is the person's or the back end's own. */
const DO_EDITOR = ['nome', 'celular', 'email', 'tipo', 'permissoes', 'entregador'];

/** What the staff's editor has sent. */
interface Ficha {
  local: string;
  usuario: DadosDoMembro;
  email: string;
  /** Nothing where the password stays as it is. */
  passwordHash: string | undefined;
}

/** The staff's accounts: whoever manages the staff makes them and changes them, with their roles and permissions. */
export function membros(business: Business): void {
  const { api, accounts, clock, documents, equipe, memory, outbox, passwordLinks } = business;
  const ler = (local: string, uid = '') => documents.get<DadosDoMembro>(`locais/${local}/usuarios/${uid}`);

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
    const membro = usuario as DadosDoMembro;
    equipe.exigir(c, local, PermissaoMenu.equipe);
    const { cadastrarEquipe, editarEquipe } = AcaoSenhaAdm;
    exigirSenhaAdm(business, local, c.get('uid')!, c.req.method === 'PUT' ? editarEquipe : cadastrarEquipe);
    const email = typeof membro.email === 'string' ? membro.email.trim().toLowerCase() : '';
    if (!EMAIL.test(email)) throw new Refusal(400, 'Digite um e-mail válido');
    const recusa = recusaDoEmail(email, ler(local, c.get('uid')));
    if (recusa) throw new Refusal(403, recusa);
    if (!PAPEIS_DA_EQUIPE.includes(membro.tipo)) throw new Refusal(400, 'Escolha o perfil do usuário');
    const { nome, celular, permissoes, locais } = membro;
    const textos = [nome ?? '', celular ?? ''].every(
      (valor) => typeof valor === 'string' && valor.length <= MAIOR_TEXTO,
    );
    const listas = [permissoes?.menu ?? [], permissoes?.pedidos ?? [], locais ?? []].every(saoTextos);
    if (!textos || !listas) throw new Refusal(400, 'Dados incorretos: usuario.');
    if (senha && senha.length < TAMANHO_DA_SENHA) throw new Refusal(400, SENHA_CURTA);
    return { local, usuario: membro, email, passwordHash: senha ? await hashPassword(senha) : undefined };
  }

  // With which address the business has made an account: its owner may have changed it since.
  const feitaAqui = ({ uid, email }: Account) => memory.get(`conta-da-equipe/${uid}`) === email;
  /** Notes who had his account before he was hired. */
  const contaPropria = (uid: string) => `conta-propria/${uid}`;
  const temCartoes = (uid: string) =>
    documents
      .find('locais', { only: [] })
      .some(({ id }) => documents.find(`locais/${id}/usuarios/${uid}/cartoes`, { limit: 1 }).length);

  function cadastrar(c: ApiContext, ficha: Ficha): string {
    const { local, usuario, email, passwordHash } = ficha;
    const conhecida = accounts.find('email', email);
    const membro = conhecida && ler(local, conhecida.uid);
    if (membro?.empresa) {
      // The answer to the first time was lost. Whether the password is that of the account is not for others to find out.
      if (isDeepStrictEqual(doEditor(membro), doEditor({ ...usuario, email }))) return CADASTRADO;
      throw new Refusal(409, EMAIL_EM_USO);
    }
    // A stranger may have opened the account with this address, to be given the staff's rights by mistake.
    if (conhecida && !conhecida.emailVerified && !feitaAqui(conhecida)) {
      const saida = outbox.sendsMail ? PROVE_QUE_E_SEU : 'Cadastre a pessoa com outro.';
      throw new Refusal(409, `Este e-mail já tem uma conta. ${saida}`);
    }
    if (!conhecida && !passwordHash) throw new Refusal(400, SENHA_CURTA);
    const conta = conhecida ?? accounts.create({ email, passwordHash });
    if (!conhecida) memory.set(`conta-da-equipe/${conta.uid}`, email);
    else if (membro || !feitaAqui(conhecida)) memory.set(contaPropria(conhecida.uid), true);
    gravar(c, conta.uid, ficha);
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

  function alterar(c: ApiContext, ficha: Ficha): void {
    const { local, usuario, email, passwordHash } = ficha;
    const conta = usuario.uid ? accounts.find('uid', usuario.uid) : undefined;
    if (!conta || !ler(local, conta.uid)?.empresa) throw new Refusal(404, 'Usuário não encontrado.');
    const trocaCredenciais = !!passwordHash || email !== conta.email;
    // With a new password, whoever has hired a customer would order with his cards.
    const ehCliente = () => memory.get(contaPropria(conta.uid)) || temCartoes(conta.uid);
    if (trocaCredenciais && conta.uid !== c.get('uid') && ehCliente()) throw new Refusal(403, CONTA_PROPRIA);
    gravar(c, conta.uid, ficha, trocaCredenciais);
    if (trocaCredenciais) trocar(c, conta, email, passwordHash);
  }

  function trocar(c: ApiContext, conta: Account, email: string, passwordHash = conta.passwordHash): void {
    const emailNovo = email !== conta.email;
    if (emailNovo && accounts.find('email', email)) throw new Refusal(409, EMAIL_EM_USO);
    const mudada = { ...conta, email, emailVerified: conta.emailVerified && !emailNovo, passwordHash };
    // Whoever was invited at a mistyped address comes in no more.
    accounts.signOut(mudada, conta.uid === c.get('uid') ? entrada(c) : undefined);
  }

  /**
   * Into every unit that the member is to work in, and out of those that he leaves. The caller needs the right to it in
   * each of them; the sign-in opens them all.
   */
  function gravar(c: ApiContext, uid: string, { local, usuario, email }: Ficha, trocaCredenciais = false): void {
    const campos = doEditor({ ...usuario, email });
    const unidades = unidadesDe(usuario, local);
    const aSiMesmo = uid === c.get('uid');
    for (const { id, nome } of documents.find('locais')) {
      const caminho = `locais/${id}/usuarios/${uid}`;
      const atual = documents.get<DadosDoMembro>(caminho);
      const trabalha = unidades.includes(id);
      if (!trabalha && !atual?.empresa) continue;
      if (!equipe.pode(id, c.get('uid'), PermissaoMenu.equipe)) {
        if (atual?.empresa && trabalha && !trocaCredenciais) continue;
        throw new Refusal(403, `Você não cuida da equipe da unidade "${nome as string}".`);
      }
      const quem = ler(id, c.get('uid'))!;
      exigirAlcance(quem, aSiMesmo, usuario, atual);
      // He could sign in as his colleague, and what he does then is that one's.
      if (trocaCredenciais && !aSiMesmo && !daGerencia(quem)) throw new Refusal(403, SO_A_GERENCIA);
      if (!atual?.empresa && !daGerencia(quem) && !nomeLivre(id, usuario)) throw new Refusal(409, NOME_EM_USO);
      if (!trabalha && aSiMesmo) throw new Refusal(403, A_SI_MESMO);
      const novo = { ...campos, locais: unidades, empresa: true, uid };
      if (!trabalha) documents.remove(caminho);
      else if (atual) documents.update(caminho, novo);
      else documents.set(caminho, { ...novo, dataCadastro: clock.now() });
    }
  }

  /** What somebody does under the name of a colleague, the business takes for his. */
  function nomeLivre(local: string, { nome }: DadosDoMembro): boolean {
    const letras = (texto?: string | null) => normalizar(texto ?? '').replaceAll(/[^a-z\d]/g, '');
    const colegas = documents.find<DadosDoMembro>(`locais/${local}/usuarios`, { where: { empresa: true } });
    return letras(nome) !== '' && !colegas.some((colega) => letras(colega.nome) === letras(nome));
  }
}

/** Whoever changes his own password goes on with his work, on this device alone. */
function entrada(c: ApiContext): SignIn {
  const { session, auth_time: signedInAt } = c.get('token')!;
  return { session: session as string | undefined, signedInAt: Number(signedInAt) };
}

function doEditor(membro: DadosDoMembro): Data {
  return Object.fromEntries(DO_EDITOR.filter((campo) => campo in membro).map((campo) => [campo, membro[campo]]));
}

function saoTextos(valor: unknown): boolean {
  return Array.isArray(valor) && valor.every((item) => typeof item === 'string');
}

/** The business's only one, where the app had nothing to choose from. */
function unidadesDe({ locais }: DadosDoMembro, local: string): string[] {
  return Array.isArray(locais) && locais.length ? locais : [local];
}

const CADASTRADO = 'Usuário cadastrado!';
const SENHA_CURTA = 'Digite no mínimo 6 caracteres';
const NOME_EM_USO = 'Já há alguém com este nome na equipe. Digite também o sobrenome.';
const EMAIL_EM_USO = 'E-mail já está cadastrado.';
const CONTA_PROPRIA = 'Esta pessoa já tinha a sua conta. Só ela mesma pode mudar o e-mail e a senha.';
const PROVE_QUE_E_SEU = 'Peça à pessoa que defina uma nova senha em "Esqueci minha senha" e tente novamente.';
