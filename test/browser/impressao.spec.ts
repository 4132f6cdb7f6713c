import { criarImpressora } from '../../platform/outside/printer/impressora';
import type { Pedido } from '../../app/orders/record/pedido';
import { StatusImpressao } from '../../app/printing/impressao';
import type { Platform } from '../../platform/platform';
import { expectAccessible } from './accessible';
import { confirmAll, placeOrder } from './orders';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test('an order prints in the kitchen and at the bar, each its own dishes, and is then confirmed by itself', async ({
  page,
  platform,
}) => {
  test.slow();
  confirmAll(platform);
  criarImpressora('centro', 'Bar', platform);
  await page.addInitScript(() => localStorage.setItem('confirmarPedidosAuto_centro', 'true'));
  await enterAsManager(page);
  await choosePrinters(page, 'Cozinha', 'Bar');
  await openFromMenu(page, 'Cardápio', 'Categorias');
  await printOnlyOn(page, 'Bebidas', 'Bar');
  await printOnlyOn(page, 'Massas', 'Cozinha');
  await page.locator('page-categorias').getByRole('button', { name: 'Voltar' }).click();

  // One of the two tickets fails, and nobody knows which.
  platform.impressora.estado = 'falha';
  const order = placeOrder(platform, 'Marta Reis', ['Nhoque ao sugo', 'Limonada suíça']);
  await expect(page.getByText('Pedido confirmado!')).toBeVisible({ timeout: 60_000 });
  expect(platform.documents.get(order)).toMatchObject({ status: 'Confirmado' });
  expect(tickets(platform).toSorted()).toEqual(['Bar: Limonada suíça', 'Cozinha: Nhoque ao sugo']);

  // Nobody gets more than he pays for by changing his order while it is being printed.
  platform.impressora.estado = 'segura';
  const [fewer, dearer] = ['Rui Alves', 'Eva Lima'].map((nome) =>
    placeOrder(platform, nome, ['Nhoque ao sugo', 'Limonada suíça']),
  ) as [string, string];
  const waiting = { where: { status: StatusImpressao.enviada } };
  await expect
    .poll(() => platform.documents.find('locais/centro/impressoes', waiting).length, { timeout: 30_000 })
    .toBe(4);
  // What changes before the dashboard has read what it prints is on the tickets.
  await page.waitForTimeout(1000);
  const [first] = platform.documents.get<Pedido>(fewer)!.produtos;
  platform.documents.update(fewer, { produtos: [first], valor_total: first!.valor });
  // The coupon is his again, and whoever brings the order asks for what the ticket says.
  platform.documents.update(dearer, { valor_total: 60 });
  platform.impressora.estado = 'pronto';
  // Those that were under way, and then one more of each order on each printer.
  await expect.poll(() => tickets(platform).length, { timeout: 30_000 }).toBe(2 + 1 + 2 + 4);
});

/** Each with the dishes on it. */
function tickets({ impressora }: Platform): string[] {
  return impressora.tickets.map(({ impressora: nome, linhas }) => {
    const dishes = linhas.map(({ texto }) => texto).filter((texto) => /Nhoque|Limonada/.test(texto));
    return `${nome}: ${dishes.join(', ')}`;
  });
}

async function choosePrinters(page: Page, ...names: string[]): Promise<void> {
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await page.locator('ion-menu').getByRole('button', { name: 'Impressoras' }).click();
  const settings = page.locator('page-impressao');
  for (const name of names) {
    const printer = settings.getByRole('button', { name: `${name} (online)` });
    if ((await printer.getAttribute('aria-pressed')) === 'false') await printer.click();
  }
  await expectAccessible(page);
  await settings.getByRole('button', { name: 'Salvar' }).click();
  await expect(settings).toHaveCount(0);
}

async function printOnlyOn(page: Page, category: string, printer: string): Promise<void> {
  await page.locator('page-categorias').getByText(category, { exact: true }).click();
  await page.getByRole('button', { name: 'Configurar impressoras nos produtos' }).click();
  const screen = page.locator('page-config-impressora-categoria');
  for (const other of ['Cozinha', 'Bar']) {
    if (other !== printer) await screen.getByRole('checkbox', { name: other }).click();
  }
  await expectAccessible(page);
  await screen.getByRole('button', { name: 'Salvar' }).click();
  await expect(screen).toHaveCount(0);
}
