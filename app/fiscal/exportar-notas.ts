/*
 * Turns a list of receipts into a spreadsheet or into a report for the accountant. Both keep only
 * the authorized receipts and describe their tables by lists of columns, each a title and a
 * function that picks the value. The report also adds up the sales by CFOP, the fees, the
 * discounts and the totals. Sums are made in cents and turned back into reais only when they are
 * written.
 */
import { centavos, dinheiro, numero } from '../core/dinheiro';
import type { Relatorio } from '../core/export/pdf';
import type { Folhas } from '../core/export/planilha';
import { tabela, type Coluna } from '../core/export/tabela';
import type { DefNotaFiscal } from '../core/business-document/def-nota-fiscal';
import { chaveDoCliente } from '../orders/record/chave-do-cliente';
import { StatusNotaFiscal, type ItemNotaFiscal, type NotaFiscal } from './nota-fiscal';
import { situacaoDaNota } from './situacao-da-nota';

/**
 * The status is the first part of what `situacaoDaNota` gives, whereas the report below shows the
 * raw `status`. A receipt without `contingencia` reads false here, not blank.
 */
const NOTAS: Coluna<NotaFiscal>[] = [
  { titulo: 'ID', valor: ({ id }) => id },
  { titulo: 'Referência', valor: ({ referencia }) => referencia },
  { titulo: 'Status', valor: (nota) => situacaoDaNota(nota)[0] },
  { titulo: 'Status Sefaz', valor: ({ statusSefaz }) => statusSefaz },
  { titulo: 'Data emissão', valor: ({ dataEmissao }) => dataEmissao },
  { titulo: 'Data cancelamento', valor: ({ dataCancelamento }) => dataCancelamento },
  { titulo: 'CPF/CNPJ do cliente', valor: ({ cliente }) => cliente?.cpfCnpj },
  { titulo: 'Nome do cliente', valor: ({ cliente }) => cliente?.nome },
  { titulo: 'Código do cliente', valor: ({ cliente }) => chaveDoCliente(cliente) },
  { titulo: 'Chave de acesso', valor: ({ chaveNfe }) => chaveNfe },
  { titulo: 'Link do Danfe', valor: ({ caminhoDanfe }) => caminhoDanfe },
  { titulo: 'Forma de pagamento', valor: ({ formaPagamento }) => formaPagamento },
  { titulo: 'Total da nota', valor: ({ total }) => total, tipo: 'dinheiro' },
  { titulo: 'Desconto', valor: ({ desconto }) => desconto, tipo: 'dinheiro' },
  { titulo: 'Taxa de entrega', valor: ({ valorEntrega }) => valorEntrega, tipo: 'dinheiro' },
  { titulo: 'Tipo da nota', valor: ({ tipo }) => tipo },
  { titulo: 'Código do pedido', valor: ({ pedidoId }) => pedidoId },
  { titulo: 'Contingência', valor: ({ contingencia }) => Boolean(contingencia) },
];

/**
 * One row for a line of a receipt, most of it taken from the fiscal data of the product. Those may
 * be missing, hence the optional chaining; a value of 0 is left blank.
 */
const PRODUTOS: Coluna<ItemNotaFiscal>[] = [
  { titulo: 'ID do Produto', valor: ({ produto }) => produto.id },
  { titulo: 'ID do Produto na Nota', valor: ({ id }) => id },
  { titulo: 'Nome', valor: ({ produto }) => produto.nome },
  { titulo: 'Categoria', valor: ({ produto }) => produto.categoria?.descricao },
  { titulo: 'Valor', valor: ({ valor }) => numero(valor) || null, tipo: 'dinheiro' },
  { titulo: 'Código interno', valor: ({ produto }) => produto.codigoInterno },
  { titulo: 'Código NCM', valor: ({ produto }) => produto.notaFiscal?.codigoNcm },
  { titulo: 'CFOP', valor: ({ produto }) => produto.notaFiscal?.cfop },
  { titulo: 'ICMS Origem', valor: ({ produto }) => produto.notaFiscal?.icmsOrigem || null },
  { titulo: 'ICMS Situação Tributária', valor: ({ produto }) => produto.notaFiscal?.icmsSituacaoTributaria },
  { titulo: 'ICMS Base Cálculo', valor: ({ produto }) => produto.notaFiscal?.icmsBaseCalculo || null },
  { titulo: 'Alíquota', valor: ({ produto }) => produto.notaFiscal?.aliquota || null },
  { titulo: 'Modalidade Base Calculo', valor: ({ produto }) => produto.notaFiscal?.modalidadeBaseCalculo || null },
  { titulo: 'Código CEST', valor: ({ produto }) => produto.notaFiscal?.codigoCest },
];

/**
 * `numero` is renamed to `daNota` here, since the imported function has the same name.
 */
const NO_RELATORIO: Coluna<NotaFiscal>[] = [
  { titulo: 'Data Emissão', valor: ({ dataEmissao }) => dataEmissao, tipo: 'data' },
  { titulo: 'Série', valor: ({ serie }) => serie, tipo: 'texto' },
  { titulo: 'Número', valor: ({ numero: daNota }) => daNota, tipo: 'texto' },
  { titulo: 'Status', valor: ({ status }) => status },
  { titulo: 'Tipo', valor: ({ tipo }) => tipo },
  { titulo: 'Valor', valor: ({ total }) => total, tipo: 'dinheiro', somar: true },
];

/** The authorized receipts of a month and what was sold with them. */
export function planilhaDasNotas(notas: NotaFiscal[]): Folhas {
  const autorizadas = notas.filter(foiAutorizada);
  // The lines of the receipts in one list, in the order of the receipts; from here on a line no
  // longer tells which receipt it came from.
  const produtos = autorizadas.flatMap((nota) => nota.produtos);
  // Without lines the length is 0, and spreading 0 adds nothing: the sheet `Produtos` is then left
  // out instead of being empty.
  return {
    'Notas Fiscais Emitidas': tabela(autorizadas, NOTAS),
    ...(produtos.length && { Produtos: tabela(produtos, PRODUTOS) }),
  };
}

/** The same for the accountant: what was sold under each code of operation. */
export function relatorioDasNotas(
  notas: NotaFiscal[],
  { razaoSocial, cnpjNota }: Partial<DefNotaFiscal>,
  mes: string,
  ano: number,
): Relatorio {
  const autorizadas = notas.filter(foiAutorizada);
  // Cents by code. A Map keeps the order of insertion, so the codes appear in the report in the
  // order in which they are first met.
  const porCfop = new Map<string, number>();
  for (const { produto, valor } of autorizadas.flatMap(({ produtos }) => produtos)) {
    // Products without a code share one group, under 'CFOP ' with nothing after it. The prefix
    // also keeps the order: as keys of an object, bare numbers would be sorted ahead of the rest.
    const cfop = `CFOP ${produto.notaFiscal?.cfop ?? ''}`;
    // Two lines of 10.50 and 4.50 under the same code make 1050 + 450 = 1500, which `emReais`
    // shows as 15 reais.
    porCfop.set(cfop, (porCfop.get(cfop) ?? 0) + centavos(valor));
  }
  const entregas = somar(autorizadas, ({ valorEntrega }) => valorEntrega);
  const descontos = somar(autorizadas, ({ desconto }) => desconto);
  // Added up from the totals of the receipts themselves, not from the rows shown above it.
  const total = somar(autorizadas, (nota) => nota.total);
  // Takes cents, so whatever is passed in has to come from `centavos` or `somar`.
  const emReais = (valor: number) => dinheiro(valor / 100);
  return {
    titulo: 'Notas Fiscais',
    partes: [
      `Razão Social: ${razaoSocial ?? ''}   CNPJ: ${cnpjNota ?? ''}   Mês: ${mes}   Ano: ${ano}`,
      tabela(autorizadas, NO_RELATORIO),
      {
        titulo: 'Detalhes',
        dados: {
          ...Object.fromEntries(Array.from(porCfop, ([cfop, valor]) => [cfop, emReais(valor)])),
          'Taxa de Entrega': emReais(entregas),
          Descontos: `- ${emReais(descontos)}`,
          Total: emReais(total),
        },
      },
    ],
  };
}

/**
 * Only this one status counts: a draft, for one, goes into neither the spreadsheet nor the report.
 */
export function foiAutorizada({ status }: NotaFiscal): boolean {
  return status === StatusNotaFiscal.autorizado;
}

/** In cents. */
export function somar(notas: NotaFiscal[], valor: (nota: NotaFiscal) => number | null | undefined): number {
  // Whole cents add up exactly, while 0.1 + 0.2 in floating point gives 0.30000000000000004. An
  // empty list gives 0.
  return notas.reduce((soma, nota) => soma + centavos(valor(nota)), 0);
}
