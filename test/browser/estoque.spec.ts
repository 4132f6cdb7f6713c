/*
 * Takes the stock pages through settings, items, movements, reports, the import of a supplier's
 * invoice and recipes. Two devices recur. Some requests are let through to the server and their
 * answer is then thrown away, so that the same save is sent again and must count once. And changes
 * are written through platform while a page is open, so that the page has to follow them, or at
 * least not save its old values over them.
 */
import { expectAccessible } from './accessible';
import { choose } from './fields';
import { placeOrder } from './orders';
import { enterAsManager, openFromMenu } from './people';
import { expect, test } from './walk';

test('the manager switches the stock on and keeps a stock item in it', async ({ page, platform }) => {
  // Without stored settings the stock counts as switched off, so the menu has no entry for it
  // until the switch is saved below.
  platform.memory.remove('estoque/centro/configuracao');
  await enterAsManager(page);
  await openFromMenu(page, 'Gestão', 'Configurações');
  await expect(page.locator('ion-menu').getByText('Estoque', { exact: true })).toHaveCount(0);

  // Settings that could not be read are not saved over the stored ones.
  await page.route('**/estoque/configuracao-estoque*', (route) => route.abort());
  await page.getByRole('button', { name: 'Controle de Estoque' }).click();
  const config = page.locator('page-estoque-config');
  // While the settings are unread the form holds nothing worth saving, so the button stays shut
  // until the retry has brought them.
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
  await page.getByRole('button', { name: 'Cadastrar novo insumo' }).click();
  const editor = page.locator('page-edit-insumo');
  await expect(editor.getByLabel('Código')).toHaveValue('00015');
  await choose(editor, 'categoriaId', 'Queijos e frios');
  await choose(editor, 'unidadeMedida', 'Quilograma');
  await editor.getByLabel('Nome').fill('Parmesão');
  // The field takes the digits as thousandths: 2500 reads 2,500 and 3000 reads 3,000. With 2,5 in
  // stock and 3 as minimum the row must say "Abaixo do mínimo".
  await editor.getByLabel('Quantidade (Opcional)').pressSequentially('2500');
  await editor.getByLabel('Quantidade Mínima').pressSequentially('3000');
  // A short code is filled up with zeros to five digits: 1 becomes 00001, which is taken, and 15
  // further down becomes 00015.
  await editor.getByLabel('Código').fill('1');
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('O código 00001 já é do insumo "Mussarela".')).toBeVisible();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await editor.getByLabel('Código').fill('15');
  // The answer is lost, and the same is sent once more.
  await page.route('**/estoque/insumos', async (route) => {
    // The server gets the request and does the work; only the page believes that it failed. The
    // second save therefore meets code 00015 already taken by its own first attempt, and must be
    // accepted without making a second row, which the row locator below would not tolerate.
    await route.fetch();
    await route.abort();
  });
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await page.unrouteAll();
  await editor.getByRole('button', { name: 'Salvar' }).click();

  const insumos = page.locator('page-insumos');
  const parmesao = insumos.getByRole('row', { name: 'Parmesão' });
  await expect(parmesao).toContainText('2,500');
  await expect(parmesao).toContainText('Abaixo do mínimo');
  await expectAccessible(page);

  // Opening and saving it changes nothing, not even what a colleague has changed in between.
  await parmesao.click();
  await page.getByRole('button', { name: 'Editar' }).click();
  await expect(editor.getByLabel('Quantidade Mínima')).toHaveValue('3,000');
  const guardado = platform.insumos.comCodigo('centro', '00015')!;
  // The open editor still shows 3,000 while 2.25 is stored. Saving the untouched form must not
  // send the old value back, and the row has to read 2,250 afterwards.
  platform.insumos.atualizar('centro', guardado.id, { ...guardado, quantidadeMinima: 2.25 }, new Date());
  await editor.getByRole('button', { name: 'Salvar' }).click();
  await expect(editor).toHaveCount(0);
  await expect(parmesao).toContainText('2,250');

  await insumos.getByText('Filtros:').click();
  await insumos.getByLabel('Nome').fill('parmesao');
  await insumos.getByRole('button', { name: 'Aplicar filtro' }).click();
  // Another item being gone shows that the filter has been applied. Typed without the tilde, the
  // word still has to find Parmesão.
  await expect(insumos.getByRole('button', { name: 'Mussarela' })).toHaveCount(0);
  await expect(parmesao).toContainText('2,500');
});

test('what comes in, goes out and is counted shows in the stock and in its history', async ({ page, platform }) => {
  await enterAsManager(page);
  await openFromMenu(page, 'Estoque', 'Insumos');
  const insumos = page.locator('page-insumos');
  const linha = (nome: string) => insumos.getByRole('row', { name: nome });
  await insumos.locator('tabela-na-tela ion-select').click();
  await page.locator('ion-action-sheet').getByText('Quantidade (decrescente)').click();
  await expect(insumos.getByRole('row').first()).toContainText('Caixa de pizza grande');
  await linha('Gorgonzola').click();
  await page.getByRole('button', { name: 'Dar entrada/saída' }).click();
  const movimento = page.locator('page-registrar-movimentacao-insumo');
  await choose(movimento, 'operacao', 'Saída');
  await choose(movimento, 'tipo', 'Venda');
  // Gorgonzola has 1,200 in stock, so 1,201 is just one thousandth too much. The blur leaves the
  // field, and the message is expected after that.
  await movimento.getByLabel('Quantidade').pressSequentially('1201');
  await movimento.getByLabel('Quantidade').blur();
  await expect(movimento.getByText('não pode ser maior que o estoque atual')).toBeVisible();

  await choose(movimento, 'operacao', 'Entrada');
  // The quantity is not typed again: 1,201 stays in the form when the operation changes and is
  // what gets booked.
  await choose(movimento, 'tipo', 'Compra');
  await movimento.getByLabel('Preço Custo').pressSequentially('8990');
  const nota = { name: 'nota.xml', mimeType: 'text/xml', buffer: Buffer.from('<nota/>') };
  await movimento.locator('input[type=file]').setInputFiles(nota);
  await expectAccessible(page);
  // The answer is lost, and the same is sent once more.
  await page.route('**/estoque/historico-insumos', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await movimento.getByRole('button', { name: 'Salvar' }).click();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await page.unrouteAll();
  await movimento.getByRole('button', { name: 'Salvar' }).click();
  // 1,200 and 1,201 make 2,401; had the repeated request been booked too, it would be 3,602.
  await expect(linha('Gorgonzola')).toContainText('2,401');

  await page.getByRole('button', { name: 'Cadastrar insumo' }).click();
  await page.getByRole('button', { name: 'Alteração em lote' }).click();
  const lote = page.locator('page-alteracao-insumos-lote');
  await choose(lote, 'tipoAlteracao', 'Quantidade Final');
  await lote.getByRole('button', { name: 'Cadastrar insumos ao lote' }).click();
  const escolha = page.locator('page-escolher-insumos');
  // There is none of the second one, and nobody has to count that.
  for (const name of ['Gorgonzola', 'Calabresa', 'Manjericão']) await escolha.getByRole('checkbox', { name }).click();
  await escolha.getByRole('button', { name: 'Pronto' }).click();
  const contagens = lote.getByRole('textbox', { name: 'Quantidade Final' });
  await expect(contagens.first()).toHaveValue('2,401');
  await contagens.last().fill('9');
  await expectAccessible(page);
  // A colleague has counted the other one meanwhile.
  const gorgonzola = platform.insumos.buscar('centro', 'gorgonzola')!;
  // Month 0 is January, so the correction is dated on the first of that month, and the history
  // below expects the count and the purchase in its first two rows, ahead of it.
  const contada = { operacao: 'Saida', tipo: 'Correcao', quantidade: 0.4, data: new Date(2026, 0) } as const;
  // This takes 0,4 from 2,401 behind the open form. Saving the batch must leave the untouched line
  // alone: the row has to show 2,001, and writing back the prefilled value would restore 2,401.
  platform.movimentos.registrar('centro', gorgonzola, contada, new Date());
  await lote.getByRole('button', { name: 'Salvar' }).click();
  await expect(linha('Manjericão')).toContainText('9');
  await expect(linha('Gorgonzola')).toContainText('2,001');

  await insumos.getByRole('button', { name: 'Voltar' }).click();
  // times: 1 makes just the first load fail, so the retry gets through without lifting the route.
  await page.route('**/estoque/historico-insumos?*', (route) => route.abort(), { times: 1 });
  await openFromMenu(page, 'Histórico de Insumos');
  const historico = page.locator('page-historico-insumos');
  await page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  await historico.getByRole('button', { name: 'Tentar novamente' }).click();
  const [contagem, compra] = [historico.getByRole('row').nth(0), historico.getByRole('row').nth(1)];
  await expect(contagem).toContainText('Manjericão');
  await expect(compra).toContainText('1,201');
  await expect(compra.getByRole('link', { name: 'Ver nota fiscal' })).toBeVisible();
  await expectAccessible(page);
  await contagem.getByRole('button', { name: 'Ver detalhes' }).click();
  await expect(page.locator('page-detalhes-historico')).toContainText('Contagem de Estoque');
});

test('how often the stock is sold, what matters most in it, and what it has cost', async ({ page, platform }) => {
  const pedido = placeOrder(platform, 'Maria Souza', ['Tiramisù', 'Pizza grande']);
  const agora = new Date();
  platform.documents.update(pedido, { status: 'Finalizado', pago: true, valor_total: 60, data_hora: agora });
  const compra = { operacao: 'Entrada', tipo: 'Compra', quantidade: 1, precoCusto: 40, data: agora } as const;
  const mussarela = platform.insumos.listar('centro').find(({ nome }) => nome === 'Mussarela')!;
  platform.movimentos.registrar('centro', mussarela, compra, agora);
  await enterAsManager(page);
  await openFromMenu(page, 'Estoque', 'Relatório do Giro de Estoque');
  const giro = page.locator('page-giro-estoque');
  await expect(giro.getByRole('row', { name: /Tiramisù .*Quantidade Vendida 1 / })).toBeVisible();
  await expectAccessible(page);
  // A month with no orders empties the report, and setting the dates by hand has to turn the
  // period selector to "Personalizado".
  await giro.getByLabel('Data inicial').fill('2020-01-01');
  await giro.getByLabel('Data final').fill('2020-01-31');
  await expect(giro.getByText('Nenhum resultado encontrado')).toBeVisible();
  await expect(giro.locator('ion-select')).toContainText('Personalizado');
  await giro.getByRole('button', { name: 'Voltar' }).click();

  await openFromMenu(page, 'Relatório da Curva ABC');
  const curva = page.locator('page-curva-abc');
  // Tiramisù brings 30,00 of the 60,00 sold, which makes 50,00% accumulated and class A. The dot
  // before the amount accepts whatever kind of space the currency format puts there.
  await expect(curva.getByRole('row', { name: /Tiramisù .*Total R\$.30,00 .*Acumulada 50,00% Curva A/ })).toBeVisible();
  await expect(curva.getByRole('row', { name: 'Valor Total Geral:' })).toContainText('R$ 60,00');
  await expectAccessible(page);
  await curva.getByRole('button', { name: 'Mostrar o gráfico' }).click();
  await expect(curva.getByRole('img', { name: 'Curva ABC' })).toContainText('Tiramisù');
  await curva.locator('ion-segment-button', { hasText: 'Custos' }).click();
  // The cost tab lists ingredients instead of dishes, and 0,200 is not the 1 bought above, so the
  // row does not go by the purchase.
  await expect(curva.getByRole('row', { name: /Mussarela .*Quantidade 0,200 .*Total R\$/ })).toBeVisible();
  await curva.getByRole('button', { name: 'Voltar' }).click();

  await openFromMenu(page, 'Relatório de CMV');
  const cmv = page.locator('page-cmv');
  await expect(cmv.getByRole('row', { name: 'Faturamento:' })).toContainText('R$');
  await expect(cmv.getByRole('row', { name: 'CMV:' })).toContainText('%');
  await expectAccessible(page);
});

test("a supplier's invoice becomes stock once, though the connection drops", async ({ page }) => {
  await enterAsManager(page);
  await openFromMenu(page, 'Estoque', 'Insumos');
  const insumos = page.locator('page-insumos');
  const escolherArquivo = async (xml: string) => {
    const nota = { name: 'nota.xml', mimeType: '', buffer: Buffer.from(xml) };
    await page.locator('page-importar-xml input[type=file]').setInputFiles(nota);
  };
  const abrirImportacao = async () => {
    await insumos.getByRole('button', { name: 'Cadastrar insumo' }).click();
    await page.getByRole('button', { name: 'Importa XML da Nota Fiscal' }).click();
  };
  // The menu that led here may still be on its way out.
  const fecharAviso = () => page.locator('ion-alert').getByRole('button', { name: 'Fechar' }).click();
  await abrirImportacao();
  const semAutorizacao = NOTA.replace(/<.?nfeProc.*?>/g, '');
  // Of one that breaks off the browser reads what is there.
  for (const errada of [semAutorizacao, NOTA.slice(0, -20), NOTA.replace('dhSaiEnt', 'dhEmi'), '%PDF-1.4', '']) {
    // Cutting 20 characters ends the text in the middle of the closing infNFe tag. The replace
    // touches the first dhSaiEnt alone, so the opening tag no longer fits its closing one. Each
    // variant has to end in the same message.
    await escolherArquivo(errada);
    await expect(page.getByText('Não foi possível ler o arquivo.')).toBeVisible();
  }
  await expectAccessible(page);
  await escolherArquivo(NOTA);

  const tela = page.locator('page-edit-insumos-xml');
  // The sections follow the lines of the invoice: the first is tied to an item in stock, the last
  // becomes a new one.
  const [presunto, parmesao] = [tela.locator('section').first(), tela.locator('section').last()];
  await presunto.getByRole('checkbox', { name: 'Vincular a um insumo' }).click();
  await presunto.getByLabel('Selecione o insumo').click();
  await page.locator('page-escolher-insumo').getByRole('button', { name: 'Presunto cozido' }).click();
  await expect(presunto.getByLabel('Selecione o insumo')).toHaveValue('Presunto cozido');
  await expect(parmesao.getByLabel('Código')).toHaveValue('00016');
  await choose(parmesao, 'categoriaId', 'Queijos e frios');
  await parmesao.getByLabel('Quantidade Mínima').pressSequentially('1500');
  await expectAccessible(page);

  // First the answer to what was bought before is lost, then the one to what is new.
  for (const caminho of ['historico-insumos/lote', 'insumos']) {
    await page.route(`**/estoque/${caminho}`, async (route) => {
      // In the first round the batch for the linked item is booked and its answer lost. In the
      // second the batch has to pass as already done, so that the request for the new item is
      // reached and loses its answer in turn. The save after the loop meets a server that has done
      // both.
      await route.fetch();
      await route.abort();
    });
    await tela.getByRole('button', { name: 'Salvar' }).click();
    await fecharAviso();
    await page.unrouteAll();
  }
  await tela.getByRole('button', { name: 'Salvar' }).click();
  await expect(page.getByText('Nota fiscal registrada com sucesso')).toBeVisible();
  // 12,345 from the invoice on top of the 6,350 in stock gives 18,695; a second booking would show
  // 31,040.
  await expect(insumos.getByRole('row', { name: 'Presunto cozido' })).toContainText('18,695');
  await expect(insumos.getByRole('row', { name: 'PARMESAO & CIA' })).toContainText('2,500');

  await abrirImportacao();
  await escolherArquivo(NOTA);
  await expect(page.getByText('Esta nota fiscal já foi registrada.')).toBeVisible();
  await fecharAviso();
  await expect(tela).toHaveCount(0);

  await insumos.getByRole('row', { name: 'Presunto cozido' }).click();
  await page.getByRole('button', { name: 'Ver as entradas e saídas' }).click();
  // The row carries the time from dhSaiEnt, not that of the import, and there has to be one row
  // despite the three saves.
  const compra = page.locator('page-historico-insumos').getByRole('row', { name: 'Compra Data 30/12/2025 07:30' });
  await expect(compra).toHaveCount(1);
  await expect(compra.getByRole('link', { name: 'Ver nota fiscal' })).toBeVisible();
});

test('a dish with a recipe leaves the menu while somebody looks at it, and comes back with its ingredients', async ({
  browser,
  page,
  platform,
}) => {
  const customer = await browser.newPage();
  await customer.goto('/centro');
  const calzone = customer.getByRole('button', { name: 'Calzone de presunto' });
  // Seen once before anything changes; otherwise its absence later on would prove nothing. This
  // page is not reloaded, so the menu has to follow by itself.
  await expect(calzone.first()).toBeVisible();

  await enterAsManager(page);
  await openFromMenu(page, 'Cardápio', 'Produtos');
  await page.locator('page-produtos').getByPlaceholder('Pesquisar').fill('Calzone');
  await page.getByRole('heading', { name: 'Calzone' }).click();
  await expect(page.getByRole('button', { name: 'Ficha Técnica' })).toBeVisible();
  // The first answer for the recipe is replaced by a link to insumoId "excluido", and the page
  // still has to open and take new ingredients. times: 1 leaves later requests alone.
  const semInsumo = { produtoId: 'calzone-de-presunto-e-queijo', insumoId: 'excluido', quantidade: 1, vinculo: 'Usa' };
  await page.route('**/insumo-produtos?*', (route) => route.fulfill({ json: [semInsumo] }), { times: 1 });
  await page.getByRole('button', { name: 'Ficha Técnica' }).click();
  const ficha = page.locator('page-ficha-tecnica');
  await ficha.getByRole('button', { name: 'Cadastrar insumos' }).click();
  await page.getByRole('checkbox', { name: 'Manjericão' }).click();
  await page.getByRole('button', { name: 'Pronto' }).click();
  await ficha.getByRole('button', { name: 'Salvar' }).click();
  await expect(ficha.getByText('Obrigatório')).toBeVisible();
  await ficha.getByLabel('Quantidade em Unidade').fill('3');
  await expectAccessible(page);
  await ficha.getByRole('button', { name: 'Salvar' }).click();
  await expect(ficha).toHaveCount(0);

  const pedir = () => placeOrder(platform, 'Maria', ['Calzone de presunto e queijo']);
  // At 3 for each calzone the two orders use up 6, and the stock no longer allows another.
  // Cancelling the second gives 3 back, enough for one, so the dish returns. Only that second path
  // is kept, hence the gap in the pattern.
  const [, segundo] = [pedir(), pedir()];
  await expect(calzone).toHaveCount(0);
  platform.documents.update(segundo, { status: 'Cancelado' });
  await expect(calzone.first()).toBeVisible();

  await page.getByRole('button', { name: 'Voltar' }).last().click();
  await openFromMenu(page, 'Estoque', 'Insumos');
  await expect(page.getByRole('row', { name: 'Manjericão' })).toContainText('3');
  await page.getByRole('row', { name: 'Manjericão' }).click();
  await page.getByRole('button', { name: 'Vincular/Desvincular este insumo' }).click();
  const vincular = page.locator('page-vincular-insumo');
  // The link saved from the dish shows here from the side of the ingredient, with the same 3.
  await expect(vincular.getByLabel('Quantidade em Unidade')).toHaveValue('3');
  await vincular.getByRole('button', { name: 'Cadastrar produtos ou itens' }).click();
  await page.getByRole('button', { name: 'Itens', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Margherita' }).click();
  await page.getByRole('button', { name: 'Pronto' }).click();
  // nth(1) is the line just added; the first belongs to the calzone.
  await vincular.getByLabel('Quantidade em Unidade').nth(1).fill('2');
  await choose(vincular, 'produtoId', 'Pizza broto');
  await expectAccessible(page);
  await vincular.getByRole('button', { name: 'Salvar' }).click();
  await expect(vincular).toHaveCount(0);
  const { vinculos } = platform;
  const guardados = [vinculos.listar('centro', 'produtos'), vinculos.listar('centro', 'itens')].map((todos) =>
    todos.filter(({ insumoId }) => insumoId === 'manjericao'),
  );
  // toMatchObject ignores further fields but wants arrays of equal length, so a link too many or
  // too few for Manjericão fails.
  expect(guardados).toMatchObject([
    [{ id: 'calzone-de-presunto-e-queijo', quantidade: 3, vinculo: 'Usa' }],
    [{ id: 'margherita', quantidade: 2, produtoId: 'pizza-broto', opcaoId: null }],
  ]);

  await page.getByRole('row', { name: 'Manjericão' }).click();
  await page.getByRole('button', { name: 'Ver as entradas e saídas' }).click();
  const alteracao = 'acrescentou 2 Unidade de Manjericão na ficha técnica de Margherita, Pizza broto';
  await expect(page.getByText(alteracao)).toBeVisible();
  await expectAccessible(page);
});

/**
 * The XML declaration has to stand at the very start of the text, so no line break may come before
 * it. The broken variants are made from this string: they count on the opening dhSaiEnt tag being
 * the first occurrence of that word and on nothing following the last tag. The quantities 12.3450
 * and 2.5000 are what the stock rows are checked against, and the escaped ampersand has to arrive
 * as a plain one in the item's name.
 */
const NOTA = `<?xml version="1.0" encoding="UTF-8"?>
<nfeProc versao="4.00" xmlns="http://www.portalfiscal.inf.br/nfe"><NFe><infNFe versao="4.00" Id="NFe35251212345678000195550010000012341000012345">
  <ide><dhSaiEnt>2025-12-30T07:30:00-03:00</dhSaiEnt></ide>
  <det nItem="1"><prod>
    <xProd>PRESUNTO COZIDO PECA</xProd><uCom>KG</uCom><qCom>12.3450</qCom><vUnCom>34.9000000000</vUnCom>
  </prod></det>
  <det nItem="2"><prod>
    <xProd>PARMESAO &amp; CIA</xProd><uCom>KG</uCom><qCom>2.5000</qCom><vUnCom>78.0000000000</vUnCom>
  </prod></det>
</infNFe></NFe></nfeProc>`;
