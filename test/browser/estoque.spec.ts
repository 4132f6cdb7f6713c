import { expectAccessible } from './accessible';
import { choose } from './fields';
import { enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test('the manager switches the stock on and keeps a stock item in it', async ({ page, platform: { memory } }) => {
  memory.remove('estoque/centro/configuracao');
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Configurações');
  await expect(page.locator('ion-menu').getByText('Estoque', { exact: true })).toHaveCount(0);

  // Settings that could not be read are not saved over the stored ones.
  await page.route('**/estoque/configuracao-estoque*', (route) => route.abort());
  await page.getByRole('button', { name: 'Controle de Estoque' }).click();
  const config = page.locator('page-estoque-config');
  await expect(config.getByRole('button', { name: 'Salvar' })).toBeDisabled();
  await page.unrouteAll();
  await config.getByRole('button', { name: 'Tentar novamente' }).click();
  await config.getByText('Ativar?').click();
  await expectAccessible(page);
  await config.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Configuração salva com sucesso!')).toBeVisible();
  await page.getByRole('button', { name: 'Voltar' }).last().click();

  await openFromMenu(page, 'Estoque', 'Insumos');
  await page.getByRole('button', { name: 'Cadastrar insumo' }).click();
  const editor = page.locator('page-edit-insumo');
  await expect(editor.getByLabel('Código')).toHaveValue('00013');
  await choose(editor, 'categoriaId', 'Queijos e frios');
  await choose(editor, 'unidadeMedida', 'Quilograma');
  await editor.getByLabel('Nome').fill('Parmesão');
  await editor.getByLabel('Quantidade (Opcional)').pressSequentially('2500');
  await editor.getByLabel('Quantidade Mínima').pressSequentially('3000');
  await editor.getByLabel('Código').fill('1');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('O código 00001 já é do insumo "Mussarela".')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await editor.getByLabel('Código').fill('13');
  await editor.getByRole('button', { name: 'Salvar' }).click();

  const insumos = page.locator('page-insumos');
  const parmesao = insumos.getByRole('row', { name: 'Parmesão' });
  await expect(parmesao).toContainText('2,500');
  await expect(parmesao).toContainText('Abaixo do mínimo');
  await expectAccessible(page);

  // Opening it changes nothing.
  await parmesao.click();
  await page.getByRole('button', { name: 'Editar' }).click();
  await expect(editor.getByLabel('Quantidade Mínima')).toHaveValue('3,000');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);

  await insumos.getByText('Filtros:').click();
  await insumos.getByLabel('Nome').fill('parmesao');
  await insumos.getByRole('button', { name: 'Aplicar filtro' }).click();
  await expect(insumos.getByRole('button', { name: 'Mussarela' })).toHaveCount(0);
  await expect(parmesao).toContainText('2,500');
});
