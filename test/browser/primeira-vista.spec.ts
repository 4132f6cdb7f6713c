/*
 * Checks the menu that the server draws into the HTML, which can be seen and used before the app's
 * main script has run. The helpers fetch a page and cut the drawing out of it, wait until the
 * server has one, and hold the script back until the test lets it go. Two tests act on the drawing
 * and then let the app take over, expecting the place, the tap and the typed text to survive. The
 * last one looks at the content of the drawing and at the addresses that get none.
 */
import { expect, test, type APIRequestContext, type Page } from './walk';

test.use({ viewport: { width: 390, height: 844 } });

/** The menu in the page of that address; nothing where there is none. */
async function drawing(request: APIRequestContext, address: string): Promise<string> {
  const page = await (await request.get(address, { headers: { Accept: 'text/html' } })).text();
  // The `s` flag lets the dot cross line breaks, and the lookahead stops right before `<app-root>`
  // without taking it along. A page without a drawing gives an empty string, which the callers use
  // as "none".
  return /<div id="desenho">.*(?=<app-root>)/s.exec(page)?.[0] ?? '';
}

/** The first visitor of all makes the server draw. */
async function waitForDrawing(request: APIRequestContext): Promise<void> {
  await expect.poll(async () => !!(await drawing(request, '/centro'))).toBe(true);
}

/** Opens the menu on a connection so slow that the app is still on its way. Call the result to let it arrive. */
async function openBeforeTheApp(page: Page): Promise<() => void> {
  let arrive = () => {};
  // The executor runs at once, so `arrive` already is the real resolver when the function returns
  // it.
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  await page.route('**/main-*.js', async (route) => {
    await arrival;
    await route.continue();
  });
  await waitForDrawing(page.request);
  // Waiting for the usual load event would never end here, because the held script belongs to the
  // page. The route above has to be in place before this, or the script would slip through.
  await page.goto('/centro', { waitUntil: 'commit' });
  return arrive;
}

test('the menu can be read before the app is there, which then goes on at the same place with what was tapped on', async ({
  page,
}) => {
  const letAppIn = await openBeforeTheApp(page);
  const product = page.getByRole('button', { name: 'Espaguete ao alho e óleo', exact: true });
  await product.scrollIntoViewIfNeeded();
  // Measured after scrolling and before the tap, to be compared with the place once the app has
  // taken over; less than 2 pixels of difference each way is allowed.
  const place = await product.boundingBox();
  await product.click();

  letAppIn();
  const opened = page.locator('page-produto-cliente');
  await expect(opened.getByRole('heading', { name: 'Espaguete ao alho e óleo' })).toBeVisible();
  await opened.getByRole('button', { name: 'Fechar' }).click();
  await expect(page.locator('#desenho')).toHaveCount(0);
  const { x, y } = (await product.boundingBox())!;
  expect(Math.abs(x - place!.x)).toBeLessThan(2);
  expect(Math.abs(y - place!.y)).toBeLessThan(2);
});

test('who has begun to search before the app is there goes on typing', async ({ page }) => {
  const letAppIn = await openBeforeTheApp(page);
  const search = page.getByPlaceholder('Pesquisar no cardápio').filter({ visible: true });
  await search.click();
  await page.keyboard.type('limo');
  letAppIn();
  await expect(page.locator('#desenho')).toHaveCount(0);
  // Goes to whatever has the focus, without another click: "limo" and "nada" make "limonada" only
  // if the app's field took over both text and focus.
  await page.keyboard.type('nada');
  await expect(search).toHaveValue('limonada');
  await expect(page.locator('page-produtos-cliente cartao-produto')).toHaveCount(1);
});

test('the page shows the menu as it is now, nothing that is not for everybody, and only to whom it belongs', async ({
  page,
  request,
  platform: { documents },
}) => {
  const categoria = { id: 'pizzas', descricao: 'Pizzas' };
  documents.set('locais/norte/produtos/frango', { id: 'frango', nome: 'Pizza do norte', categoria, on: true });
  // Gives the product a price for the table and texts with markup in them. The drawing must show
  // the name as plain text, keep the paragraph and bold of the details, and drop their class and
  // image.
  documents.update('locais/centro/produtos/x-salada', {
    precoDiferenteConsumo: true,
    precoConsumo: '77,77',
    nome: '<img src=x onerror=alert(1)>',
    imagem: '/x.png" onload="alert(2)',
    detalhes: '<p class="x-tela">Pão & <strong>queijo</strong><img src="y" onerror="alert(3)"></p>',
  });
  await waitForDrawing(request);
  const drawn = await drawing(request, '/centro');
  const has = (text: string) => drawn.includes(text);
  const shown = ['Limonada suíça', '&lt;img src=x onerror=alert(1)&gt;', '<p>Pão &amp; <strong>queijo</strong>'];
  // Comparing the filtered list with the whole one makes a failure name the texts concerned.
  expect(shown.filter(has)).toEqual(shown);
  const hidden = ['77,77', 'Pizza do norte', 'maria@cantina.com', '<img src=x', 'onload="', 'alert(3)', 'x-tela'];
  expect(hidden.filter(has)).toEqual([]);
  documents.update('locais/centro/produtos/limonada-suica', { on: false });
  // The drawing is not required to change at once, so this asks again until the product that was
  // switched off is gone.
  await expect.poll(async () => (await drawing(request, '/centro')).includes('Limonada suíça')).toBe(false);

  for (const address of ['/', '/centro?empresa=1', '/centro?local=centro&mesa=3', '/outra-rua']) {
    expect(await drawing(request, address), address).toBe('');
  }
  // A parameter that means nothing to the shop must not cost the visitor the drawing.
  expect(await drawing(request, '/centro?fbclid=abc')).not.toBe('');
  // Runs before the page's own scripts. The server cannot see this storage, so the drawing has to
  // disappear in the browser.
  await page.addInitScript(() => localStorage.setItem('empresa', '1'));
  await page.goto('/centro', { waitUntil: 'commit' });
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  await expect(page.locator('#desenho')).toHaveCount(0);
});
