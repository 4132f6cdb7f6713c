import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Mistake } from '../mistake';

/**
 * Remembers beside the database that a shop is open here. If the database is empty all the same, its content was lost: a
 * new shop in its place would hide that.
 */
export function rememberShop(dataDir: string, isEmpty: boolean): void {
  const mark = join(dataDir, 'loja-aberta');
  const wasOpen = existsSync(mark);
  if (isEmpty && wasOpen) {
    throw new Mistake(`The database in ${dataDir} is empty, but a shop was open here.
Put a copy of it back, as platform/README.md says, or delete the folder to begin anew.`);
  }
  if (!isEmpty && !wasOpen) writeFileSync(mark, '');
}
