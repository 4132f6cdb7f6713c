import type { Outbox } from '../outside/outbox';
import { normalisedEmail, type Account, type Accounts } from './accounts';
import { AuthError } from './auth-error';
import type { OneTimeCodes } from './one-time-codes';
import { hashChosenPassword } from './passwords';
import type { Tokens } from './tokens';

interface PasswordReset {
  uid: string;
  session: string | undefined;
}

const MAILED_MINUTES = 60;

/** Links with which somebody chooses a new password. Each is good once, and until the account signs out everywhere. */
export class PasswordLinks {
  constructor(
    private readonly accounts: Accounts,
    private readonly tokens: Tokens,
    private readonly codes: OneTimeCodes,
    private readonly outbox: Outbox,
    private readonly publicUrl: string,
  ) {}

  create({ uid, session }: Account, minutes: number): string {
    return `${this.publicUrl}/nova-senha?codigo=${this.codes.create<PasswordReset>({ uid, session }, minutes).id}`;
  }

  /** Sends one to whoever has forgotten his password. */
  mail(email: string | undefined): void {
    // Whoever has no account is told the same.
    if (!this.outbox.sendsMail) throw new AuthError('MAIL_NOT_AVAILABLE');
    const account = this.accounts.find('email', normalisedEmail(email));
    if (!account) throw new AuthError('EMAIL_NOT_FOUND');
    const text = `Para escolher uma nova senha, abra este endereço: ${this.create(account, MAILED_MINUTES)}`;
    this.outbox.send({ kind: 'E-mail', to: account.email!, subject: 'Sua nova senha', text });
  }

  /** Sets the password of whoever holds the link with this code. */
  async use(codeId: string, password: string): Promise<void> {
    this.owner(codeId);
    const passwordHash = await hashChosenPassword(password);
    const account = this.owner(codeId);
    this.codes.remove(codeId);
    this.accounts.signOut({ ...account, passwordHash, emailVerified: true });
  }

  private owner(codeId: string): Account {
    const reset = this.codes.find<PasswordReset>(codeId);
    const account = reset && this.tokens.owner({ ...reset.content });
    if (!account) throw new AuthError('INVALID_OOB_CODE');
    return account;
  }
}
