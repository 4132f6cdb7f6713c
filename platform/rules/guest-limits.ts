import { Recusa } from '../../app/core/recusa';
import type { Change } from '../firestore/commit';
import { collectionOf, type Document } from '../firestore/document';
import { LIMITS } from '../limits';

const WINDOW_MS = 15 * 60 * 1000;
/** Of the disk, which a file takes however short it is. */
const PIECE = 4096;
/** Without these nobody could order. */
const FOR_ORDERS = ['pedidos', 'usuarios', 'agendamentos'];
/** The owner reads all of these at once, and nobody could take a page of scribble out of them. */
const BOOKS = ['caixas_financeiro', 'lancamentos', 'despesas', 'horarios_caixa'];

export interface Guest {
  uid: string | undefined;
  /** The machine that he calls from. */
  address: string;
}

/** Whoever is not on the staff stores what fits its purpose, and cannot fill the disk. Nor does anybody fill the books. */
export class GuestLimits {
  /** Characters by machine, and by what has a limit of its own. */
  private readonly added = new Map<string, number>();
  private since = 0;

  constructor(
    private readonly isStaff: (local: string, uid: string) => boolean,
    private readonly isShortOfRoom: () => boolean,
  ) {}

  /** Throws to refuse the change. */
  check(guest: Guest, { path, before, after }: Change): void {
    const collection = collectionOf(path);
    const worksThere = this.worksThere(guest, path);
    if (!after || (worksThere && !BOOKS.includes(collection))) return;
    const length = lengthOf(after);
    const growth = length - lengthOf(before);
    if (growth <= 0) return;
    const { [collection as 'others']: most = LIMITS.ofGuests.others } = LIMITS.ofGuests;
    if (length > most) throw new Recusa('Isso é grande demais para ser salvo. Tire alguma coisa e tente novamente.');
    if (worksThere) return;
    if (!FOR_ORDERS.includes(collection)) this.expectRoom();
    this.count(guest, growth, collection === 'usuarios' ? collection : 'others');
  }

  /** Throws to refuse one more new document of the same call. */
  checkNumber(guest: Guest, path: string, made: number): void {
    if (made > LIMITS.madeByGuestInOneCall && !this.worksThere(guest, path)) {
      throw new Recusa('Faça uma alteração de cada vez.');
    }
  }

  /** Throws to refuse a file, which nobody needs for an order. */
  checkFile(guest: Guest, path: string, size: number): void {
    this.expectRoom();
    if (!this.worksThere(guest, path)) this.count(guest, PIECE + size, 'others');
  }

  private worksThere({ uid }: Guest, path: string): boolean {
    return !!uid && this.isStaff(path.split('/')[1], uid);
  }

  private expectRoom(): void {
    if (!this.isShortOfRoom()) return;
    throw new Recusa('A loja está sem espaço para guardar isso agora. Os pedidos continuam funcionando.');
  }

  private count({ address }: Guest, characters: number, what: keyof typeof LIMITS.addedByGuests): void {
    const now = performance.now();
    if (now - this.since > WINDOW_MS) {
      this.added.clear();
      this.since = now;
    }
    const share = `${what} ${address}`;
    const total = (this.added.get(share) ?? 0) + characters;
    if (total > LIMITS.addedByGuests[what]) {
      throw new Recusa('Muita coisa foi salva a partir desta rede. Tente novamente em alguns minutos.');
    }
    this.added.set(share, total);
  }
}

function lengthOf(document: Document | undefined): number {
  if (!document) return 0;
  const { path, fields } = document;
  // What a customer has earned in many years, the back end writes there.
  const written = collectionOf(path) === 'usuarios' ? { ...fields, pontos: undefined } : fields;
  return path.length + JSON.stringify(written).length;
}
