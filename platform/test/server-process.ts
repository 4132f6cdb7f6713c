import assert from 'node:assert/strict';
import { spawn, type ChildProcess } from 'node:child_process';
import { eventually } from './eventually';

/** Starts the server as a process of its own, which can be killed, and waits until it answers. */
export async function startServer(port: number, dataDir: string): Promise<ChildProcess> {
  const env = { ...process.env, PORT: `${port}`, DATABASE_PORTS: '0', DATA_DIR: dataDir, DEMO: '0' };
  const server = spawn(process.execPath, ['--import', 'tsx', 'platform/server.ts'], { env, stdio: 'ignore' });
  await eventually(async () => assert.ok((await fetch(`http://127.0.0.1:${port}/saude`)).ok));
  return server;
}
