/*
 * Walks through what the service worker does for the app: installing, opening offline, moving to a
 * new version, and showing notices; one walk also covers the single reload when a file is gone.
 * The server reads a copy of `dist`, so `release` can rewrite files without touching the build,
 * and what it writes stays for later walks of the same process. Each walk goes through
 * `openWithWorker` before it tries anything that depends on the worker.
 */
import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, type Page } from './walk';

/** A copy of the app that can be replaced by a new version. */
const appDir = join(tmpdir(), `segundo-plano-${process.pid}`);
test.beforeAll(() => cpSync('dist', appDir, { recursive: true }));
test.afterAll(() => rmSync(appDir, { recursive: true }));
test.use({ settings: { appDir, databasePorts: 0 } });

test('the app can be installed, opens without a connection and goes on when there is one', async ({
  page,
  context,
  baseURL,
}) => {
  const outside: string[] = [];
  context.on('request', (request) => !request.url().startsWith(baseURL!) && outside.push(request.url()));
  await openWithWorker(page);
  const browser = await context.newCDPSession(page);
  expect(await browser.send('Page.getInstallabilityErrors')).toEqual({ installabilityErrors: [] });
  // No key is configured, so nobody else is told of the visit.
  expect(outside).toEqual([]);

  await context.setOffline(true);
  await page.reload();
  await expect(page.getByText('Sem conexão')).toBeVisible();
  await context.setOffline(false);
  await expect(page.locator('cartao-produto').first()).toBeVisible();
  await expect(page.getByText('Sem conexão')).toHaveCount(0);
});

test('a new version is there at the next opening, also without a connection', async ({ page, context }) => {
  await openWithWorker(page);
  for (const file of ['index.html', 'service-worker.js']) release(file);
  await page.reload();
  await expect(page.locator('meta[name="versao"]')).toHaveAttribute('content', 'nova');

  // Were the old worker replaced while a page is open, a reload could wait for ever.
  const workers = () => page.evaluate(stateOfWorkers);
  // The new worker waits while the old one still serves this open page. The offline reload below
  // must show `nova` all the same, so the new page has to be stored before the new worker takes
  // over.
  await expect.poll(workers).toEqual({ waiting: 'installed', active: 'activated' });
  await context.setOffline(true);
  await page.reload();
  await expect(page.locator('meta[name="versao"]')).toHaveAttribute('content', 'nova');

  // A waiting worker takes over once no page uses the old one, hence the close before the new
  // page. `workers` reads the variable `page` when it is called, so from here on it asks the new
  // page.
  await page.close();
  page = await context.newPage();
  await page.goto('/centro');
  await expect(page.locator('meta[name="versao"]')).toHaveAttribute('content', 'nova');
  await expect.poll(workers).toEqual({ waiting: undefined, active: 'activated' });
});

test('a page that was opened just before an update begins anew when it lacks a file, and only once', async ({
  page,
}) => {
  let loads = 0;
  page.on('load', () => loads++);
  await openWithWorker(page);
  // `void` drops the promise, so `evaluate` returns at once and isn't cut off by the reload that
  // the missing file brings about.
  const lackFile = () => page.evaluate(() => void fetch('/chunk-gonefile.js'));
  await lackFile();
  await expect.poll(() => loads).toBe(2);
  await expect(page.locator('cartao-produto').first()).toBeVisible();
  await lackFile();
  // The two loads are the visit and one reload. `toBe(2)` would hold at once, so a third load
  // needs time to show itself.
  await page.waitForTimeout(3000);
  expect(loads).toBe(2);
});

test('a push shows its notice, and one that says nothing shows none', async ({ page, context, baseURL }) => {
  const browser = await context.newCDPSession(page);
  // The listener is set before `ServiceWorker.enable`, so the first report can't be missed. A
  // report with an empty list is passed over, and later ids change nothing, as a promise resolves
  // only once.
  const registered = new Promise<string>((resolve) => {
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId);
    });
  });
  await browser.send('ServiceWorker.enable');
  await openWithWorker(page);
  const [worker] = context.serviceWorkers();
  // This browser has no screen on which a notice could appear.
  await worker!.evaluate(() => {
    const shown: unknown[] = [];
    // The rest parameter keeps the arguments of one call as one array, which is why the entry
    // expected below is a pair of title and options.
    const show = async (...notice: unknown[]) => void shown.push(notice);
    Object.assign(globalThis, { shown });
    Object.assign((globalThis as unknown as { registration: object }).registration, { showNotification: show });
  });

  const notification = { title: 'Cantina', body: 'Seu pedido saiu para entrega.' };
  // Of these three only the last has both an `fcmMessageId` and a `notification`; the list
  // expected below has a single entry.
  for (const push of [{ notification }, { fcmMessageId: '1' }, { fcmMessageId: '2', notification }]) {
    const message = { origin: baseURL!, registrationId: await registered, data: JSON.stringify(push) };
    await browser.send('ServiceWorker.deliverPushMessage', message);
  }
  const shown = () => worker!.evaluate(() => (globalThis as unknown as { shown: unknown[] }).shown);
  const options = { body: notification.body, icon: `${baseURL}/assets/imgs/logo.png` };
  await expect.poll(shown).toEqual([[notification.title, options]]);
});

test('a tap on a notice leads to what it is about', async ({ page, context, platform }) => {
  await openWithWorker(page);
  await page.getByText('Cannoli').first().click();
  await page.getByRole('button', { name: /^Adicionar/ }).click();
  await page.getByRole('button', { name: 'Continuar comprando' }).click();

  const esquecido = { title: 'Cantina', body: 'Seu carrinho espera por você.', tipo: 'emCadastro' } as const;
  platform.push.enviar('centro', 'visitante', esquecido);
  const notices = await context.newPage();
  await notices.goto(`/caixa-de-saida?chave=${platform.outbox.key}`);
  // The button is pressed in the second page, but the cart must open in the first.
  await notices.getByRole('row', { name: esquecido.body }).getByRole('button').click();
  await expect(page.locator('page-carrinho')).toContainText('Cannoli');
});

async function openWithWorker(page: Page): Promise<void> {
  await page.goto('/centro');
  await expect(page.locator('cartao-produto').first()).toBeVisible();
  // The menu can be visible before a worker controls the page, and an offline reload would then
  // find nobody to answer it.
  await page.waitForFunction(() => !!navigator.serviceWorker.controller);
}

/**
 * Runs inside the page, so it can use nothing from this file's scope. A worker that isn't there
 * gives `undefined`.
 */
async function stateOfWorkers(): Promise<Record<string, string | undefined>> {
  const { waiting, active } = (await navigator.serviceWorker.getRegistration())!;
  return { waiting: waiting?.state, active: active?.state };
}

/** Puts a changed file in the place of the built one, whose compressed copies would be served before it. */
function release(file: string): void {
  const path = join(appDir, file);
  // A pattern that finds nothing leaves the text as it was, so both can run on either file.
  const changed = readFileSync(path, 'utf8')
    .replace(/(name="versao" content=)"[^"]+"/, '$1"nova"')
    .replace(/versao:"\w+"/, 'versao:"nova"');
  writeFileSync(path, changed);
  // Without `force` this throws when a compressed copy is missing, so a released file must have
  // both.
  for (const ending of ['br', 'gz']) rmSync(`${path}.${ending}`);
}
