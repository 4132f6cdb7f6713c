import { projeto } from '../../app/core/projeto';
import type { Document } from '../firestore/document';
import type { Access } from '../firestore/firestore';
import { documentText } from '../firestore/listen-messages';
import { compileQuery, type WireQuery } from '../firestore/query';
import type { Store } from '../firestore/store';
import { microsToIso } from '../firestore/value';

const ROOT = 'projects/local/databases/(default)/documents';

const equal = (fieldPath: string, value: object) => ({ fieldFilter: { field: { fieldPath }, op: 'EQUAL', value } });
const by = (fieldPath: string, direction = 'ASCENDING') => [{ field: { fieldPath }, direction }];

/** What the app asks the database first: which businesses there are, and then for the menu of one. */
const BUSINESSES: WireQuery = { from: [{ collectionId: 'locais' }] };
const MENU: WireQuery[] = [
  { from: [{ collectionId: 'categorias' }], where: equal('status', { stringValue: 'Ativado' }) },
  { from: [{ collectionId: 'produtos' }], where: equal('on', { booleanValue: true }) },
  { from: [{ collectionId: 'horarios_caixa' }], orderBy: by('inicio', 'DESCENDING'), limit: 1 },
  { from: [{ collectionId: 'dias_funcionamento' }], orderBy: by('numeroDaSemana') },
];

/**
 * The documents that a visitor's app asks for first, as a bundle for its database client. That one shows them until the
 * database itself has spoken. They only save time: whatever is missing here just comes later.
 */
export class FirstDocuments {
  constructor(
    private readonly store: Store,
    private readonly access: Access,
  ) {}

  /** Without a `local` there are only the businesses themselves. */
  bundle(local?: string): string {
    const documents = this.find('', BUSINESSES);
    if (local) documents.push(...MENU.flatMap((query) => this.find(`/locais/${local}`, query)));
    const prefix = `projects/${projeto}/databases/(default)/documents/`;
    const readTime = microsToIso(this.store.now());
    const body = documents
      .flatMap((document) => [
        element(JSON.stringify({ documentMetadata: { name: prefix + document.path, readTime, exists: true } })),
        element(`{"document":${documentText(prefix, document)}}`),
      ])
      .join('');
    const sizes = { totalDocuments: documents.length, totalBytes: Buffer.byteLength(body) };
    return element(JSON.stringify({ metadata: { id: 'first', createTime: readTime, version: 1, ...sizes } })) + body;
  }

  /** Calls with the business whose first documents have changed. */
  onChange(listener: (local: string) => void): void {
    const menu = new Set(MENU.map(({ from }) => from![0]!.collectionId));
    this.store.onCommit((changes) => {
      const locais = changes.flatMap(({ path }) => {
        const [, local, collection, , deeper] = path.split('/');
        return !collection || (menu.has(collection) && !deeper) ? [local!] : [];
      });
      new Set(locais).forEach(listener);
    });
  }

  /** As far as a visitor may read them who has not signed in. */
  private find(parent: string, wire: WireQuery): Document[] {
    const query = compileQuery(ROOT + parent, wire);
    this.access.reader(null).list(query);
    return this.store.runIfShort(query) ?? [];
  }
}

/** Each part of a bundle comes after its length in bytes. */
function element(json: string): string {
  return Buffer.byteLength(json) + json;
}
