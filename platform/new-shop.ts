/** npx tsx platform/new-shop.ts NAME EMAIL: an empty shop with its first manager, who sets up all the rest in the app. */
import { PermissaoMenu, PermissaoPedido, TipoUsuario } from '../app/accounts/usuario';
import { MetodoLogin, novaConfigLocal } from '../app/core/business-document/config-local';
import { FormaPagamentoTipo, type Local } from '../app/core/business-document/local';
import { EMAIL } from './auth/accounts';
import { hashPassword } from './auth/passwords';
import { readConfig } from './config';
import { startPlatform } from './platform';

/** Without these, customers would see no menu, or could not order from it. */
const INICIO: Pick<Local, 'config' | 'fps'> = {
  fps: [FormaPagamentoTipo.dinheiro],
  config: {
    ...novaConfigLocal(),
    login: [MetodoLogin.email, MetodoLogin.anonimo],
    layoutInicial: 3,
    layoutProdutos: 2,
  },
};

const [nome, email = ''] = process.argv.slice(2);
if (!nome || !EMAIL.test(email)) throw new Error('Say the name of the shop, and the e-mail of its manager.');

/**
 * The overrides follow the spread, so they win over whatever the environment says. The words are
 * checked before this line, so a wrong call starts no platform.
 */
const platform = await startPlatform({ ...readConfig(process.env), port: 0, databasePorts: 0, demo: false });
const { accounts, clock, documents, store } = platform;
try {
  // Thrown inside the `try`, so the platform is still stopped before the error ends the command.
  if (!store.isEmpty()) throw new Error('There is a shop already. DATA_DIR names the folder of another one.');
  // Thirteen characters of a UUID are eight hex digits, a hyphen and four more, as in
  // 1b9d6bcd-bbfd. There is no space in it, so it stays one word at the end of the printed line.
  const password = crypto.randomUUID().slice(0, 13);
  // Awaited before `together`, whose callback is synchronous. Only the hash goes into the account,
  // so the line printed at the end is the one place where the password can be read.
  const passwordHash = await hashPassword(password);
  documents.together(() => {
    const [id, dataCadastro] = [documents.newId(), clock.now()];
    const { uid } = accounts.create({ email: email.toLowerCase(), emailVerified: true, passwordHash });
    documents.set(`locais/${id}`, { id, nome, dataCadastro, ...INICIO });
    documents.set(`locais/${id}/usuarios/${uid}`, {
      uid,
      nome: TipoUsuario.gerencia,
      email: email.toLowerCase(),
      empresa: true,
      tipo: TipoUsuario.gerencia,
      permissoes: { menu: Object.values(PermissaoMenu), pedidos: Object.values(PermissaoPedido) },
      locais: [id],
      dataCadastro,
    });
  });
  console.log(`${nome} is open. After "npm start" its manager enters at /?empresa=1 with ${email} and ${password}`);
} finally {
  await platform.stop();
}
