/*
 * Changes a business's settings as a manager and checks what is stored, what other open pages show
 * and what a browser gets to see again. `openSettings` signs a page in and opens one subject. The
 * tests go on from there with the form, and compare the outcome with the business's document or
 * with the page after coming back. Wrong entries go first, so that each refusal is seen before the
 * right entry passes.
 */
import { expectAccessible } from './accessible';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

async function openSettings(page: Page, subject: string): Promise<void> {
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Configurações');
  await page.getByRole('button', { name: subject }).click();
}

test('an open phone follows the settings, which two managers change at once without undoing each other', async ({
  browser,
  platform: { documents },
}) => {
  // The last expectation of this test builds on this: neither manager touches the setting, so
  // neither save may write a value for it.
  documents.update('locais/centro', { 'config.retirar': undefined });
  // Each page has a context of its own, so they behave like three devices, and one can go offline
  // without the others.
  const [ana, bruno, customer] = [await browser.newPage(), await browser.newPage(), await browser.newPage()];
  await customer.goto('/centro');
  // Seen before the change, so that its absence later shows that the open page has followed
  // without being reloaded.
  await expect(customer.getByRole('heading', { name: 'Mais pedidos' })).toBeVisible();

  await openSettings(ana, 'layout do aplicativo');
  // Both forms are open before either is saved. The second one thus still holds the state from
  // before the first one's changes.
  await openSettings(bruno, 'valor mínimo');
  const pedidos = bruno.locator('secao-pedidos');
  await pedidos.getByLabel('Valor mínimo').fill('35,00');
  // The minimum of 60 is refused with the maximum as it stands. The 75 entered further down makes
  // the pair valid.
  await pedidos.getByLabel('Mínimo', { exact: true }).first().fill('60');
  await bruno.getByRole('button', { name: 'Salvar' }).click();
  await expect(pedidos.getByText('Valor inválido')).toBeVisible();
  await expectAccessible(bruno);

  await ana.getByLabel('Cor Principal').fill('#1b5e20');
  await ana.locator('ion-select[formcontrolname=layoutInicial]').click();
  await ana.getByRole('radio', { name: 'Compacto' }).click();
  await expectAccessible(ana);
  await ana.getByRole('button', { name: 'Salvar' }).click();
  await expect(ana.getByText('Salvo com sucesso.')).toBeVisible();
  await expect(customer.getByRole('heading', { name: 'Mais pedidos' })).toHaveCount(0);
  await expect(customer.locator('html')).toHaveCSS('--custom-primary-color', '#1b5e20');

  // What was typed is still there, although the business has changed and the connection breaks.
  await pedidos.getByLabel('Máximo', { exact: true }).first().fill('75');
  await bruno.context().setOffline(true);
  await bruno.getByRole('button', { name: 'Salvar' }).click();
  await bruno.getByRole('alertdialog', { name: 'Problema na conexão' }).getByRole('button').click();
  await bruno.context().setOffline(false);
  // Saved again without typing anything anew: the form has to keep its entries through the failed
  // attempt.
  await bruno.getByRole('button', { name: 'Salvar' }).click();
  await expect(bruno.getByText('Salvo com sucesso.')).toBeVisible();
  const { config } = documents.get<{ config: object }>('locais/centro')!;
  // The first two values come from one manager, the other three from the second. Had the later
  // save written the whole form state back, the colour and the layout would be the old ones. The
  // amount is stored as the text that was typed, the other limits as numbers.
  const juntos = {
    corPrincipal: '#1b5e20',
    layoutInicial: 2,
    valorMinimoVenda: '35,00',
    minEntrega: 60,
    maxEntrega: 75,
  };
  expect(config).toMatchObject(juntos);
  expect(config).not.toHaveProperty('retirar');
});

test('a manager guards the settings with a password, and only who knows it changes or removes it', async ({
  page,
  platform: { documents },
}) => {
  // So it stands where nobody has ever chosen.
  documents.update('locais/centro', { opcoesExibeSenha: null });
  await openSettings(page, 'senha administrador');
  const seguranca = page.locator('secao-seguranca');
  await expectAccessible(page);
  await seguranca.getByLabel('Senha administrador').fill('abre-te');
  await page.getByRole('button', { name: 'Salvar' }).click();
  await page.getByRole('alertdialog', { name: 'Informação' }).getByRole('button').click();
  await page.getByRole('button', { name: 'Voltar' }).click();

  // The same way that led straight to the settings before now stops at the password.
  await page.getByRole('button', { name: 'Abrir menu' }).click();
  await page.locator('ion-menu').getByText('Configurações').click();
  const pedido = page.locator('page-senha-adm');
  // Whatever else it is called, a waiter's browser offers to keep what was typed on his phone.
  await expect(pedido.getByLabel('Senha')).toHaveAttribute('autocomplete', 'one-time-code');
  for (const senha of ['errada', 'abre-te']) {
    // In the second round this waits until the wrong password has been cleared away. Filling in
    // the right one earlier could lose it to that clearing.
    await expect(pedido.getByLabel('Senha')).toHaveValue('');
    await pedido.getByLabel('Senha').fill(senha);
    await pedido.getByRole('button', { name: 'Continuar' }).click();
  }
  // This button is behind the password, so reaching it shows that the second attempt was let in.
  await page.getByRole('button', { name: 'senha administrador' }).click();
  // Removing the password asks for it again. The wrong one comes first and must leave the section
  // in place, or the second round would find no field.
  for (const [senha, resposta] of [
    ['errada', 'Senha incorreta.'],
    ['abre-te', 'Senha removida com sucesso!'],
  ]) {
    await seguranca.getByLabel('Senha atual').fill(senha!);
    await seguranca.getByRole('button', { name: 'Remover Segurança' }).click();
    await page.getByRole('button', { name: 'Sim' }).click();
    await expect(page.getByText(resposta!)).toBeVisible();
    await page.getByRole('button', { name: 'Fechar' }).click();
  }
  await expect(seguranca).toHaveCount(0);
});

test('a shop is registered for receipts with its certificate, and its secrets never come back to a browser', async ({
  page,
  platform: { documents },
}) => {
  await openSettings(page, 'emissão de NFC-e');
  const secao = page.locator('secao-notafiscal');
  await secao.locator('ion-select[formcontrolname=emiteAuto]').click();
  await page.getByRole('radio', { name: 'Manualmente' }).click();
  await page.getByRole('button', { name: 'Ok' }).click();
  // The keys are the labels of the fields. Only the password of the certificate is wrong, so the
  // first save fails because of it and nothing else.
  const campos = {
    CNPJ: '11222333000181',
    'Inscrição Estadual': '9012345678',
    'Razão Social': 'Cantina da Praça Ltda',
    'Nome Fantasia': 'Cantina da Praça',
    'Senha do Certificado': 'errada',
    'CSC para Testes': 'csc-secreto',
  };
  for (const [campo, texto] of Object.entries(campos)) await secao.getByLabel(campo).fill(texto);
  await secao.getByRole('button', { name: 'Endereço não informado' }).click();
  const editor = page.locator('page-edit-endereco');
  await editor.getByLabel('Endereço completo da Empresa').fill('rua dos pinh 300 boa vista');
  await editor.getByRole('button', { name: 'Rua dos Pinheiros, 300 Boa Vista' }).click();
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(secao.getByText('Rua dos Pinheiros, 300')).toBeVisible();
  // The event comes with the click, so waiting for it has to begin before and is awaited only
  // afterwards.
  const escolha = page.waitForEvent('filechooser');
  await secao.getByRole('button', { name: 'Certificado A1' }).click();
  await (await escolha).setFiles('test/certificado-a1.pfx');
  // The upload has to be through before saving, as the certificate is checked against its password
  // then.
  await expect(secao.getByText('Arquivo enviado')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('A senha do certificado está incorreta.')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar' }).click();
  // Only the password is entered again. The other fields and the uploaded file must have outlasted
  // the refusal.
  await secao.getByLabel('Senha do Certificado').fill('cantina');
  await page.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Salvo com sucesso.')).toBeVisible();
  const { defNotaFiscal } = documents.get<{ defNotaFiscal: object }>('locais/centro')!;
  expect(defNotaFiscal).toMatchObject({ idFocusNFe: expect.any(String), nfceHabilitada: true, regimeTributario: 1 });
  // Searching the whole object as text finds the secret under whatever key and at whatever depth
  // it might be.
  expect(JSON.stringify(defNotaFiscal)).not.toContain('csc-secreto');

  // Reloading drops what was typed, so the form now shows only what it is given anew.
  await page.reload();
  await openFromMenu(page, 'Gestão', 'Configurações');
  await page.getByRole('button', { name: 'emissão de NFC-e' }).click();
  // Dots in the placeholder tell that a code is on file, without the code itself.
  await expect(secao.getByLabel('CSC para Testes')).toHaveAttribute('placeholder', /^•+$/);
});
