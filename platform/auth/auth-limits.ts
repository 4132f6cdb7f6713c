import { setTimeout } from 'node:timers/promises';
import type { Account } from './accounts';
import type { Attempts, Limits } from './attempts';
import { AuthError } from './auth-error';
import type { KnownDevices } from './known-devices';

/** Where a call comes from: the machine's network address, and what its browser remembers of earlier sign-ins. */
export interface Caller {
  address: string;
  proof: string;
}

const WRONG_PASSWORDS = 10;
const WRONG_PASSWORDS_OF_ONE_MACHINE = 100;
const WRONG_PASSWORDS_OF_SUSPECTS = 3;
const STRANGERS_OF_ONE_MACHINE = 100;
/** About as long as it takes to look at a password. */
const PASSWORD_MS = 50;
/** Calls that need no sign-in, but cost something or tell something. All guests of a shop may share one address. */
const CALLS_OF_ONE_MACHINE: Record<string, number> = {
  signUp: 300,
  'signUp with password': 50,
  update: 50,
  'update with password': 50,
  sendOobCode: 10,
  createAuthUri: 100,
};

/** How often somebody may guess passwords, ask for accounts, and open them. */
export class AuthLimits {
  constructor(
    private readonly attempts: Attempts,
    private readonly devices: KnownDevices,
  ) {}

  countCall(method: string, hasPassword: boolean, { address }: Caller): void {
    const call = hasPassword ? `${method} with password` : method;
    const limit = CALLS_OF_ONE_MACHINE[call];
    if (limit) this.count({ [`${call} ${address}`]: limit });
  }

  /** Whoever asks for many accounts that do not exist learns no more which ones do. */
  async refuseStranger({ address }: Caller): Promise<never> {
    const isAsking = this.attempts.count({ [`stranger ${address}`]: STRANGERS_OF_ONE_MACHINE });
    if (!isAsking) throw new AuthError('EMAIL_NOT_FOUND');
    await setTimeout(PASSWORD_MS);
    throw new AuthError('INVALID_PASSWORD');
  }

  /** Has a password looked at, unless too many were wrong. */
  async guess({ uid, email }: Account, { address, proof }: Caller, isRight: () => Promise<boolean>): Promise<void> {
    const device = this.devices.find(proof, uid);
    const ofMachine = `password ${address}`;
    // Where many were wrong, each account has few tries left: whoever knows his password needs no more.
    const isSuspect = this.attempts.wait(ofMachine, WRONG_PASSWORDS_OF_ONE_MACHINE) > 0;
    const limits: Limits = device
      ? { [`password ${email} ${device}`]: WRONG_PASSWORDS }
      : { [`password ${email} ${address}`]: isSuspect ? WRONG_PASSWORDS_OF_SUSPECTS : WRONG_PASSWORDS };
    this.count(limits);
    if (!(await isRight())) {
      this.attempts.count({ [ofMachine]: Infinity });
      throw new AuthError('INVALID_PASSWORD');
    }
    this.attempts.forgive(limits);
  }

  private count(limits: Limits): void {
    if (this.attempts.count(limits)) throw new AuthError('TOO_MANY_ATTEMPTS_TRY_LATER');
  }
}
