/*
 * Checks two spreadsheets built from products, as data and without saving a file: the menu, and
 * the sheet of what a product is made of. Each test first flattens the sheets into joined strings,
 * so an expectation reads like a column or a row. The pizza has fiscal data and option groups and
 * the water has neither, which shows what is left out when there is nothing to write.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Tabela } from '../../../core/export/tabela';
import { textoDaCelula } from '../../../core/export/texto-da-celula';
import type { FichaTecnica } from '../../../stock/ficha-tecnica';
import type { Produto } from '../../produto';
import { planilhaDaFichaTecnica } from '../stock/planilha-da-ficha-tecnica';
import { fichaDoProduto } from './ficha-do-produto';
import { planilhaDoCardapio } from './planilha-do-cardapio';

const agua: Produto = { id: 'agua', nome: 'Água', preco: '5,00', on: true, desativado: 'temporario' };
const pizza: Produto = {
  id: 'pizza',
  nome: 'Pizza',
  preco: '40,00',
  on: true,
  detalhes: '<p>Oito&nbsp;fatias&nbsp;grandes</p>',
  notaFiscal: { codigoNcm: '19059090' },
  opcoes: [
    {
      id: 'borda',
      nome: 'Borda',
      obrigatorio: false,
      qntMin: 0,
      qnt: 1,
      itens: [{ id: 'c', nome: 'Cheddar', preco: 8 }],
    },
    { id: 'talher', nome: 'Talher', obrigatorio: true, qntMin: 1, qnt: 1 },
  ],
};

/** The columns that hold something in some row: "Nome: Água|Pizza". */
function ler(folha: unknown): string[] {
  const { colunas, linhas } = folha as Tabela;
  const textos = colunas.map(
    ({ titulo }, i) => `${titulo}: ${linhas.map((linha) => textoDaCelula(linha[i])).join('|')}`,
  );
  // A column that is empty in both rows reads "X: |" and is dropped, while "Desativado:
  // temporario|" has one value and stays.
  return textos.filter((texto) => !/: \|*$/.test(texto));
}

it('writes the menu with its option groups and their items, and fiscal codes only where there are some', () => {
  const folhas = planilhaDoCardapio([agua, pizza]);
  assert.deepEqual(ler(folhas['Produtos']), [
    'ID: agua|pizza',
    'Nome: Água|Pizza',
    'Detalhes: |Oito fatias&nbsp;grandes',
    'Preço: R$\u00a05,00|R$\u00a040,00',
    'Preço de Custo: R$\u00a00,00|R$\u00a00,00',
    'Desativado: temporario|',
    'Venda Interna: Não|Não',
    'Somar Preço dos Sabores: Não|Não',
    'Código NCM: |19059090',
  ]);
  assert.deepEqual(ler(folhas['Opções dos Produtos']).slice(0, 4), [
    'ID: borda|talher',
    'Produto ID: pizza|pizza',
    'Nome: Borda|Talher',
    'Obrigátorio: Não|Sim',
  ]);
  assert.deepEqual(ler(folhas['Itens das Opções dos Produtos']).slice(3, 5), ['Nome: Cheddar', 'Preço: R$\u00a08,00']);
  // Water alone has no option groups, so the sheets for groups and items must be absent, not
  // empty.
  assert.deepEqual(Object.keys(planilhaDoCardapio([agua])), ['Produtos']);
});

it('tells what a product is made of, and which share of its price that is', () => {
  const insumos: FichaTecnica['insumos'] = [
    { nomeInsumo: 'Muçarela', unidadeMedida: 'Quilograma', quantidade: 0.25, precoCusto: 40, valorFinal: 10 },
    { nomeInsumo: 'Caixa', unidadeMedida: 'Unidade', quantidade: 2.6, precoCusto: 1.5, valorFinal: 3.9 },
  ];
  const escrever = (produto: Produto, valorTotalInsumos: number) => {
    const ficha = { valorTotalInsumos, dataUltimaAtualizacao: '01/03/2030', insumos };
    const { data } = planilhaDaFichaTecnica(fichaDoProduto(produto, ficha), ficha);
    // The leading cell of a row holds only its height and gaps are null, so both vanish here; a
    // cell with empty text stays.
    return data.map((linha) => linha.flatMap((celula) => (celula as { value?: string } | null)?.value ?? []).join('|'));
  };
  // Skips 13 rows: six fixed ones down to the column headings, and seven from the header's dados,
  // so another entry there shifts this slice. For the CMV, 13.9 / 40 = 0.3475 is rounded to 0.35
  // before it becomes a percentage.
  assert.deepEqual(escrever(pizza, 13.9).slice(13), [
    'Muçarela|Quilograma|0,250|40,00|10,00',
    'Caixa|Unidade|3|1,50|3,90',
    '',
    'Valor Total Insumos|13,90|CMV|35,00%',
    'Valor Venda|40,00',
    '',
  ]);
  // A price of zero and one below the cost of 13,90 both end in a share of zero.
  for (const preco of ['0,00', '10,00'])
    assert.ok(
      escrever({ ...pizza, preco }, 13.9)
        .join()
        .includes('CMV|0,00%'),
    );
});
