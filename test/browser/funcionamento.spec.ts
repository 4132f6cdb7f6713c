import { expect, test, type Page } from '@playwright/test';
import { hashPassword } from '../../platform/auth/passwords';
import { addManager } from '../../platform/test/people';
import { TestPlatform } from '../../platform/test/test-platform';
import { expectAccessible } from './accessible';
import { DEMO_PASSWORD, enterAsManager, openFromMenu } from './people';

let server: TestPlatform;

/** A business that has just been registered, on a server whose clock can be set. */
test.beforeAll(async () => {
  server = await TestPlatform.start({ appDir: 'dist', databasePorts: 2 });
  const { accounts, documents } = server.platform;
  documents.set('locais/cantina', {
    id: 'cantina',
    nome: 'Cantina',
    slug: 'cantina',
    config: { exibeCapa: true, segmento: 'Restaurante' },
  });
  const passwordHash = await hashPassword(DEMO_PASSWORD);
  const { uid } = accounts.create({ email: 'ana@cantina.com', emailVerified: true, passwordHash });
  addManager(server, 'cantina', uid);
  documents.update(`locais/cantina/usuarios/${uid}`, { 'permissoes.menu': ['Pedidos', 'Funcionamento'] });
});

test.afterAll(() => server.stop());

/** Friday is 2030-03-01. */
function setClock(time: string): void {
  server.platform.clock.set(new Date(`2030-03-01T${time}:00-03:00`));
}

test('the staff sets the week, and customers see without a reload when the shop opens, pauses and closes', async ({
  browser,
}) => {
  const open = async (): Promise<Page> => (await browser.newContext({ baseURL: server.url })).newPage();
  const [staff, customer] = [await open(), await open()];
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

  await customer.goto('/');
  const menu = customer.locator('page-home');
  await expect(menu.getByText('Vamos abrir hoje - 18:00').first()).toBeVisible();
  setClock('18:00');
  await expect(menu.getByText('Estamos funcionando').first()).toBeVisible();

  await staff.locator('page-edit-funcionamento').getByRole('button', { name: 'Voltar' }).click();
  await staff.getByRole('button', { name: 'Pausar pedidos' }).click();
  await staff.locator('page-pausar-caixa').getByRole('button', { name: 'Pausar' }).click();
  await staff.getByRole('button', { name: 'Sim' }).click();
  await expect(menu.getByText('Pedidos para retirar').first()).toBeVisible();
  setClock('23:00');
  await expect(menu.getByText('Fechado', { exact: true }).first()).toBeVisible();
});
