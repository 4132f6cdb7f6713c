import type { Outbox } from '../outside/outbox';
import type { Account, Accounts } from './accounts';
import type { Attempts, Limits } from './attempts';
import type { OneTimeCodes } from './one-time-codes';

/** Each message costs the business something, and abroad a lot. */
const BRAZILIAN = /^\+55[1-9]{2}\d{8,9}$/;
const VALID_MINUTES = 10;
const SENT_TO_ONE_NUMBER = 20;
/** Besides those that were typed in: all customers of a mobile network, or of the tables, can share an address. */
const SENT_BY_ONE_MACHINE = 30;
/** Whoever has a whole range of numbers could type in all of them, and earn by what is sent there. */
const SENT_BY_ONE_MACHINE_IN_ALL = 300;
/** Less than the number itself has, so that one machine cannot use up all of them. */
const SENT_BY_ONE_MACHINE_TO_ONE_NUMBER = 5;

/** A refusal in the words that the app and the SDK know. */
export class PhoneCodeError extends Error {
  constructor(
    message: 'INVALID_PHONE_NUMBER' | 'TOO_MANY_ATTEMPTS_TRY_LATER' | 'SESSION_EXPIRED' | 'INVALID_CODE',
    /** Milliseconds until the next code may be asked for. */
    readonly wait?: number,
  ) {
    super(message);
  }
}

/** Sign-in by a code sent to the phone. The same number always leads to the same account, however the code is sent. */
export class PhoneCodes {
  constructor(
    private readonly accounts: Accounts,
    private readonly attempts: Attempts,
    private readonly codes: OneTimeCodes,
    private readonly outbox: Outbox,
  ) {}

  /** Gives the id that names the code. */
  send(kind: 'SMS' | 'WhatsApp', number: string, machine: string): string {
    if (!BRAZILIAN.test(number)) throw new PhoneCodeError('INVALID_PHONE_NUMBER');
    const wait = this.attempts.count({
      ...ofMachine(machine),
      [`all codes ${machine}`]: SENT_BY_ONE_MACHINE_IN_ALL,
      [`code ${number}`]: SENT_TO_ONE_NUMBER,
      [`code ${number} ${machine}`]: SENT_BY_ONE_MACHINE_TO_ONE_NUMBER,
    });
    if (wait) throw new PhoneCodeError('TOO_MANY_ATTEMPTS_TRY_LATER', wait);
    const { id, code } = this.codes.create({ number, machine }, VALID_MINUTES);
    this.outbox.send({ kind, to: number, text: `Seu código de acesso é ${code}.` });
    return id;
  }

  /** The account of whoever holds the phone; a new number gets one. */
  confirm(id: string, code: string): Account {
    const sent = this.codes.find<{ number: string; machine: string }>(id);
    if (!sent) throw new PhoneCodeError('SESSION_EXPIRED');
    if (sent.code !== code) {
      this.codes.countGuess(id);
      throw new PhoneCodeError('INVALID_CODE');
    }
    this.codes.remove(id);
    const { number: phone, machine } = sent.content;
    this.attempts.forgive(ofMachine(machine));
    return this.accounts.find('phone', phone) ?? this.accounts.create({ phone });
  }
}

function ofMachine(machine: string): Limits {
  return { [`code ${machine}`]: SENT_BY_ONE_MACHINE };
}
