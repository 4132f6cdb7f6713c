import type { Documents, Found } from './documents';
import type { Memory } from './memory';
import type { Data } from './plain-values';
import { attemptEach, type Timetable } from './timetable';

const KEY = 'sweeps';
const PAGE = 50;

interface Work<Type, Note> {
  /** Under which an unfinished one is found again. */
  name: string;
  collection: string;
  where?: (note: Note) => Data;
  perform: (document: Found<Type>, local: string, note: Note) => void;
  /** What becomes of a document with which `perform` fails. */
  giveUp?: (document: Found<Type>, local: string) => void;
}

interface Sweep {
  name: string;
  local: string;
  note: unknown;
  /** The last document that was dealt with. */
  after?: string;
}

/**
 * Work on every document of a long list, such as all customers. Nobody waits for it: it is done a page at a time, each in
 * a commit of its own, and a server that comes back goes on where it was.
 */
export class Sweeps {
  private readonly works = new Map<string, Work<Data, unknown>>();

  constructor(
    private readonly documents: Documents,
    private readonly memory: Memory,
    timetable: Timetable,
  ) {
    timetable.every(0.1, () => this.proceed());
  }

  /**
   * Answers how to begin it. When a duty does, the beginning stands or falls with its commit. One that is still waiting
   * does for both.
   */
  define<Type, Note = undefined>(work: Work<Type, Note>): (local: string, note?: Note) => void {
    const { name } = work;
    this.works.set(name, work as Work<Data, unknown>);
    return (local, note) => {
      const sweep = JSON.stringify({ name, local, note });
      if (this.open().some((waiting) => JSON.stringify(waiting) === sweep)) return;
      this.memory.set(KEY, [...this.open(), { name, local, note }]);
    };
  }

  private open(): Sweep[] {
    return this.memory.get<Sweep[]>(KEY) ?? [];
  }

  private proceed(): void {
    const [sweep] = this.open();
    if (!sweep) return;
    const { name, local, note, after } = sweep;
    const work = this.works.get(name);
    if (!work) {
      // Another version has begun it, and this one would never come to the rest of the queue.
      console.error(`Nobody knows how to go on with "${name}" of ${local}`);
      this.memory.set(KEY, this.open().slice(1));
      return;
    }
    const { collection, where, perform, giveUp } = work;
    const page = this.documents.find(`locais/${local}/${collection}`, { where: where?.(note), after, limit: PAGE });
    const advance = () => {
      const rest = page.length === PAGE ? [{ ...sweep, after: page.at(-1)!.id }] : [];
      this.memory.set(KEY, [...rest, ...this.open().slice(1)]);
    };
    try {
      this.documents.together(() => {
        for (const document of page) perform(document, local, note);
        advance();
      });
    } catch {
      attemptEach(page, (document) => {
        try {
          this.documents.together(() => perform(document, local, note));
        } catch (error) {
          giveUp?.(document, local);
          throw error;
        }
      });
      advance();
    }
  }
}
