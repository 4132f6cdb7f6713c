import { expect, test, type Page } from '@playwright/test';
import { hashPassword } from '../../platform/auth/passwords';
import { addManager } from '../../platform/test/people';
import { TestPlatform } from '../../platform/test/test-platform';
import { DEMO_PASSWORD, enterAsManager, openFromMenu } from './people';

const SHIFT = 'locais/cantina/horarios_caixa/hoje';

let server: TestPlatform;

test.beforeAll(async () => {
  server = await TestPlatform.start({ appDir: 'dist', databasePorts: 4 });
  const { accounts, documents } = server.platform;
  documents.set('locais/cantina', { id: 'cantina', nome: 'Cantina', config: {} });
  const passwordHash = await hashPassword(DEMO_PASSWORD);
  const { uid } = accounts.create({ email: 'ana@cantina.com', emailVerified: true, passwordHash });
  addManager(server, 'cantina', uid);
});
test.afterAll(() => server.stop());

test('when the opening period is over, the first answer counts on every device', async ({ browser }) => {
  const open = async (): Promise<Page> => {
    const page = await (await browser.newContext({ baseURL: server.url })).newPage();
    await enterAsManager(page);
    return page;
  };
  const [counter, kitchen] = await Promise.all([open(), open()]);
  const { documents } = server.platform;
  documents.set(SHIFT, { id: 'hoje', status: 'Aberto', inicio: new Date(), exibeAlerta: true });
  const question = 'Deseja fechar mais tarde?';
  await expect(kitchen.getByText(question)).toBeVisible();
  await expect(counter.getByText(question)).toBeVisible();

  await counter.getByRole('button', { name: 'Não, fechar agora' }).click();
  await expect(counter.getByText('Fechado! A partir de agora, não vai aceitar novos pedidos!')).toBeVisible();
  await expect(kitchen.getByText(question)).toHaveCount(0);
  expect(documents.get(SHIFT)).toMatchObject({ status: 'Fechado', exibeAlerta: false });

  await openFromMenu(kitchen, 'Abrir caixa agora');
  await kitchen.getByRole('button', { name: 'Sim' }).click();
  await expect(kitchen.getByText('Aguarde! O caixa abrirá em instantes.')).toBeVisible();
});
