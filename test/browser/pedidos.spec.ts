/*
 * Watches the manager's order dashboard while orders arrive from elsewhere. New orders are written
 * straight to the platform, and the page has to show, ring or fall silent by itself. Tests about
 * ringing first confirm the existing orders, so that the one they place is the sole cause of a
 * call. The remaining walks cover a lost or slow connection, the side menu and a repeated tap.
 */
import { randomBytes } from 'node:crypto';
import { expectAccessible } from './accessible';
import { confirmAll, placeOrder } from './orders';
import { enterAsManager } from './people';
import { expect, test, type Browser, type Page } from './walk';

test('a new order calls on every dashboard, and all fall silent when one member looks after it', async ({
  browser,
  platform,
}) => {
  confirmAll(platform);
  // Each dashboard has its own browser context and sign-in, like two devices in the shop. Both are
  // open before the order is placed, so it must reach them live.
  const dashboards = [await openDashboard(browser), await openDashboard(browser)];
  await expectAccessible(dashboards[0]!);

  const order = placeOrder(platform, 'Marta Reis');
  for (const page of dashboards) {
    await expect(card(page, 'Marta Reis')).toContainText('Novo');
    await expect(ringing(page)).toBeVisible();
  }
  // It calls again until somebody acts.
  await expect(ringing(dashboards[0]!)).toHaveCount(0);
  await expect(ringing(dashboards[0]!)).toBeVisible();
  // Nothing rings beside the tables.
  await dashboards[0]!.getByRole('button', { name: 'Consumo' }).click();
  await dashboards[0]!.getByTitle('Há pedido novo').click();
  platform.documents.update(order, { status: 'Confirmado' });
  for (const page of dashboards) {
    await expect(card(page, 'Marta Reis')).toContainText('Confirmado');
    // The icon also disappears between two calls, so a long wait would succeed in the next pause.
    // Half a second demands that the ringing stops with the confirmation.
    await expect(ringing(page)).toHaveCount(0, { timeout: 500 });
  }
});

test('what the filter has found shows what becomes of it, and calls nobody any more', async ({ browser, platform }) => {
  confirmAll(platform);
  const page = await openDashboard(browser);
  const order = placeOrder(platform, 'Rute Faria');
  await expect(card(page, 'Rute Faria')).toBeVisible();
  await page.getByRole('button', { name: 'Filtrar pedidos' }).click();
  await page.getByRole('button', { name: 'Filtrar', exact: true }).click();
  await expect(page.locator('page-filtro-pedido')).toHaveCount(0);
  // The filter is applied without changing it, and the order keeps ringing in the filtered list.
  // This shows that the later silence comes from the confirmation and not from the filter.
  await expect(ringing(page)).toBeVisible();
  platform.documents.update(order, { status: 'Confirmado' });
  await expect(card(page, 'Rute Faria')).toContainText('Confirmado');
  await expect(ringing(page)).toHaveCount(0, { timeout: 500 });
});

test('when the browser refuses to sound, the screen says so instead of being silent', async ({ page, platform }) => {
  confirmAll(platform);
  // The script runs before the page's own code on every load, so it has to be added before the
  // manager enters.
  await page.addInitScript(() => {
    localStorage.setItem('audio-ativo', 'true');
    HTMLMediaElement.prototype.play = function () {
      // Muted playback works and audible playback is refused with the error that browsers use for
      // blocked sound. A test with muted sound would therefore not reveal the refusal; the order
      // placed below does.
      return this.muted ? Promise.resolve() : Promise.reject(new DOMException('', 'NotAllowedError'));
    };
  });
  await enterAsManager(page);
  await expect(page.getByRole('button', { name: 'Alarme ativado' })).toBeVisible();
  placeOrder(platform, 'Olga Reis');
  await expect(page.getByText('Som desativado. Clique para ativar.')).toBeVisible();
});

test('orders that came in without a connection show as soon as it is back', async ({ browser, platform }) => {
  const page = await openDashboard(browser);
  await page.locator('cartao-pedido').first().click();
  const detail = page.locator('page-detail-pedido');
  await expect(detail.locator('situacao-do-pedido')).toBeVisible();
  // This cuts off the page alone. The test still writes to the platform directly, so the next
  // order is stored while the dashboard cannot hear of it.
  await page.context().setOffline(true);
  await expect(detail.getByRole('alert')).toContainText('O pedido pode ter mudado.');
  await detail.getByRole('button', { name: 'Fechar' }).click();
  await expect(page.locator('page-pedidos').getByRole('alert')).toContainText('Sem conexão');
  placeOrder(platform, 'Nilo Prado');
  await page.context().setOffline(false);
  await expect(card(page, 'Nilo Prado')).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test('a long list that takes its time is not taken for a lost connection', async ({ page, platform }) => {
  await enterAsManager(page);
  // Nothing can make it shorter on its way.
  for (let i = 0; i < 8; i++) {
    const order = placeOrder(platform, `Cliente ${i}`);
    // 750,000 random bytes become 1,000,000 characters in base64, so eight orders make about 8 MB.
    // At the 1,000,000 bytes per second set below, loading them takes several seconds.
    platform.documents.update(order, { observacoes: randomBytes(750_000).toString('base64') });
  }
  const devtools = await page.context().newCDPSession(page);
  const connection = { offline: false, latency: 0, downloadThroughput: 1_000_000, uploadThroughput: 1_000_000 };
  await devtools.send('Network.emulateNetworkConditions', connection);
  await page.reload();
  await expect(card(page, 'Cliente 7')).toBeVisible();
});

test('the side menu, put away to see more orders, is there again when the tablet is turned', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await enterAsManager(page);
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  await expect(page.locator('ion-menu')).toBeHidden();
  await page.setViewportSize({ width: 768, height: 1024 });
  await page.getByRole('button', { name: 'Abrir menu' }).click();
  await expect(page.locator('ion-menu')).toBeVisible();
});

test('a question is asked once, however often somebody taps', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await enterAsManager(page);
  const sair = page.locator('ion-menu').getByText('Sair', { exact: true });
  // Both clicks happen in one call inside the page, before any dialog can cover the entry. A
  // second question would still be there after the single Não, and the count would not reach zero.
  await sair.evaluate((entrada: HTMLElement) => [entrada.click(), entrada.click()]);
  await page.getByRole('button', { name: 'Não', exact: true }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

async function openDashboard(browser: Browser): Promise<Page> {
  const page = await browser.newPage();
  await enterAsManager(page);
  // A visible card means that the list has loaded. It also means that at least one order must
  // exist before a dashboard is opened.
  await expect(page.locator('cartao-pedido').first()).toBeVisible();
  // Browsers let a page sound only after a touch.
  await page.getByText('Som desativado. Clique para ativar.').click();
  return page;
}

function card(page: Page, nome: string) {
  return page.locator('cartao-pedido', { hasText: nome });
}

function ringing(page: Page) {
  return page.locator('page-pedidos ion-icon[name="volume-high"]');
}
