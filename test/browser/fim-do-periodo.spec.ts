/*
 * Lets two managers and a waiter stay logged in while the opening period runs out, and checks who
 * is asked what to do. The alert is raised by a flag on the latest shift, and the answer given at
 * the counter has to close the shift, clear that flag and take the question off the kitchen's
 * screen.
 */
import { ultimoTurno } from '../../platform/business/hours/turno';
import { enterAsManager, enterAsStaff, openFromMenu } from './people';
import { expect, test } from './walk';

test('when the opening period is over, the first answer counts on every device', async ({ browser, platform }) => {
  const [counter, kitchen] = [await browser.newPage(), await browser.newPage()];
  const waiter = await browser.newPage();
  await waiter.goto('/?empresa=1');
  await Promise.all([enterAsManager(counter), enterAsManager(kitchen), enterAsStaff(waiter, 'carla@cantina.com')]);
  const { documents } = platform;
  const shift = `locais/centro/horarios_caixa/${ultimoTurno(documents, 'centro')!.id}`;
  documents.update(shift, { exibeAlerta: true });
  const question = 'Deseja fechar mais tarde?';
  for (const page of [counter, kitchen]) {
    // The exact name matters, because "Não, fechar agora" contains "Não" too. This first "Não"
    // only leads on to the second question.
    await page.locator('ion-alert').getByRole('button', { name: 'Não', exact: true }).click();
    await expect(page.getByText(question)).toBeVisible();
  }

  // He could not answer it.
  await expect(waiter.locator('ion-alert')).toHaveCount(0);

  await counter.getByRole('button', { name: 'Não, fechar agora' }).click();
  await expect(counter.getByText('Fechado! A partir de agora, não vai aceitar novos pedidos!')).toBeVisible();
  await expect(kitchen.getByText(question)).toHaveCount(0);
  expect(documents.get(shift)).toMatchObject({ status: 'Fechado', exibeAlerta: false });

  // Nor could he have its orders finished.
  await expect(counter.getByText('Finalizar Pedidos')).toBeVisible();
  await waiter.reload();
  // Waits for the orders to be drawn after the reload; before that, a missing "Finalizar Pedidos"
  // would prove nothing.
  await expect(waiter.locator('cartao-pedido').first()).toBeVisible();
  await expect(waiter.getByText('Finalizar Pedidos')).toHaveCount(0);

  await openFromMenu(kitchen, 'Abrir caixa agora');
  await kitchen.getByRole('button', { name: 'Sim' }).click();
  await expect(kitchen.getByText('Aguarde! O caixa abrirá em instantes.')).toBeVisible();
});
