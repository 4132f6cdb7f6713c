import type { Account } from './accounts';
import type { OneTimeCodes } from './one-time-codes';

export interface PasswordReset {
  uid: string;
  session: string | undefined;
}

/** Links with which somebody chooses a new password. Each is good once, and until the account signs out everywhere. */
export class PasswordLinks {
  constructor(
    private readonly codes: OneTimeCodes,
    private readonly publicUrl: string,
  ) {}

  create({ uid, session }: Account, minutes: number): string {
    return `${this.publicUrl}/nova-senha?codigo=${this.codes.create<PasswordReset>({ uid, session }, minutes).id}`;
  }
}
