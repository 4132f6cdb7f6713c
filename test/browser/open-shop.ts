import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { readConfig } from '../../platform/config';
import { startPlatform } from '../../platform/platform';
import { freePort } from '../free-port';
import { DEMO_PASSWORD } from './people';

/** Opens a demonstration shop once, for every walk to begin with a copy. Runs before the walks, its result after them. */
export default async function openShop(): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'walks-'));
  const dataDir = join(folder, 'shop');
  const port = await freePort();
  const config = { ...readConfig({}), port, databasePorts: 0, dataDir, demoDays: 0, demoPassword: DEMO_PASSWORD };
  await (await startPlatform(config)).stop();
  process.env['WALKS'] = folder;
  return () => rmSync(folder, { recursive: true });
}
