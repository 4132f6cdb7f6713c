import type { Change, Commit } from '../../firestore/commit';
import { idOf, parentOf, type Document } from '../../firestore/document';
import type { Client } from '../../firestore/store';
import { contentOf, type Data, type Stored } from './plain-values';

/**
 * A change of one document, seen from inside the commit that makes it. When a duty changes the document again in the
 * same commit, that is a change of its own, which begins where this one ends: what adds up counts each step once.
 */
export class DocumentChange<Type = Data> {
  readonly path: string;
  readonly id: string;
  /** The business that the document belongs to. */
  readonly local: string;
  /** The same for everything in one commit. */
  readonly time: Date;
  private stored?: Stored<Type>;
  private wanted?: Stored<Type>;

  constructor(
    private readonly change: Change,
    private readonly commit: Commit,
    private readonly client: Client | undefined,
  ) {
    this.path = change.path;
    this.id = idOf(change.path);
    this.local = change.path.split('/')[1];
    this.time = new Date(commit.time / 1000);
  }

  /** Nothing when the document is new. */
  get before(): Stored<Type> | undefined {
    return (this.stored ??= this.read(this.change.before));
  }

  /** Nothing when the document is deleted. */
  get after(): Stored<Type> | undefined {
    return (this.wanted ??= this.read(this.change.after));
  }

  /** Whether the commit changes others of the same collection, too. */
  get hasSiblings(): boolean {
    const collection = parentOf(this.path);
    return [...this.commit.changes.keys()].some((path) => path !== this.path && parentOf(path) === collection);
  }

  /** Whether it comes from outside, and not from the back end itself. */
  get byClient(): boolean {
    return !!this.client;
  }

  /** The signed-in person who made it. */
  get uid(): string | undefined {
    return this.client?.uid;
  }

  /** The address that he has made it from. */
  get machine(): string | undefined {
    return this.client?.machine;
  }

  private read(document: Document | undefined): Stored<Type> | undefined {
    return document && (contentOf(document, this.commit) as Stored<Type>);
  }
}

/** A change that can still be completed. */
export class OpenChange<Type = Data> extends DocumentChange<Type> {
  /** By their paths. */
  readonly added: Data = {};

  override get after(): Stored<Type> {
    return super.after!;
  }

  /**
   * Stores further fields with the change; "config.login" reaches into a map, undefined removes a field. The duties
   * find them in `after` when they run again.
   */
  set(fields: Data): void {
    Object.assign(this.added, fields);
  }
}
