import type { Authenticator } from './identity';

const REMEMBERED = 5000;

/** Who somebody is when the server's time is shared out: a member of the staff counts for himself, all others by machine. */
export class Callers {
  private readonly known = new Map<string, string | undefined>();

  constructor(
    private readonly authenticate: Authenticator,
    private readonly isStaff: (uid: string) => boolean,
  ) {}

  find(authorization: string | undefined, machine: string): string {
    if (!authorization) return machine;
    if (!this.known.has(authorization)) {
      const uid = this.authenticate(authorization.replace(/^Bearer /, ''))?.uid;
      // Whoever thinks up long tokens shall not fill the memory with them.
      if (!uid) return machine;
      if (this.known.size >= REMEMBERED) this.known.clear();
      this.known.set(authorization, this.isStaff(uid) ? uid : undefined);
    }
    return this.known.get(authorization) ?? machine;
  }
}
