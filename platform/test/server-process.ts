import assert from 'node:assert/strict';
import { spawn, spawnSync, type ChildProcess } from 'node:child_process';
import { eventually } from './eventually';

/** Those of this clone's own shop stay out of it. */
export const TEST_SETTINGS = { SETTINGS: '', DEMO: '0', DATABASE_PORTS: '0', APP_DIR: 'platform/test/page' };
const NODE = ['--import', 'tsx'];

/** Runs a command for whoever runs the server. */
export function shop(dataDir: string, ...words: string[]): { status: number | null; stdout: string; stderr: string } {
  const env = { ...process.env, ...TEST_SETTINGS, DATA_DIR: dataDir };
  return spawnSync(process.execPath, [...NODE, 'platform/shop.ts', ...words], { env, encoding: 'utf8' });
}

/** Starts the server as a process of its own, which can be killed, and waits until it answers. */
export async function startServer(port: number, dataDir: string): Promise<ChildProcess> {
  const env = { ...process.env, ...TEST_SETTINGS, PORT: `${port}`, DATA_DIR: dataDir };
  const server = spawn(process.execPath, [...NODE, 'platform/server.ts'], { env, stdio: 'ignore' });
  await eventually(async () => assert.ok((await fetch(`http://127.0.0.1:${port}/saude`)).ok));
  return server;
}
