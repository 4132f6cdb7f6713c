/*
 * Drives a first visit to a platform that holds a single business, from the loading state through
 * the welcome page to the home page. The business is written only once the page is seen waiting,
 * so that same page load has to pick it up without a reload. Its description mixes style, text and
 * scripts, and the test checks that the colour arrives while no script has run.
 */
import { expectAccessible } from './accessible';
import { expect, test } from './walk';

/** What somebody wrote who had access to the business's description, and should not have. */
const DESCRIPTION = `<style>p { color: rgb(179, 38, 30) } ion-button { display: none }</style><p>Frito na hora<img src="x" alt="" onerror="window.ran = true"></p>
  <script>window.ran = true</script><a href="java&#10;script:window.ran=true">Promoções</a>`;

test.use({ settings: { demo: false }, storageState: { cookies: [], origins: [] } });

test('the only business opens as soon as it exists, and welcomes new visitors with its app', async ({
  page,
  platform,
  refused,
}) => {
  await page.goto('/');
  await expect(page.getByRole('status', { name: 'Carregando o cardápio' })).toBeVisible();
  platform.documents.set('locais/lu', {
    nome: 'Pastelaria da Lu',
    linkIos: 'https://loja.example/lu',
    descricao: DESCRIPTION,
    config: { exibeBemVindo: true, layoutInicial: 1, exibeCapa: true, segmento: 'Pastelaria' },
  });

  const welcome = page.locator('page-bemvindo');
  await expect(welcome.getByText('Frito na hora')).toHaveCSS('color', 'rgb(179, 38, 30)');
  // The link's address has an encoded line feed inside its scheme, which browsers drop when they
  // parse a URL, so it must really be clicked to show that nothing runs. All three scripts in the
  // description would set the same window.ran.
  await welcome.getByText('Promoções').click();
  expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  // The policy is asked about the picture's script while the text is read, before it is taken out.
  expect(refused.splice(0)).toEqual(['inline']);
  await expect(welcome.getByRole('button', { name: 'App Store' })).toBeVisible();
  await expect(welcome.getByRole('button', { name: 'Voltar' })).toHaveCount(0);
  await expectAccessible(page);

  await welcome.getByRole('button', { name: 'Fazer pedido agora' }).click();
  await expect(page.locator('page-home')).toContainText('Nenhum produto disponível');
  await expect(page.getByRole('button', { name: 'Abrir menu' })).toBeVisible();
});
