import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { it } from 'node:test';

/** Core knows no area, and no area knows the shell, which shows them all. The names of the screens are for everybody. */
it('keeps the rooms apart', () => {
  const files = globSync('app/*/**/*.ts', { exclude: ['app/shell/**', 'app/**/*.spec.ts'] });
  const forbidden = files.flatMap((file) => {
    const allowed = file.startsWith('app/core/') ? /^app\/(core\/|telas$)/ : /^app\/(?!shell\/)/;
    return Array.from(readFileSync(file, 'utf8').matchAll(/from '(\.[^']+)'/g), ([, path]) => join(file, '..', path!))
      .filter((path) => !allowed.test(path))
      .map((path) => `${file} -> ${path}`);
  });
  assert.deepEqual(forbidden, []);
});
