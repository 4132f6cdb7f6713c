/*
 * Checks that wrong settings are refused with a message that names the slip, and that a settings
 * file and the variables given beside it are merged. readSettings joins the two sources, and
 * readConfig turns the result into typed values or throws. The first test calls readConfig alone,
 * so its cases need no settings file.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { readConfig, readSettings } from './config';

test('a slip in the settings stops the start with a word on it', () => {
  // package.json exists but holds no key, so with it the check gets past reading the files and on
  // to the pair. In the password 1/2 the slash ends the host part: a URL parser sees host lu, port
  // 1 and a path.
  const slips: [settings: Record<string, string>, says: RegExp][] = [
    [{ PORT: '80a' }, /PORT is no such number/],
    [{ PORT: '80800' }, /PORT is no such number/],
    [{ DEMO: 'false' }, /DEMO is either 0 or 1/],
    [{ TLS_KEY: 'key.pem' }, /one of them is missing/],
    [{ TLS_KEY: 'there-is-none.pem', TLS_CERT: 'package.json' }, /there-is-none.pem cannot be read/],
    [{ TLS_KEY: 'package.json', TLS_CERT: 'package.json' }, /are no pair/],
    [{ PROXIES: '1' }, /PUBLIC_URL is missing/],
    [{ PUBLIC_URL: 'pedidos.example.com' }, /PUBLIC_URL is no address/],
    [{ PUBLIC_URL: 'https://pedidos.example.com' }, /PROXIES=1/],
    [{ MAIL_FROM: 'lu@example.com' }, /MAIL_SERVER is no address/],
    [{ MAIL_SERVER: 'smtp://lu:1/2@smtp.example.com', MAIL_FROM: 'lu@example.com' }, /MAIL_SERVER is no address/],
    [{ MAIL_SERVER: 'smtp://smtp.example.com' }, /MAIL_FROM is missing/],
  ];
  for (const [settings, says] of slips) assert.throws(() => readConfig(settings), says);
});

test('every command reads the settings of the shop, unless it is told otherwise', () => {
  const folder = mkdtempSync(join(tmpdir(), 'settings-'));
  const file = join(folder, 'loja.env');
  writeFileSync(file, 'PUBLIC_URL=https://pedidos.example.com/\nPROXIES=1\nPORT=8100\n\n# HOST=0.0.0.0\n');
  // PORT is in both places, and the variable wins: 8200, not 8100. The address loses its slash at
  // the end, and DEMO is false when nobody sets it.
  const { port, publicUrl, demo } = readConfig(readSettings({ SETTINGS: file, PORT: '8200' }));
  assert.deepEqual([port, publicUrl, demo], [8200, 'https://pedidos.example.com', false]);
  for (const [line, says] of [
    ['PUBLIC_ULR=https://pedidos.example.com', /there is no setting PUBLIC_ULR/],
    ['PORT=80\nPORT=8080', /PORT is there twice/],
    ['PUBLIC_URL: https://pedidos.example.com', /NAME=value/],
  ] as const) {
    // Replaces the whole file, so each case meets only its own slip.
    writeFileSync(file, line);
    assert.throws(() => readSettings({ SETTINGS: file }), says);
  }
  rmSync(folder, { recursive: true });
});
