import { equal } from './compare';
import { indexKey } from './index-key';
import type { Value } from './value';

/** Values without repetition. Finding one takes no longer when there are many. */
export class ValueSet {
  /** Equal values have equal keys; numbers beyond what a double can hold share theirs with a few others. */
  private readonly byKey = new Map<string, Value[]>();

  constructor(values: Value[]) {
    for (const value of values) this.add(value);
  }

  has(value: Value): boolean {
    return !!this.byKey.get(keyOf(value))?.some((known) => equal(known, value));
  }

  /** Says whether the value is new. */
  add(value: Value): boolean {
    const key = keyOf(value);
    const alike = this.byKey.get(key);
    if (alike?.some((known) => equal(known, value))) return false;
    if (alike) alike.push(value);
    else this.byKey.set(key, [value]);
    return true;
  }
}

/** Equal values have the same. */
export function keyOf(value: Value): string {
  return indexKey(value).toString('latin1');
}
