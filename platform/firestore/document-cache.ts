import type { Document } from './document';

/** Decoded, a document takes about five times the memory of its text. */
const CHARACTERS = 10_000_000;

/** Decoded documents by their rows, as many as there is room for; those that were not asked for the longest go first. */
export class DocumentCache {
  private readonly entries = new Map<number, { document: Document; length: number }>();
  private length = 0;

  /** Nothing when the row has changed since. */
  get(row: number, version: number): Document | undefined {
    const entry = this.entries.get(row);
    if (entry?.document.updated !== version) return undefined;
    this.entries.delete(row);
    this.entries.set(row, entry);
    return entry.document;
  }

  set(row: number, document: Document, length: number): void {
    this.delete(row);
    this.entries.set(row, { document, length });
    this.length += length;
    for (const oldest of this.entries.keys()) {
      if (this.length <= CHARACTERS) return;
      this.delete(oldest);
    }
  }

  delete(row: number): void {
    const entry = this.entries.get(row);
    if (!entry) return;
    this.entries.delete(row);
    this.length -= entry.length;
  }
}
