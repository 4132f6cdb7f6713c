import { expect, test } from '@playwright/test';
import { enterAsManager, openFromMenu } from './people';

test('the page runs its own scripts and those that it names, and refuses nothing that the app needs', async ({
  page,
}) => {
  const refused: string[] = [];
  await page.exposeFunction('tellRefusal', (what: string) => refused.push(what));
  await page.addInitScript(() => {
    document.addEventListener('securitypolicyviolation', ({ blockedURI }) => {
      (window as unknown as { tellRefusal: (what: string) => void }).tellRefusal(blockedURI);
    });
  });
  const script = { contentType: 'text/javascript', body: 'window.loaded = [...(window.loaded ?? []), 1]' };
  await page.route(/connect\.facebook\.net|example\.com/, (route) => route.fulfill(script));

  await enterAsManager(page, 'norte');
  await openFromMenu(page, 'Taxas de Entrega');
  await page.locator('page-taxas').getByText('Endereço para cálculo da taxa').click();
  const map = page.locator('page-edit-endereco');
  await map.getByLabel('Endereço completo da Empresa').fill('rua dos pinh 300 boa vista');
  await map.getByRole('button', { name: 'Rua dos Pinheiros, 300 Boa Vista' }).click();
  await expect(map.locator('.leaflet-tile-loaded').first()).toBeVisible();

  const load = (tag: 'script' | 'img', src: string) =>
    page.evaluate(
      ([tag, src]) =>
        new Promise<string>((resolve) => {
          const element = Object.assign(document.createElement(tag), { src });
          element.onload = element.onerror = (event) => resolve((event as Event).type);
          document.body.append(element);
        }),
      [tag, src] as const,
    );
  // The pixel and the card fields, then a picture that somebody is about to send.
  expect(await load('script', 'https://connect.facebook.net/en_US/fbevents.js')).toBe('load');
  expect(await load('script', '/adquirente/sdk.js')).toBe('load');
  const photo = await page.evaluate(async () => {
    const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';
    return URL.createObjectURL(new Blob([svg], { type: 'image/svg+xml' }));
  });
  expect(await load('img', photo)).toBe('load');
  expect(refused).toEqual([]);

  expect(await load('script', 'https://example.com/x.js')).toBe('error');
  await page.evaluate(() =>
    document.body.insertAdjacentHTML('beforeend', '<img src="data:," onerror="loaded.push(2)">'),
  );
  await expect.poll(() => refused).toEqual(['https://example.com/x.js', 'inline']);
  expect(await page.evaluate('loaded')).toEqual([1]);
});
