/*
 * Drives the manager's fiscal receipt screens in a browser and compares what the page shows with
 * what the fiscal provider has recorded. The tests prepare documents first, act through roles and
 * labels, and end by reading `provedorFiscal.notas()`, so that a receipt issued twice would be
 * noticed even if the screen hid it. The provider's next outcome is set on the shared `platform`
 * object just before the click that uses it. Small helpers at the end open the list, save, choose
 * an option of a receipt and unpack a download.
 */
import { readFileSync } from 'node:fs';
import { strFromU8, unzipSync } from 'fflate';
import type { Pedido } from '../../app/orders/record/pedido';
import { Desfecho } from '../../platform/outside/fiscal/provedor';
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager, openFromMenu } from './people';
import { expect, test, type Page } from './walk';

test.use({ viewport: { width: 390, height: 844 } });

test('a receipt is written by hand, its answer is lost, and there is one; it is cancelled, and the month taken along', async ({
  page,
  platform,
}) => {
  await abrirNotas(page);
  await page.getByRole('button', { name: 'Emitir NFC-e' }).click();
  await choose(page.locator('page-edit-nota-fiscal'), 'fp', 'Dinheiro');
  await page.getByText('Produtos', { exact: true }).click();
  await page.getByLabel('Pesquise os Produtos').fill('cannoli');
  await page.getByRole('button', { name: 'Cannoli' }).first().click();
  await page.getByRole('button', { name: 'Mais Cannoli' }).click();
  await expect(page.locator('page-edit-nota-fiscal .total strong')).toHaveText(/24,00/);
  await page.getByText('Cliente', { exact: true }).click();
  await page.getByRole('textbox', { name: 'Nome' }).fill('Dona Zuleica');
  // The last check digit is wrong: for 529982247 the two digits work out as 2 and 5, so a number
  // ending in 24 has the right length but must be refused. The same number ending in 25 is filled
  // in afterwards and goes through.
  await page.getByLabel('CPF/CNPJ').fill('52998224724');
  await expectAccessible(page);
  await salvar(page);
  await expect(page.getByText('O CPF/CNPJ do cliente está errado!')).toBeVisible();
  await page.getByLabel('CPF/CNPJ').fill('52998224725');

  // This has to be set before the save, because it decides how the provider treats the next
  // request. The first save ends in a message that is closed, and the second repeats the same
  // receipt. One row in the list and one entry at the provider prove that the retry did not issue
  // another.
  platform.provedorFiscal.proximo = Desfecho.semResposta;
  await salvar(page);
  await page.getByRole('button', { name: 'Fechar' }).last().click();
  await salvar(page);
  await expect(page.locator('page-edit-nota-fiscal')).toHaveCount(0);
  const nota = page.locator('page-notas-fiscais ion-item');
  await expect(nota).toHaveCount(1);
  await expect(nota).toContainText(/Autorizada.*Dona Zuleica 529\.982\.247-25/);
  await expect(page.getByText(/^Total - .*24,00$/)).toBeVisible();
  expect(platform.provedorFiscal.notas()).toHaveLength(1);
  await expectAccessible(page);

  const planilha = await baixar(page, 'Excel');
  // `\p{L}` together with the `u` flag accepts accented letters, so a word such as março matches
  // where `[a-z]` would fail.
  expect(planilha.nome).toMatch(/^NotasFiscais-\p{L}+-\d{4}-Varu\.xlsx$/u);
  // An xlsx file is a zip archive, and its cell texts are usually gathered in this one entry. That
  // is why the customer's name is looked for here and not in a sheet.
  expect(strFromU8(planilha.arquivos['xl/sharedStrings.xml']!)).toContain('Dona Zuleica');
  const xmls = await baixar(page, 'XML');
  expect(strFromU8(Object.values(xmls.arquivos)[0]!)).toContain('<CPF>52998224725</CPF>');
  // The wait for the popup begins before the click, since a window that opens at once would
  // otherwise be missed. Closing it brings the walk back to the list.
  const relatorio = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'PDF' }).click();
  await (await relatorio).close();

  // `nota` is a locator, not a fixed element. It is looked up again after the cancellation, so the
  // row found earlier can be checked for its new state.
  await abrirOpcao(page, 'Cancelar');
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(nota).toContainText('Cancelada');
});

test('a customer of the register is found by his tax number, and fills in the receipt', async ({
  page,
  platform: { documents },
}) => {
  const nina = { id: 'nina', nome: 'Nina Reis', celular: '(41) 98888-7777', cpf: '529.982.247-25', tipo: 'Cliente' };
  documents.set('locais/norte/usuarios/nina', nina);
  await abrirNotas(page);
  await page.getByRole('button', { name: 'Emitir NFC-e' }).click();
  await page.getByText('Cliente', { exact: true }).click();
  // On a busy machine the part of the customer shows late, and nobody types into what is hidden.
  const documento = page.getByLabel('CPF/CNPJ');
  await documento.click();
  // The digits go in as single key presses, as the search reacts to typing. They carry no
  // punctuation while the stored number does: 529982 has to find 529.982.247-25.
  await documento.pressSequentially('529982');
  await page.getByRole('button', { name: 'Nina Reis' }).click();
  await expect(page.getByRole('textbox', { name: 'Nome' })).toHaveValue('Nina Reis');
  await expect(page.getByLabel('Celular')).toHaveValue('(41) 98888-7777');
  await expect(page.getByRole('button', { name: 'Nina Reis' })).toHaveCount(0);
});

test('an order gets its receipt once its category has fiscal codes, and another one after that was cancelled', async ({
  page,
  platform,
}) => {
  const { documents, provedorFiscal } = platform;
  // Without fiscal codes on the category, the first attempt to issue must end in the message that
  // names Salada Caesar. The later steps fill in the codes through the screen, so the same order
  // can then succeed.
  documents.update('locais/norte/categorias/saladas-e-sopas', { notaFiscal: null });
  const pedidos = documents.find<Pedido>('locais/norte/pedidos');
  const { id } = pedidos.find(({ cliente }) => cliente?.nome === 'Helena Dias')!;
  // The dotted key reaches one field inside `cliente`. The check of `destinatario` further down
  // expects exactly this number on the receipt.
  documents.update(`locais/norte/pedidos/${id}`, { 'cliente.cpfCnpj': '529.982.247-25' });

  await enterAsManager(page, 'norte');
  const pedido = page.locator('page-detail-pedido');
  await page.getByText('Helena Dias').first().click();
  await pedido.getByRole('button', { name: 'Mais opções' }).click();
  await pedido.getByRole('button', { name: 'Emitir NFC-e' }).click();
  await expect(page.getByText('Configure os dados fiscais de Salada Caesar ou da sua categoria.')).toBeVisible();
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  await pedido.getByRole('button', { name: 'Fechar' }).click();

  await openFromMenu(page, 'Cardápio', 'Categorias');
  await page.getByRole('button', { name: 'Saladas e sopas' }).click();
  await page.getByRole('button', { name: 'Configurar Fiscal dos produtos' }).click();
  const codigos = page.locator('page-config-nfce-categoria');
  // One code alone is not enough: saving now must show the message and keep the screen open, which
  // lets the remaining fields be filled in next.
  await codigos.getByLabel('Código CFOP').fill('5101');
  await salvar(page);
  await expect(page.getByText('Verifique todos os campos!')).toBeVisible();
  await codigos.getByLabel('Código NCM').fill('21069090');
  await choose(codigos, 'icmsOrigem', 'Nacional com menos de 40%');
  await choose(codigos, 'icmsSituacaoTributaria', '102');
  await expectAccessible(page);
  await salvar(page);
  await expect(codigos).toHaveCount(0);

  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByText('Helena Dias').first().click();
  const opcoes = pedido.getByRole('button', { name: 'Mais opções' });
  // Issue, cancel, issue again: the menu entry changes with the state of the receipt, and the
  // cancellation alone asks for a confirmation.
  for (const acao of ['Emitir', 'Cancelar', 'Emitir']) {
    await opcoes.click();
    await pedido.getByRole('button', { name: `${acao} NFC-e` }).click();
    if (acao === 'Cancelar') await page.getByRole('button', { name: 'Sim' }).click();
  }
  await opcoes.click();
  await expect(pedido.getByRole('button', { name: 'Cancelar NFC-e' })).toBeVisible();
  const notas = provedorFiscal.notas();
  // The newest receipt comes first, so the second one is authorised while the first stays on
  // record as cancelled.
  expect(notas.map(({ situacao }) => situacao)).toEqual(['autorizada', 'cancelada']);
  expect(notas[0]!.declaracao.destinatario?.documento).toBe('529.982.247-25');

  // The order grows, and its receipt would still name the old bill.
  await opcoes.click();
  await pedido.getByRole('button', { name: 'Alterar', exact: true }).click();
  const editor = page.locator('page-edit-pedido');
  await editor.getByRole('button', { name: 'Adicionar produto' }).click();
  await page.locator('page-escolha-produto').getByRole('button', { name: 'Pão de alho' }).click();
  await salvar(page);
  await expect(page.getByRole('radio', { name: 'Cancelar a NFC-e e salvar' })).toBeChecked();
  await page.getByRole('button', { name: 'Continuar' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await expect(editor).toHaveCount(0);
  // Saving the larger order cancels the valid receipt and issues no third one, hence two entries,
  // both cancelled.
  expect(provedorFiscal.notas().map(({ situacao }) => situacao)).toEqual(['cancelada', 'cancelada']);
});

async function abrirNotas(page: Page): Promise<void> {
  await enterAsManager(page, 'norte');
  await openFromMenu(page, 'Notas Fiscais');
}

async function salvar(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Salvar' }).click();
}

async function abrirOpcao(page: Page, opcao: string): Promise<void> {
  await page.getByRole('button', { name: /^Referência/ }).click();
  await page.getByRole('button', { name: opcao, exact: true }).click();
}

async function baixar(page: Page, formato: string) {
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: formato }).click();
  const arquivo = await download;
  // `path()` waits until the download has finished and rejects if it failed. `unzipSync` throws on
  // anything but a zip archive, so both the spreadsheet and the XML export have to be one.
  return { nome: arquivo.suggestedFilename(), arquivos: unzipSync(readFileSync(await arquivo.path())) };
}
