/*
 * Checks that large letters do not push text out of a narrow window, on the list of orders, on one
 * order and in the menu. Each screen is opened and waited for first, then cutOff measures its
 * words inside the browser, and an empty list means that everything fits.
 */
import { enterAsManager } from './people';
import { expect, test, type Page } from './walk';

test.use({ viewport: { width: 320, height: 568 } });

test('with letters of twice the size, a small phone shows every word of an order and of the menu', async ({ page }) => {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Page.enable');
  // Browsers usually start from 16 pixels, so 32 doubles the text that follows the default size.
  // It is set before the app is opened.
  await devtools.send('Page.setFontSizes', { fontSizes: { standard: 32 } });
  await enterAsManager(page);
  await expect(page.locator('cartao-pedido').first()).toBeVisible();
  expect(await cutOff(page, 'page-pedidos')).toEqual([]);
  await page.locator('cartao-pedido').first().click();
  const order = page.locator('page-detail-pedido');
  await expect(order.getByText('Data e hora do pedido')).toBeAttached();
  expect(await cutOff(page, 'page-detail-pedido')).toEqual([]);
  await order.getByRole('button', { name: 'Fechar' }).click();
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await expect(page.locator('ion-menu').getByText('Clientes', { exact: true })).toBeInViewport();
  expect(await cutOff(page, 'ion-menu')).toEqual([]);
});

/** Words that reach out of the window. */
function cutOff(page: Page, screen: string): Promise<string[]> {
  // This function runs in the page and sees nothing of the test's own variables. Only the list of
  // strings comes back.
  return page.locator(screen).evaluate((root) => {
    const words = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    const found: string[] = [];
    while (words.nextNode()) {
      const { parentElement, textContent } = words.currentNode;
      const range = document.createRange();
      // A text node has no box of its own, so a range around it supplies the edges.
      range.selectNodeContents(words.currentNode);
      const { right, width } = range.getBoundingClientRect();
      // Text without width or in a hidden element is passed over. In a window of 320, a right edge
      // at 320 still fits and one at 321 is reported.
      if (width && parentElement!.checkVisibility() && right > window.innerWidth) found.push(textContent!.trim());
    }
    return found;
  });
}
