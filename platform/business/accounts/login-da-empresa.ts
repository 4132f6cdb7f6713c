/*
 * Answers whether an e-mail address belongs to the staff of one business. The address is trimmed
 * and put in lower case, looked up among the accounts, and the account's uid is then looked up
 * among the members.
 */
import { EMAIL } from '../../auth/accounts';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { limitRequests, readBody, Refusal } from '../frame/api';

const CONSULTAS_POR_APARELHO = 100;

/** Tells whether an e-mail address may sign in as staff, before the password is tried. */
export function loginDaEmpresa({ api, accounts, attempts, equipe }: Business): void {
  api.post('/verificar-tipo-usuario', async (c) => {
    const { email, localId } = await readBody(c, { email: 'text', localId: 'id' });
    limitRequests(attempts, { [`verificar-tipo ${addressOf(c)}`]: CONSULTAS_POR_APARELHO });
    const endereco = email.trim().toLowerCase();
    if (!EMAIL.test(endereco)) throw new Refusal(400, 'Dados incorretos: email.');
    const account = accounts.find('email', endereco);
    // An unknown address has no uid, for which `membro` finds nobody: the answer is false, as for
    // a customer.
    return c.json({ sucesso: Boolean(equipe.membro(localId, account?.uid)) });
  });
}
