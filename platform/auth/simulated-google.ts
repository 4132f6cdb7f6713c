import { normalisedEmail, type Account, type Accounts } from './accounts';
import { AuthError } from './auth-error';
import type { Tokens } from './tokens';

interface Person {
  email: string;
  name: string;
}

/** As long as the way back to the app may take. */
const VALID_SECONDS = 60;

/** Stands in for Google, and asks for no proof of who somebody is. So it opens no account that is worth anything. */
export class SimulatedGoogle {
  constructor(
    private readonly accounts: Accounts,
    private readonly tokens: Tokens,
    readonly isOffered: () => boolean,
    private readonly isStaff: (uid: string) => boolean,
  ) {}

  /** Why nobody may come in as this person. */
  objection({ email }: Person): string | undefined {
    const account = this.accountOf(email);
    if (account?.passwordHash) return 'Esta conta tem senha. Entre com o e-mail e a senha.';
    return account && this.isStaff(account.uid) ? 'Esta conta é da equipe. Escolha outra.' : undefined;
  }

  /** What the person brings back to the app. */
  vouchFor(person: Person): string {
    return this.tokens.sign('google', { ...person }, VALID_SECONDS);
  }

  /** Who has come back with it, and the account that is his. */
  recognise(proof: string): { person: Person; account: Account | undefined } {
    const person = this.tokens.open('google', proof) as Person | null;
    const account = person && this.accountOf(person.email);
    // Its owner may have been hired since the page has let somebody through.
    if (!person || (account && this.isStaff(account.uid))) throw new AuthError('INVALID_IDP_RESPONSE');
    return { person, account: account ?? undefined };
  }

  private accountOf(email: string): Account | undefined {
    return this.accounts.find('google_id', email) ?? this.accounts.find('email', normalisedEmail(email));
  }
}
