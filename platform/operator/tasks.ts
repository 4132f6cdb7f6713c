/*
 * Does the work behind the operator's commands. The desk picks a function from `TASKS` by its name
 * and passes it the running `Business` and then the words in their order; the text that comes back
 * is the answer. Input that cannot be used is thrown as a `Mistake`, whose message the desk sends
 * back with status 400, while other errors pass through. The first shop needs data without units
 * and a further unit needs one to be there, and both are made by `createUnit`.
 */
import { PermissaoMenu, PermissaoPedido, TipoUsuario, type Usuario } from '../../app/accounts/usuario';
import { MetodoLogin, novaConfigLocal } from '../../app/core/business-document/config-local';
import { FormaPagamentoTipo, type Local } from '../../app/core/business-document/local';
import { EMAIL } from '../auth/accounts';
import { hashPassword } from '../auth/passwords';
import { removerSenhaAdm } from '../business/accounts/senha-adm';
import type { Business } from '../business/business';
import { Mistake } from '../mistake';

/** Without these, customers would see no menu, or could not order from it. */
const INICIO: Pick<Local, 'config' | 'fps' | 'finalizarPedidos'> = {
  fps: [FormaPagamentoTipo.dinheiro],
  // "Funcionamento" shows it on.
  finalizarPedidos: true,
  config: {
    ...novaConfigLocal(),
    login: [MetodoLogin.email, MetodoLogin.anonimo],
    // It shows the name of the shop.
    exibeCapa: true,
    layoutInicial: 3,
    layoutProdutos: 2,
  },
};

/**
 * 1440 minutes, the "one day" that the answer of `linkToPassword` promises. The two have to change
 * together.
 */
const LINK_MINUTES = 24 * 60;

/**
 * What a manager brings along to a further unit. His uid comes from the id of the document, and
 * the date and the list of units are set anew.
 */
type Gerente = Pick<Usuario, 'nome' | 'email' | 'celular' | 'tipo' | 'permissoes' | 'recebeNotificacao'>;

/** What whoever runs the server can do that nobody can in the app. Each answers what he reads. */
export const TASKS = {
  new: openShop,
  unit: addUnit,
  password: linkToPassword,
  'admin-password': removeAdminPassword,
  messages: linkToMessages,
};

async function openShop(business: Business, nome = '', address = ''): Promise<string> {
  const { accounts, clock, documents, publicUrl } = business;
  const email = address.toLowerCase();
  if (!nome || !EMAIL.test(email)) throw new Mistake('Say the name of the shop, and the e-mail of its manager.');
  if (documents.find('locais').length) throw new Mistake('There is a shop already. "unit" adds a further one to it.');
  const password = crypto.randomUUID().slice(0, 13);
  // Hashing is asynchronous and the callback of `together` is not, so the hash has to be ready
  // before the writes begin.
  const passwordHash = await hashPassword(password);
  documents.together(() => {
    const local = createUnit(business, nome);
    const { uid } = accounts.create({ email, emailVerified: true, passwordHash });
    documents.set(`locais/${local}/usuarios/${uid}`, {
      uid,
      nome: TipoUsuario.gerencia,
      email,
      empresa: true,
      tipo: TipoUsuario.gerencia,
      permissoes: { menu: Object.values(PermissaoMenu), pedidos: Object.values(PermissaoPedido) },
      // The first order of a new shop must not come in silently.
      recebeNotificacao: true,
      locais: [local],
      dataCadastro: clock.now(),
    });
  });
  return `${nome} is open. "npm start" starts it.
Its manager enters at ${publicUrl}/?empresa=1 with ${email} and the password ${password}
There the first screen says what is missing until customers can order.`;
}

/** Whoever manages all the others manages it, too. */
function addUnit(business: Business, nome = ''): string {
  const { clock, documents } = business;
  const locais = documents.find('locais').map(({ id }) => id);
  if (!nome || !locais.length) throw new Mistake('Say the name of the unit. Its business has to be there already.');
  // The first unit gives the candidates, and `membro` confirms each of them in all the units. With
  // units A and B, somebody who manages A but not B gets no access to the new unit C.
  const managers = documents
    .find<Gerente>(`locais/${locais[0]}/usuarios`, { where: { tipo: TipoUsuario.gerencia } })
    .filter(({ id }) => locais.every((local) => business.equipe.membro(local, id)?.tipo === TipoUsuario.gerencia));
  documents.together(() => {
    const todos = [...locais, createUnit(business, nome)];
    for (const { id: uid, nome, email, celular = null, tipo, permissoes, recebeNotificacao = null } of managers) {
      const dados = { nome, email, celular, tipo, permissoes, recebeNotificacao };
      const manager = { uid, ...dados, empresa: true, dataCadastro: clock.now() };
      documents.set(`locais/${todos.at(-1)}/usuarios/${uid}`, manager);
      // The document just written has no `locais` yet; this loop fills it and renews the older
      // ones. With A and B there and C new, each manager gets three updates, all with [A, B, C],
      // so that his documents agree.
      for (const local of todos) documents.update(`locais/${local}/usuarios/${uid}`, { locais: todos });
    }
  });
  return `${nome} is open, with the managers of the others. Customers now choose a unit, or come by the address that it gets
in the app, under "Gestão", "Dados da Empresa".`;
}

/**
 * The search is in lower case because `openShop` keeps addresses that way, while the texts repeat
 * the address as it was typed.
 */
function linkToPassword({ accounts, passwordLinks }: Business, email = ''): string {
  const account = accounts.find('email', email.toLowerCase());
  if (!account) throw new Mistake(`Nobody has an account with the e-mail ${email}`);
  return `For one day, whoever opens this address chooses a new password for ${email}:
${passwordLinks.create(account, LINK_MINUTES)}`;
}

/**
 * Clears the password in each unit that has one and names those units in the answer. Units without
 * one are left alone, and if none has one, that is a mistake and not a silent success.
 */
function removeAdminPassword({ documents, memory }: Business): string {
  const guarded = documents.find<{ nome: string; senhaAdm?: unknown }>('locais').filter(({ senhaAdm }) => senhaAdm);
  if (!guarded.length) throw new Mistake('There is no administrator password.');
  guarded.forEach(({ id }) => removerSenhaAdm({ documents, memory }, id));
  return `The administrator password is gone (${guarded.map(({ nome }) => nome).join(', ')}). The settings take a new one.`;
}

function linkToMessages({ outbox, publicUrl }: Business): string {
  return `${publicUrl}/caixa-de-saida?chave=${outbox.key}`;
}

/**
 * Both callers run this inside `together`, along with the documents of the managers. `ordem`
 * counts the units before this one is written, so the first gets 0 and the third gets 2.
 */
function createUnit({ clock, documents }: Business, nome: string): string {
  const id = documents.newId();
  // Customers choose between the units in the order in which they were opened.
  const ordem = documents.find('locais').length;
  documents.set(`locais/${id}`, { id, nome, ordem, dataCadastro: clock.now(), ...INICIO });
  return id;
}
