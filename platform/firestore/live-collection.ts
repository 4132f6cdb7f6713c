import type { Change } from './commit';
import type { Document } from './document';
import { reader } from './filter';
import type { LiveQuery } from './live-query';
import type { Value } from './value';
import { keyOf } from './value-set';

/** Queries that ask for certain values in the same fields. */
interface Group {
  readers: ((document: Document) => Value | undefined)[];
  byValues: Map<string, Set<LiveQuery>>;
}

/** The queries that somebody listens to in one collection. However many there are, a change finds those it can concern. */
export class LiveCollection {
  private readonly groups = new Map<string, Group>();

  get isEmpty(): boolean {
    return !this.groups.size;
  }

  add(live: LiveQuery): void {
    const { name, fields, values } = placeOf(live);
    const group = this.groups.get(name) ?? { readers: fields.map(reader), byValues: new Map<string, Set<LiveQuery>>() };
    this.groups.set(name, group);
    group.byValues.set(values, (group.byValues.get(values) ?? new Set()).add(live));
  }

  remove(live: LiveQuery): void {
    const { name, values } = placeOf(live);
    const group = this.groups.get(name);
    const alike = group?.byValues.get(values);
    alike?.delete(live);
    if (!alike?.size) group?.byValues.delete(values);
    if (!group?.byValues.size) this.groups.delete(name);
  }

  /** Those whose result may have held the document, or may do so now. */
  *concernedBy({ before, after }: Change): Generator<LiveQuery> {
    for (const { readers, byValues } of this.groups.values()) {
      for (const document of [before, after]) {
        const values = document && readers.map((read) => read(document));
        if (values?.every((value) => value !== undefined)) yield* byValues.get(joined(values)) ?? [];
      }
    }
  }
}

function placeOf({ query: { equal } }: LiveQuery): { name: string; fields: string[]; values: string } {
  const fields = [...equal.keys()].sort();
  return { name: fields.join(), fields, values: joined(fields.map((field) => equal.get(field)!)) };
}

function joined(values: Value[]): string {
  return values.map(keyOf).join('');
}
