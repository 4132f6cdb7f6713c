import { idOf, parentOf, type Document } from './document';
import { reader, type Condition } from './filter';
import { indexKey, inverted, typeKey } from './index-key';
import type { Order, Query } from './query';

/** What an index holds: the documents that have all these fields, sorted by them. */
export interface IndexPlan {
  /** Id of a collection, such as "pedidos"; one index serves those of all businesses. */
  collection: string;
  orders: Order[];
}

/** The part of an index in which all results of a query lie. */
export interface Stretch {
  from: Buffer;
  /** The first key after it. */
  to: Buffer;
  /** Whether it has the query's order. */
  sorted: boolean;
}

/** After every key: up to eight bytes of a descending field's smallest value are 255. */
const LAST = Buffer.alloc(9, 0xff);

/** The index that has the results side by side and in order: first come the fields that must equal something. */
export function idealPlan(query: Query): IndexPlan {
  const equal = [...query.equal.keys()].sort().map((field) => ({ field, descending: false }));
  return { collection: idOf(query.collection), orders: [...equal, ...query.sorting] };
}

/** Nothing when the index may lack a result, or helps neither to find nor to sort. */
export function stretchOf({ orders }: IndexPlan, query: Query): Stretch | undefined {
  if (!orders.every(({ field }) => query.certain.present.has(field))) return undefined;
  const open = orders.findIndex(({ field }) => !query.equal.has(field));
  const settled = open < 0 ? orders : orders.slice(0, open);
  const rest = orders.slice(settled.length);
  const prefix = Buffer.concat([
    indexKey({ stringValue: query.collection }),
    ...settled.map(({ field, descending }) => directed(indexKey(query.equal.get(field)!), descending)),
  ]);
  const sorted = JSON.stringify(rest) === JSON.stringify(query.sorting);
  const bounds = rest[0] && boundsOf(query, rest[0]);
  if (!settled.length && !bounds && !sorted) return undefined;
  const [from, to] = bounds ?? [Buffer.alloc(0), LAST];
  return { from: Buffer.concat([prefix, from]), to: Buffer.concat([prefix, to, LAST]), sorted };
}

/** Makes the keys of documents in such an index; a document that lacks one of the fields has none. */
export function keyMaker({ orders }: IndexPlan): (document: Document) => Buffer | undefined {
  const columns = orders.map(({ field, descending }) => ({ descending, read: reader(field) }));
  return (document) => {
    const parts = [indexKey({ stringValue: parentOf(document.path) })];
    for (const { read, descending } of columns) {
      const value = read(document);
      if (!value) return undefined;
      parts.push(directed(indexKey(value), descending));
    }
    return Buffer.concat(parts);
  };
}

/** The stretch in which a field fulfils its conditions; nothing when it has none. */
function boundsOf(query: Query, { field, descending }: Order): [Buffer, Buffer] | undefined {
  const { certain, orders, startValues, endValues } = query;
  const on = (conditions: Condition[]) =>
    conditions.filter((condition) => condition.field === field).map(({ value }) => value);
  const cursors = orders[0]!.field === field ? [startValues.slice(0, 1), endValues.slice(0, 1)] : [[], []];
  const [first, last] = orders[0]!.descending ? cursors.reverse() : cursors;
  const lowest = [...on(certain.atLeast), ...first!].map(indexKey);
  const highest = [...on(certain.atMost), ...last!].map(indexKey);
  if (!lowest.length && !highest.length) return undefined;
  // A comparison only holds for values of its own type.
  lowest.push(...on(certain.atMost).map(typeKey));
  highest.push(...on(certain.atLeast).map((value) => Buffer.from([typeKey(value)[0]! + 1])));
  const low = lowest.sort(Buffer.compare).at(-1) ?? Buffer.alloc(0);
  const high = highest.sort(Buffer.compare).at(0) ?? Buffer.from([0xfe]);
  return descending ? [inverted(high), inverted(low)] : [low, high];
}

function directed(key: Buffer, descending: boolean): Buffer {
  return descending ? inverted(key) : key;
}
