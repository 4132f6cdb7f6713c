/*
 * Walks through the shop's back office by way of a local proxy, once under an http public address
 * and once under an https one. A fixture starts the proxy in front of the server's port for as
 * long as a test needs it and hands its address to the browser. Under both addresses the manager
 * signs in, looks into the stock and replaces a product's picture, which must end up stored and
 * load again.
 */
import { enterAsManager, openFromMenu } from './people';
import { startProxy } from './proxy';
import { expect, test as base } from './walk';

const test = base.extend({
  proxy: async ({ config }, use) => {
    const { server, stop } = await startProxy(config.port);
    await use({ server });
    // `use` settles only once the test is done with the browser, so the proxy is not stopped under
    // a page that still needs it.
    stop();
  },
  ignoreHTTPSErrors: true,
});

for (const publicUrl of ['http://pedidos.loja.com', 'https://pedidos.loja.com']) {
  test.describe(publicUrl, () => {
    test.use({ settings: { proxies: 1, publicUrl } });

    test('the stock opens, and a new picture of a product is there for good', async ({ page }) => {
      await enterAsManager(page);
      await openFromMenu(page, 'Estoque', 'Insumos');
      await page.getByRole('button', { name: 'Cadastrar insumo' }).click();
      await page.getByRole('button', { name: 'Cadastrar novo insumo' }).click();
      await expect(page.locator('page-edit-insumo').getByLabel('Código')).toHaveValue('00015');
      await page.locator('page-edit-insumo').getByRole('button', { name: 'Voltar' }).click();
      await page.locator('page-insumos').getByRole('button', { name: 'Voltar' }).click();

      await openFromMenu(page, 'Cardápio', 'Produtos');
      await page.locator('page-produtos').getByPlaceholder('Pesquisar por nome').fill('X-Salada');
      const row = page.locator('page-produtos ion-item', { hasText: 'X-Salada' });
      const picture = row.locator('img');
      const before = await picture.getAttribute('src');
      await row.getByRole('button', { name: /^X-Salada/ }).click();
      await page.getByRole('button', { name: 'Editar' }).click();
      // Waiting starts before the click, since a chooser that opened earlier would be missed.
      const choice = page.waitForEvent('filechooser');
      await page.getByRole('button', { name: 'Trocar imagem' }).click();
      await (await choice).setFiles('platform/demo/pictures/frango.webp');
      await expect(page.getByRole('img', { name: 'Imagem escolhida' })).toHaveAttribute('src', /^data:/);
      await page.locator('page-edit-produto').getByRole('button', { name: 'Salvar' }).click();
      await expect(picture).not.toHaveAttribute('src', before!);
      await expect(picture).toHaveAttribute('src', /^\/v0\//);
      // An image that has not loaded has a natural width of 0, so this proves that the picture
      // itself came through and not just its address.
      await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
    });
  });
}
