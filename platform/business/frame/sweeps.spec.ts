/*
 * Puts a sweep that no work is defined for at the head of the queue and checks that the one behind
 * it still runs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestPlatform } from '../../test/test-platform';

test('a sweep that no longer exists holds up none of the others', async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  const { documents, memory, sweeps, timetable } = server.platform;
  const seen: string[] = [];
  const begin = sweeps.define({ name: 'novo', collection: 'produtos', perform: ({ id }) => seen.push(id) });
  documents.set('locais/centro/produtos/suco', { id: 'suco' });
  memory.set('sweeps', [{ name: 'antigo', local: 'centro' }]);
  begin('centro');
  // Each turn deals with one entry: the first drops "antigo", the second performs "novo".
  for (let turn = 0; turn < 2; turn++) timetable.runAll();
  assert.deepEqual(seen, ['suco']);
});
