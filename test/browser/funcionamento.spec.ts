/*
 * Sets the opening hours of a Friday in the staff's browser and watches the shop's status in a
 * customer's. The platform's clock is moved by hand, from 17:58 to 18:00 and then 23:00, and the
 * customer's page is loaded just once, so each new status has to reach it without a reload. In
 * between, a change written straight to the documents plays the part of a second manager editing
 * the same day.
 */
import { expectAccessible } from './accessible';
import { enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test('the staff sets the week, and customers see without a reload when the shop opens, pauses and closes', async ({
  browser,
  platform: { clock, documents },
}) => {
  /** Friday is 2030-03-01. */
  const setClock = (time: string) => clock.set(new Date(`2030-03-01T${time}:00-03:00`));
  const week = 'locais/centro/dias_funcionamento';
  // All days are emptied, so the hours entered below for Friday are the only ones the shop has.
  for (const { id } of documents.find<{ id: string }>(week)) documents.update(`${week}/${id}`, { horariosDia: [] });
  const [staff, customer] = [await browser.newPage(), await browser.newPage()];
  setClock('17:58');
  await enterAsManager(staff);
  await openFromMenu(staff, 'Funcionamento');
  const friday = staff.getByRole('group', { name: 'Sexta-feira' });
  await expect(friday).toContainText('Nenhum horário configurado');
  await expectAccessible(staff);

  await friday.getByRole('button', { name: 'Adicionar horário' }).click();
  const editor = staff.locator('page-edit-horario');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor.getByText('Campo obrigatório')).toHaveCount(2);
  await editor.getByLabel('Início').pressSequentially('1800');
  await editor.getByLabel('Término').pressSequentially('2300');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(friday).toContainText('18:00 - 23:00');

  // Two managers have the day open. Each changes something else.
  await friday.getByRole('button', { name: 'Alterar horários' }).click();
  await editor.getByRole('button', { name: 'Novo horário' }).click();
  // The second row has to be there before `last()` is used; until then it would still point at the
  // first row, and 11:00 would be typed into that one.
  await expect(editor.getByLabel('Início')).toHaveCount(2);
  await editor.getByLabel('Início').last().pressSequentially('1100');
  const [{ id, horariosDia }] = documents.find<{ id: string; horariosDia: object[] }>(week, {
    where: { numeroDaSemana: 6 },
  }) as [{ id: string; horariosDia: object[] }];
  // Only the end of the first period changes, from 23:00 to 22:30. The open editor must take this
  // over and keep the half-entered second period, so that saving loses neither change.
  documents.update(`${week}/${id}`, { horariosDia: [{ ...horariosDia[0], termino: '22:30' }] });
  await expect(editor.getByLabel('Término').first()).toHaveValue('22:30');
  await editor.getByLabel('Término').last().pressSequentially('1400');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(friday).toContainText('11:00 - 14:00');
  await expect(friday).toContainText('18:00 - 22:30');
  // `horariosDia` was read before either change, so this brings back the single period from 18:00
  // to 23:00 on which the customer's part relies.
  documents.update(`${week}/${id}`, { horariosDia });

  await customer.goto('/');
  const menu = customer.locator('page-home');
  await expect(menu.getByText('Vamos abrir hoje - 18:00').first()).toBeVisible();
  setClock('18:00');
  await expect(menu.getByText('Estamos funcionando').first()).toBeVisible();

  await staff.locator('page-edit-funcionamento').getByRole('button', { name: 'Voltar' }).click();
  await staff.getByRole('button', { name: 'Mais opções' }).click();
  await staff.getByRole('button', { name: 'Pausar pedidos' }).click();
  await staff.locator('page-pausar-caixa').getByRole('button', { name: 'Pausar' }).click();
  await staff.getByRole('button', { name: 'Sim' }).click();
  await expect(menu.getByText('Pedidos para retirar').first()).toBeVisible();
  // The end of the period already counts as closed: at 23:00 sharp the page must say so.
  setClock('23:00');
  await expect(menu.getByText('Fechado', { exact: true }).first()).toBeVisible();
});
