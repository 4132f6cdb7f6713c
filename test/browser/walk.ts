import { cpSync, mkdtempSync } from 'node:fs';
import { join } from 'node:path';
import { test as base, expect } from '@playwright/test';
import { readConfig, type Config } from '../../platform/config';
import { startPlatform, type Platform } from '../../platform/platform';
import { freePort } from '../free-port';

export * from '@playwright/test';

interface Walk {
  /** What the server of this walk does differently. Without "demo" there is no business yet. */
  settings: Partial<Config>;
  config: Config;
  /** The server itself, for a walk that sets the clock or changes what is stored. */
  platform: Platform;
  /** Addresses of what the page's policy would not let in. A walk that needs something else than the app fails. */
  refused: string[];
}

/** A walk through the built app. It has a server to itself, with the demonstration shop as nobody has touched it yet. */
export const test = base.extend<Walk>({
  settings: [{}, { option: true }],
  config: async ({ settings }, use) => {
    const folder = process.env['WALKS']!;
    const dataDir = mkdtempSync(join(folder, 'walk-'));
    const port = await freePort(10);
    const config = { ...readConfig({}), port, publicUrl: `http://127.0.0.1:${port}`, dataDir, ...settings };
    if (config.demo) cpSync(join(folder, 'shop'), dataDir, { recursive: true });
    await use(config);
  },
  platform: [
    async ({ browser, config }, use) => {
      const platform = await startPlatform(config);
      await use(platform);
      // The devices that a walk has opened itself would go on looking for their server.
      await Promise.all(browser.contexts().map((context) => context.close()));
      await platform.stop();
    },
    { auto: true },
  ],
  refused: [
    async ({ context }, use) => {
      const refused: string[] = [];
      await context.exposeFunction('tellRefusal', (what: string) => refused.push(what));
      await context.addInitScript(() => {
        const { tellRefusal } = window as unknown as { tellRefusal: (what: string) => void };
        document.addEventListener('securitypolicyviolation', ({ blockedURI }) => tellRefusal(blockedURI));
      });
      await use(refused);
      expect(refused).toEqual([]);
    },
    { auto: true },
  ],
  baseURL: async ({ config }, use) => use(config.publicUrl),
  /** Everybody here has been in this unit before, so nobody has to choose one first. */
  storageState: async ({ baseURL }, use) =>
    use({ cookies: [], origins: [{ origin: baseURL!, localStorage: [{ name: 'local', value: 'centro' }] }] }),
});
