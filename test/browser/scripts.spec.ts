/*
 * Checks which scripts may run in the page while the manager is signed in. Permitted addresses
 * must load without a refusal; a script from elsewhere and an inline handler must both be refused.
 * `window.loaded` records what really ran, and `refused` from `walk.ts` holds what the policy
 * blocked.
 */
import { enterAsManager } from './people';
import { expect, test } from './walk';

test('the page runs its own scripts and those that it names, and no others', async ({ page, refused }) => {
  const script = { contentType: 'text/javascript', body: 'window.loaded = [...(window.loaded ?? []), 1]' };
  await page.route(/connect\.facebook\.net|example\.com/, (route) => route.fulfill(script));
  await enterAsManager(page);
  const load = (src: string) =>
    page.evaluate((src) => {
      const element = Object.assign(document.createElement('script'), { src });
      document.body.append(element);
      return new Promise<string>((resolve) => {
        element.onload = element.onerror = (event) => resolve((event as Event).type);
      });
    }, src);
  // The pixel and the card fields.
  expect(await load('https://connect.facebook.net/en_US/fbevents.js')).toBe('load');
  expect(await load('/adquirente/sdk.js')).toBe('load');
  expect(refused).toEqual([]);

  expect(await load('https://example.com/x.js')).toBe('error');
  const image = '<img src="data:," onerror="loaded.push(2)">';
  await page.evaluate((image) => document.body.insertAdjacentHTML('beforeend', image), image);
  await expect.poll(() => refused).toEqual(['https://example.com/x.js', 'inline']);
  // `walk.ts` expects this same array to be empty after the walk, so the two wanted refusals are
  // cleared in place.
  refused.length = 0;
  expect(await page.evaluate('loaded')).toEqual([1]);
});
