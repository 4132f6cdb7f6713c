/*
 * Walks through the ways into the shop and out of it: choosing a unit, stepping back, losing the
 * server and signing out. The tests drive the real pages through the fixtures of './walk', and
 * they judge by what stands on the screen. Most depend on the browser's own history and storage,
 * so the order of visits and back steps within a test matters: each step starts from the page that
 * the one before has left.
 */
import { expectAccessible } from './accessible';
import { enterAsCustomer, enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test.describe('on a new device', () => {
  // Starts with neither cookies nor local storage, so that no unit is remembered from elsewhere
  // and the visit to '/' has to show the chooser.
  test.use({ storageState: { cookies: [], origins: [] } });

  test('the address names the unit; without one the visitor chooses, and the device remembers', async ({ page }) => {
    await page.goto('/norte');
    await expect(page.getByRole('heading', { name: 'Cantina da Praça - Norte' })).toBeVisible();

    await page.goto('/');
    const chooser = page.locator('escolher-local');
    await expect(chooser.getByRole('button')).toHaveText([
      /Centro.*Estamos funcionando/s,
      /Norte.*Estamos funcionando/s,
    ]);
    await expectAccessible(page);
    // A single step back on the chooser must bring the notice and leave the chooser in place, as
    // the next click still needs it.
    await page.goBack();
    await expect(page.getByText('Pressione duas vezes para sair.')).toBeVisible();
    await chooser.getByRole('button', { name: /Centro/ }).click();
    await expect(page.getByRole('heading', { name: 'Cantina da Praça - Centro' })).toBeVisible();
    // An address that names no unit falls back to the one chosen last, here Centro, and does not
    // bring the chooser again.
    await page.goto('/rua-que-nao-existe');
    await expect(page.getByRole('heading', { name: 'Cantina da Praça - Centro' })).toBeVisible();

    await page.goto('/centro');
    await openFromMenu(page, 'Alterar Unidade');
    await chooser.getByRole('button', { name: /Norte/ }).click();
    await expect(page.getByRole('heading', { name: 'Cantina da Praça - Norte' })).toBeVisible();
    // The reload shows that a change of unit made from the menu is kept, and not just shown until
    // the page goes.
    await page.reload();
    await expect(page.getByRole('heading', { name: 'Cantina da Praça - Norte' })).toBeVisible();
  });
});

test('only two steps back on the menu itself leave the shop', async ({ page }) => {
  // The timer lets evaluate return before the history moves. Otherwise the last step, which leaves
  // the page, could destroy the context that the call is still waiting on.
  const back = () => page.evaluate(() => void setTimeout(() => history.back()));
  const product = page.locator('page-produto-cliente');
  const notice = page.getByText('Pressione duas vezes para sair.');
  const openProduct = async () => {
    await page.getByRole('button', { name: 'Pizza grande' }).first().click();
    await expect(product).toBeVisible();
  };
  await page.goto('/centro');
  await page.getByPlaceholder('Pesquisar no cardápio').fill('Pizza grande');

  await openProduct();
  await product.getByRole('button', { name: '1 sabor' }).click();
  await expect(page.locator('page-escolher-sabor-produto')).toBeVisible();
  // Two steps close the two open screens, flavour and product. Neither counts towards leaving, so
  // the third step, on the menu itself, brings only the notice.
  await back();
  await back();
  await expect(product).toHaveCount(0);
  await back();
  await expect(notice).toBeVisible();

  // Dismissing the notice starts the count anew. After another product has been opened and closed,
  // one step back must warn again, and only the second one leaves.
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(notice).toHaveCount(0);
  await openProduct();
  await back();
  await expect(product).toHaveCount(0);
  await back();
  await expect(notice).toBeVisible();
  await back();
  // A fresh tab stands on about:blank before its first visit, so arriving there means that the
  // shop has been left.
  await page.waitForURL('about:blank');
});

test.describe('while the server is away', () => {
  // Requests answered by a service worker could pass by page.route, and the screen would then load
  // although its scripts are meant to fail.
  test.use({ serviceWorkers: 'block' });

  test('a screen that does not load says so, and comes with a new page', async ({ page }) => {
    await page.goto('/centro');
    const information = page.getByRole('button', { name: 'Informações' });
    await expect(information).toBeVisible();
    let goAway: () => void;
    // A promise runs its function at once, so goAway is set before anyone calls it. Until that
    // call each script request hangs, which gives the waiting text time to be seen.
    const slow = new Promise<void>((resolve) => (goAway = resolve));
    await page.route('**/*.js', (route) => slow.then(() => route.abort()));
    await information.click();
    await expect(page.getByText('Aguarde...')).toBeVisible();
    goAway!();
    await expect(page.getByText('A tela não abriu.')).toBeVisible();
    // The routes must go before the reload, or the scripts of the new page would be aborted as
    // well.
    await page.unrouteAll();
    await page.getByRole('button', { name: 'Recarregar' }).click();
    await information.click();
    await expect(page.locator('page-detail-negocio')).toBeVisible();
  });
});

test('a customer who opens the link of the staff finds his way back to the menu for good', async ({ page }) => {
  await enterAsCustomer(page, 'maria@cantina.com');
  // Changing only the hash moves within the running app, without loading the page anew.
  await page.evaluate(() => (location.hash = '#/login-empresa'));
  await page.getByRole('button', { name: 'Acessar cardápio' }).click();
  await expect(page.getByPlaceholder('Pesquisar no cardápio')).toBeVisible();
  await page.reload();
  await openFromMenu(page, 'Cardápio');
  await expect(page.locator('page-login-empresa')).toHaveCount(0);
});

test.describe('on a computer', () => {
  test.use({ viewport: { width: 1280, height: 800 } });

  test('pages of the menu replace each other above the orders, and signing out ends at the login', async ({ page }) => {
    await enterAsManager(page);
    const menu = page.locator('ion-menu');
    await menu.getByText('Taxas de Entrega').click();
    await expect(page.locator('page-taxas')).toBeVisible();
    await menu.getByText('Gestão').click();
    await menu.getByText('Entregadores').click();
    await expect(menu.locator('[aria-current]')).toHaveText('Entregadores');
    await expectAccessible(page);
    await page.locator('page-entregadores').getByRole('button', { name: 'Voltar' }).click();
    await expect(page.locator('page-pedidos')).toBeVisible();
    // One page left in the stack proves that the menu replaced pages and did not pile them up over
    // the orders.
    await expect(page.locator('ion-nav > .ion-page')).toHaveCount(1);

    await menu.getByText('Sair').click();
    await page.getByRole('button', { name: 'Sim' }).click();
    await expect(page.locator('page-login-empresa')).toBeVisible();
    await expect(menu).toBeHidden();
  });
});
