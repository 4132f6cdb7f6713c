import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { it } from 'node:test';

/**
 * The areas from the bottom up: each uses what stands below it, and the frame around every screen uses them all. What
 * several people of the trade work with, such as an order, lies low; the screens that bring much together lie high.
 * A folder that is named by itself stands on a step of its own, for the reason beside it.
 */
const STAIRS = [
  'core',
  'orders/record', // what an order is and what was paid of it concerns everybody
  'accounts',
  'analytics',
  'hours',
  'delivery',
  'accounts/sign-in', // is counted as a visit that became a customer
  'accounts/detail-usuario', // shows the customer's addresses, too
  'catalog',
  'stock',
  'printing',
  'orders',
  'customers',
  'loyalty',
  'finance',
  'payment',
  'checkout',
  'history',
  'storefront',
  'fiscal',
  'catalog/editing', // sets stock, printers and receipts of a dish; customers only need the menu itself
  'settings',
  'business',
  'reports',
  // The staff's work on an order draws on nearly everything.
  'orders/tables',
  'orders/closing',
  'orders/counter',
  'orders/detail',
  'orders/dashboard',
  'shell',
];

/** An import of something that runs, now or on demand. */
const IMPORT = /(?:^(?:import|export) (?!type )([^;]*?)from |import\()'(\.[^']+)'/gm;

it('keeps everybody on the stairs: no area uses one above it', () => {
  const files = globSync('app/*/**/*.ts', { exclude: ['app/**/*.spec.ts'] });
  const upwards = files.flatMap((file) =>
    Array.from(readFileSync(file, 'utf8').matchAll(IMPORT), ([, names, path]) => ({
      names,
      used: join(file, '..', path!),
    }))
      // Types are for everybody, and the list of the screens only names them.
      .filter(({ names, used }) => !onlyTypes(names) && used !== 'app/telas' && stepOf(used) > stepOf(file))
      .map(({ used }) => `${file} -> ${used}`),
  );
  assert.deepEqual(upwards, []);
});

function onlyTypes(names: string | undefined): boolean {
  return names !== undefined && !/\w/.test(names.replace(/\btype \w+/g, ''));
}

function stepOf(file: string): number {
  const [, area, folder] = file.split('/');
  const own = STAIRS.indexOf(`${area}/${folder}`);
  const step = own < 0 ? STAIRS.indexOf(area!) : own;
  assert.notEqual(step, -1, `${file} stands on no step of the stairs`);
  return step;
}
