/** Writes into the app's page which version it is, with the commit that it was built from. Error reports name it. */
import { spawnSync } from 'node:child_process';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { APP } from './new-build';

const PAGE = join(APP, 'index.html');

const { version } = JSON.parse(await readFile('package.json', 'utf8')) as { version: string };
// There is none in a folder that was copied without its history.
const commit = spawnSync('git', ['rev-parse', '--short', 'HEAD'], { encoding: 'utf8' }).stdout?.trim();
const name = commit ? `${version}-${commit}` : version;
const page = await readFile(PAGE, 'utf8');
await writeFile(PAGE, page.replace('<title>', `<meta name="versao" content="${name}"><title>`));
