/*
 * Walks through delivery prices and the addresses they depend on, from both sides: the manager
 * switches between prices by neighbourhood and by distance and moves the business, and a customer
 * enters addresses by search, by hand or by choosing a neighbourhood. Where the screen alone can't
 * prove the result, a walk reads the stored documents through `platform`. Some walks also write
 * documents there first, to set up a unit before anybody signs in.
 */
import type { Local } from '../../app/core/business-document/local';
import { expectAccessible } from './accessible';
import { enterAsCustomer, enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test('the staff changes from prices by distance to neighbourhoods and back', async ({ page }) => {
  await enterAsManager(page, 'norte');
  await openFromMenu(page, 'Taxas de Entrega');
  const taxas = page.locator('page-taxas');
  await expect(taxas.getByText('Taxas de Entrega Por KM')).toBeVisible();

  // The same switch serves both directions: this tap leaves prices by distance, and the one after
  // the neighbourhood is saved returns to them.
  await taxas.getByText('Cobrar taxa por KM?').click();
  await expect(page.getByText('Agora você cobra taxas de entrega por bairro.')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await taxas.getByRole('button', { name: 'Cadastrar bairro' }).click();
  const editor = page.locator('page-edit-taxas-entrega');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  // Saving the empty form must mark two fields, and the two filled in below are enough for it to
  // be accepted.
  await expect(editor.getByText('Campo obrigatório')).toHaveCount(2);
  await expectAccessible(page);
  await editor.getByLabel('Nome do Bairro').fill('Ahú');
  // Typed key by key, as the field formats the digits while they arrive: `650` ends up as R$ 6,50.
  await editor.getByLabel('Valor').pressSequentially('650');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(taxas.getByRole('button', { name: 'Ahú Valor: R$ 6,50' })).toBeVisible();
  await expectAccessible(page);

  await taxas.getByText('Cobrar taxa por KM?').click();
  // A new range must end beyond the last one. Here 3 is refused and 6 is accepted, so the last
  // stored range ends at 3 or later, but before 6.
  await taxas.getByLabel('Distância máxima').fill('3');
  await taxas.getByRole('button', { name: 'Salvar', exact: true }).click();
  await expect(page.getByText('precisa ser maior que o último término')).toBeVisible();
  // The message has to be closed before the distance can be corrected in the form beneath it.
  await page.getByRole('button', { name: 'Fechar' }).click();
  await taxas.getByLabel('Distância máxima').fill('6');
  await taxas.getByRole('button', { name: 'Salvar', exact: true }).click();
  await expect(page.getByText('salvas com sucesso')).toBeVisible();
  await page.getByRole('button', { name: 'Continuar' }).click();
  await expectAccessible(page);
});

test('prices by distance change nothing for customers until they are saved', async ({ page, platform }) => {
  await enterAsManager(page, 'centro');
  await openFromMenu(page, 'Taxas de Entrega');
  const taxas = page.locator('page-taxas');
  // A function, so that each call reads the document as it is stored at that moment.
  const local = () => platform.documents.get<Local>('locais/centro')!;
  const antes = local();
  await taxas.getByText('Cobrar taxa por KM?').click();
  await taxas.getByLabel('Cobrar acima de quantos KM?').fill('0');
  await taxas.getByLabel('Distância máxima').fill('6');
  await taxas.getByLabel('Valor por KM').pressSequentially('200');
  // The switch and three fields have been changed by now, yet the stored unit must still equal the
  // one read at the start.
  expect(local()).toEqual(antes);
  await taxas.getByRole('button', { name: 'Salvar', exact: true }).click();
  await expect(page.getByText('salvas com sucesso')).toBeVisible();
  // Saving turns on the map search for addresses along with the prices by distance.
  // `toMatchObject` compares just the fields named here.
  expect(local()).toMatchObject({
    taxaPorKm: { isTaxaPorKm: true },
    config: { cadastroEndereco: { googleMaps: true } },
  });
});

test('the business moves: its address is found on the map, and kept with its position', async ({ page }) => {
  await enterAsManager(page, 'norte');
  await openFromMenu(page, 'Taxas de Entrega');
  await page.locator('page-taxas').getByText('Endereço para cálculo da taxa').click();
  const editor = page.locator('page-edit-endereco');
  await editor.getByLabel('Endereço completo da Empresa').fill('rua dos pinh 300 boa vista');
  await editor.getByRole('button', { name: 'Rua dos Pinheiros, 300 Boa Vista' }).click();
  await expect(editor.locator('.marcador')).toBeVisible();
  await expectAccessible(page);
  // Changing the number after the choice on the map must keep the street that was found: the
  // result is `Rua dos Pinheiros, 300B`.
  await editor.getByLabel('Número').fill('300B');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.locator('page-taxas').getByText('Rua dos Pinheiros, 300B')).toBeVisible();
});

test('an address that is typed over, or searched for again, leads to the new door', async ({ page, platform }) => {
  await enterAsCustomer(page, 'joao@cantina.com');
  await page.goto('/norte');
  await page.getByRole('button', { name: 'Abrir menu' }).last().click();
  await page.getByRole('button', { name: 'Minha conta' }).click();
  await page.getByText('Endereços', { exact: true }).click();
  await page.getByRole('button', { name: 'Adicionar endereço' }).click();
  const editor = page.locator('page-edit-endereco');
  const search = editor.getByLabel('Endereço de Entrega');
  await search.fill('Rua das Flores, 45');
  await editor.locator('busca-endereco ion-item').first().click();
  await expect(editor.getByLabel('Número')).toHaveValue('45');
  // The second search must replace what the first one filled in, so the number goes from 45 to
  // 300.
  await search.fill('Rua do Bosque, 300');
  await editor.locator('busca-endereco ion-item').first().click();
  await expect(editor.getByLabel('Número')).toHaveValue('300');
  // Only the street is typed over. The number 300 comes from the second search and has to survive
  // this.
  await editor.getByLabel('Logradouro').fill('Rua das Flores');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);
  const [joao] = platform.documents.find('locais/norte/usuarios', { where: { nome: 'João Lima' } });
  // The customer may have other addresses already; the one just added is expected at the end of
  // the list.
  const saved = (joao!['enderecos'] as object[]).at(-1);
  expect(saved).toMatchObject({ logradouro: 'Rua das Flores', numero: '300', cep: '80210150' });
});

test('a neighbourhood of another city brings that city along, and can be chosen again', async ({ page, platform }) => {
  const { accounts, documents } = platform;
  // The dotted key names a field within `config`, so the rest of `config` isn't part of this
  // change.
  documents.update('locais/centro', {
    'config.cadastroEndereco': { googleMaps: false, cep: true, digitarTodoEndereco: true },
  });
  const vizinho = { id: 'vizinho', bairro: 'Centro', valor: '15,00', outraCidade: true, cidade: 'Pinhais' };
  documents.set('locais/centro/taxas_entrega/vizinho', vizinho);
  const joao = `locais/centro/usuarios/${accounts.find('email', 'joao@cantina.com')!.uid}`;
  // Starting from an empty list lets the check at the end expect exactly one address.
  documents.update(joao, { enderecos: [] });
  await enterAsCustomer(page, 'joao@cantina.com');
  await page.getByRole('button', { name: 'Abrir menu' }).click();
  await page.locator('ion-menu').getByRole('button', { name: 'Minha conta' }).click();
  await page.locator('page-detail-usuario').getByText('Endereços', { exact: true }).click();
  await page.getByRole('button', { name: 'Adicionar endereço' }).click();

  const editor = page.locator('page-edit-endereco');
  await editor.getByLabel('Logradouro').fill('Rua Um');
  await editor.getByLabel('Número').fill('7');
  const escolher = async (bairro: RegExp) => {
    await editor.getByLabel('Bairro').click();
    await page.locator('page-bairros').getByRole('button', { name: bairro }).click();
    // The list must be gone before the next call, or its click on the field could meet the list
    // that is still closing.
    await expect(page.locator('page-bairros')).toHaveCount(0);
  };
  // Two choices in a row: the second must replace the first, and bring its own city. The address
  // saved below therefore has `Centro` and `Pinhais`, with nothing left of Batel.
  await escolher(/^Batel/);
  await escolher(/Cidade: Pinhais/);
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);
  expect(documents.get(joao)).toMatchObject({ enderecos: [{ bairro: 'Centro', cidade: 'Pinhais' }] });
});
