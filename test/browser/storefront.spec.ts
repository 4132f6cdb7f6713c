/*
 * Walks through the shop as a visitor who doesn't sign in, on a screen of 390 by 844: information,
 * highlights, categories and cart. `/` relies on the unit `centro` that `walk.ts` puts in the
 * browser's storage, while `/norte` names the sister shop in the address. Each walk has a server
 * to itself, so a product changed in one is unchanged in the next.
 */
import { expectAccessible } from './accessible';
import { expect, test } from './walk';

test.use({ viewport: { width: 390, height: 844 } });

test('a customer learns about the business, and reads only what is for customers', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Informações' }).click();
  const info = page.locator('page-detail-negocio');
  await expect(info.getByText('Aceitamos as seguintes formas de pagamento:')).toBeVisible();
  await expect(info.getByText('Você pode fazer pedido nos seguintes horários:')).toBeVisible();
  // The panel's texts are visible by now, so a count of zero isn't just a panel that has yet to
  // open.
  await expect(info.getByRole('button', { name: 'Editar' })).toHaveCount(0);
  await expectAccessible(page);
  await info.getByRole('button', { name: 'Fechar' }).click();
  await expect(info).toHaveCount(0);
});

test('highlights keep their pictures above their names, and open as a list in the same order', async ({ page }) => {
  await page.goto('/');
  const row = page.locator('page-produtos-destaque');
  const [tile, picture] = await Promise.all(
    ['foto-produto', 'foto-produto img'].map((part) => row.locator(part).first().boundingBox()),
  );
  // Equal boxes mean that the picture fills its frame exactly and can't spill over the name.
  expect(picture).toEqual(tile);
  // Read before the list opens. Given an array, `toHaveText` demands as many headings, in the same
  // order.
  const names = await row.locator('h3').allTextContents();
  await row.getByRole('button', { name: 'Ver todos' }).click();
  await expect(page.locator('page-lista-produtos-destaque h3')).toHaveText(names);
});

test('in the sister shop each category opens on its own, and a part of it can be chosen', async ({ page }) => {
  await page.goto('/norte');
  await page.getByRole('button', { name: 'Bebidas' }).click();
  const category = page.locator('page-produtos-categoria');
  await expect(category.getByText('Café expresso')).toBeVisible();
  await expectAccessible(page);
  await category.getByRole('button', { name: 'Filtrar' }).click();
  await page.getByRole('button', { name: 'Com álcool' }).click();
  // Exactly these two may remain, in this order.
  await expect(category.locator('li')).toHaveText([/Chope/, /vinho/]);
});

test('what is in the cart stands at the bottom of the menu', async ({ page, platform: { documents } }) => {
  // As older apps store a product without choices.
  documents.update('locais/centro/produtos/limonada-suica', { opcoes: null, ingredientes: null });
  await page.goto('/');
  await page.getByRole('button', { name: 'Limonada suíça' }).click();
  await page.getByRole('button', { name: /Adicionar/ }).click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();
  await page.locator('page-home ion-footer').getByRole('button', { name: '1 item R$ 13,00' }).click();
  await expect(page.locator('page-carrinho').getByText('Limonada suíça')).toBeVisible();
});
