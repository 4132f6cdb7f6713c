import { readFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';
import type { PrimeiraVista } from '../../app/storefront/first-view/desenhar';
import type { Documents } from '../business/frame/documents';
import type { Timetable } from '../business/frame/timetable';
import type { Clock } from '../clock';
import type { Config } from '../config';
import { makeReady, type ReadyText } from '../web/ready-text';
import type { Order } from './draw';
import type { FirstDocuments } from './first-documents';
import { bearName, wear } from './wear';

/** When a shop opens next, and what else the clock decides, is never older than this. A drawing takes 0.3 s. */
const RENEWAL_S = 120;
/** Changes that follow each other closely are drawn together. */
const PAUSE_MS = 1000;
const PATIENCE_MS = 10_000;

/**
 * The app's page with the menu drawn into it, for every business whose menu somebody has looked at. Nobody waits for a
 * drawing: while there is none, people get the page with the shop's name alone.
 */
export class Drawings {
  private readonly pages = new Map<string, Promise<ReadyText>>();
  private readonly outdated = new Set<string>();
  private version = '';
  private isDrawing = false;
  private isClosed = false;

  constructor(
    private readonly documents: Documents,
    private readonly first: FirstDocuments,
    private readonly clock: Clock,
    private readonly config: Config,
    timetable: Timetable,
  ) {
    first.onChange((local) => this.pages.has(local) && void this.renew(local));
    timetable.every(RENEWAL_S, () => this.pages.forEach((_, local) => void this.renew(local)));
  }

  /** `version` is that of the app's page. */
  of(local: string, version: string): Promise<ReadyText> {
    if (version !== this.version) this.pages.clear();
    this.version = version;
    if (!this.pages.has(local)) {
      this.pages.set(local, this.bareWith(local));
      void this.renew(local);
    }
    return this.pages.get(local)!;
  }

  close(): void {
    this.isClosed = true;
  }

  /** One after the other, and what changes meanwhile once more. */
  private async renew(local: string): Promise<void> {
    this.outdated.add(local);
    if (this.isDrawing) return;
    this.isDrawing = true;
    for (const next of this.outdated) {
      if (this.isClosed) return;
      this.outdated.delete(next);
      const { version } = this;
      const drawn = await this.draw(next).catch(report);
      // What is stored can no longer be read.
      if (this.isClosed) return;
      const page = drawn ?? (await this.bareWith(next).catch(report));
      if (page && version === this.version) this.pages.set(next, Promise.resolve(page));
      await setTimeout(PAUSE_MS, undefined, { ref: false });
    }
    this.isDrawing = false;
  }

  private async bareWith(local: string): Promise<ReadyText> {
    const named = this.documents.get<PrimeiraVista['local']>(`locais/${local}`);
    const page = await this.readPage();
    return makeReady(named ? await bearName(page, named, this.config.publicUrl) : page);
  }

  private readPage(): Promise<string> {
    return readFile(resolve(this.config.appDir, 'index.html'), 'utf8');
  }

  private async draw(local: string): Promise<ReadyText | undefined> {
    const { appDir, publicUrl } = this.config;
    const menu = { documentos: this.first.bundle(local), local, agora: this.clock.now() };
    const page = await this.readPage();
    const main = /src="(main[^"]*)"/.exec(page)?.[1];
    if (!main) return undefined;
    const view = await run({ app: pathToFileURL(resolve(appDir, main)).href, ...menu });
    return view && makeReady(await wear(page, view, publicUrl));
  }
}

async function run(order: Order): Promise<PrimeiraVista | undefined> {
  const worker = new Worker(new URL('draw.ts', import.meta.url), { workerData: order, execArgv: [] });
  try {
    return await new Promise((resolve, reject) => {
      worker.once('message', resolve).once('error', reject);
      worker.once('exit', () => reject(new Error('The menu was not drawn.')));
      void setTimeout(PATIENCE_MS, undefined, { ref: false }).then(() =>
        reject(new Error('The drawing takes too long.')),
      );
    });
  } finally {
    void worker.terminate();
  }
}

function report(error: unknown): undefined {
  console.error(error);
}
