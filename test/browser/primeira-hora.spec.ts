/*
 * Follows a shop from its creation by the operator's task to the point where a stranger can order
 * from it. The password comes out of the task's answer, and the owner signs in with it and works
 * through the list of first steps, which shrinks as things get done. The first product and the
 * address are entered by hand in the browser; the remaining settings go straight into the
 * platform's documents. A second page then plays the customer and fills a cart up to the choice of
 * how to receive the order.
 */
import { TASKS } from '../../platform/operator/tasks';
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { openFromMenu } from './people';
import { expect, test } from './walk';

// The shop has to be the one made below, so there is no demonstration data, and nobody is signed
// in from stored cookies.
test.use({ settings: { demo: false }, storageState: { cookies: [], origins: [] } });

test('a new shop says what is missing until customers can order, and sells its first product', async ({
  page,
  browser,
  platform,
}) => {
  const said = await TASKS.new(platform, 'Pastelaria da Lu', 'lu@loja.com');
  await page.goto('/?empresa=1');
  await page.getByLabel('E-mail').fill('lu@loja.com');
  // The task answers with a text that holds "password" and the word after it; the group takes
  // everything up to the next white space.
  await page.getByLabel('Senha', { exact: true }).fill(/password (\S+)/.exec(said)![1]!);
  await page.locator('page-login-empresa').getByRole('button', { name: 'Entrar' }).click();

  const steps = page.locator('primeiros-passos');
  await expect(steps.getByRole('button')).toHaveText([/produtos do cardápio/, /horários/, /taxas/]);
  await expectAccessible(page);
  await steps.getByRole('button', { name: /produtos/ }).click();
  await page.getByRole('button', { name: 'Cadastrar produto' }).click();
  const editor = page.locator('page-edit-produto');
  await editor.getByLabel('Nome', { exact: true }).fill('Pastel de queijo');
  await editor.getByRole('button', { name: 'Cadastrar categoria' }).click();
  const category = page.locator('page-edit-categoria');
  await category.getByLabel('Nome').fill('Pastéis');
  await category.getByRole('button', { name: 'Salvar' }).click();
  await choose(editor, 'categoria', 'Pastéis');
  // Creating a category led away from the half-filled product, and the name typed before that must
  // still be there.
  await expect(editor.getByLabel('Nome', { exact: true })).toHaveValue('Pastel de queijo');
  await editor.getByLabel('Preço', { exact: true }).pressSequentially('900');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.locator('page-produtos')).toContainText('Ativado (a categoria está desativada)');
  await page.locator('ion-alert', { hasText: 'ainda não veem' }).getByRole('button', { name: 'Sim' }).click();
  await page.locator('page-produtos').getByRole('button', { name: 'Voltar' }).click();
  // With one product on sale the first of the three steps is gone, while the other two stay in
  // their order.
  await expect(steps.getByRole('button')).toHaveText([/horários/, /taxas/]);

  // No map knows the street.
  await openFromMenu(page, 'Gestão', 'Dados da Empresa');
  await page.getByRole('button', { name: 'Editar' }).click();
  await page.locator('ion-segment').getByText('Endereço').click();
  await page.getByText('Endereço não cadastrado').click();
  const address = page.locator('page-edit-endereco');
  await address.getByLabel('Endereço completo da Empresa').fill('Rua Que Ninguém Conhece 12, Centro');
  // The search for the full address finds nothing, so city and state are filled in by hand before
  // saving.
  await address.getByRole('button', { name: 'Não encontrei o endereço' }).click();
  await address.getByLabel('Cidade').fill('Curitiba');
  await choose(address, 'uf', 'Paraná');
  await address.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Endereço cadastrado')).toBeVisible();

  const [{ id: local }] = platform.documents.find('locais') as [{ id: string }];
  // Written directly into the documents, together with the fee and the opening hours below, to
  // settle the two steps that are left. After the reload the list has nothing more to ask for and
  // suggests spreading the address.
  platform.documents.set(`locais/${local}/horarios_caixa/h`, {
    id: 'h',
    inicio: platform.clock.now(),
    status: 'Aberto',
  });
  platform.documents.update(`locais/${local}`, { valorTaxaQualquer: 5 });
  platform.documents.set(`locais/${local}/dias_funcionamento/d`, {
    id: 'd',
    numeroDaSemana: 1,
    aberto: true,
    horariosDia: [{ id: 'h', aberto: true, inicio: '00:00', termino: '23:59' }],
  });
  await page.reload();
  await expect(steps).toContainText('Divulgue o endereço');
  // Takes the fee of 5 away again once the list has been checked. The customer below is then
  // offered pick-up and no delivery.
  platform.documents.update(`locais/${local}`, { valorTaxaQualquer: null });

  // A page from `browser.newPage` has a context of its own, so the owner's session does not reach
  // the customer.
  const customer = await browser.newPage();
  await customer.goto('/');
  await expect(customer).toHaveTitle('Pastelaria da Lu');
  await customer.getByRole('button', { name: 'Pastel de queijo' }).click();
  await customer.getByRole('button', { name: /^Adicionar/ }).click();
  await customer.getByRole('button', { name: 'Continuar comprando' }).click();
  await customer.getByRole('button', { name: /^1 item/ }).click();
  await customer.getByRole('button', { name: 'Fechar Pedido' }).click();
  await customer.getByRole('button', { name: /sem cadastro/i }).click();
  await expect(customer.getByText('Para retirar')).toBeVisible();
  await expect(customer.getByText('Para entregar')).toHaveCount(0);
});
