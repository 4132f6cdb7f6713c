import type { Document } from './document';
import { changed, deleted, documentText, removed } from './listen-messages';
import type { Target } from './live-query';
import type { Outlet } from './outlet';

/** What there is to tell the listeners at one moment. A document is written out once for all of them. */
export class Bulletin {
  private readonly messages = new Map<Outlet, string[]>();
  private readonly texts = new Map<string, string>();

  constructor(readonly at: number) {}

  changed(target: Target, document: Document): void {
    const { prefix } = target.outlet;
    const name = prefix + document.path;
    const text = this.texts.get(name) ?? documentText(prefix, document);
    this.texts.set(name, text);
    this.add(target, changed(text, target.id));
  }

  deleted(target: Target, path: string): void {
    this.add(target, deleted(target.outlet.prefix + path, target.id, this.at));
  }

  /** The document exists, but is no longer part of the result. */
  removed(target: Target, path: string): void {
    this.add(target, removed(target.outlet.prefix + path, target.id, this.at));
  }

  /** To everybody whom it concerns, each time with the same end. */
  send(end: string): void {
    for (const [outlet, messages] of this.messages) outlet.send([...messages, end]);
  }

  private add({ outlet }: Target, message: string): void {
    const list = this.messages.get(outlet);
    if (list) list.push(message);
    else this.messages.set(outlet, [message]);
  }
}
