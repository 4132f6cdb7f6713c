/*
 * Sends the same two sales through the workbook, the PDF and the CSV writer and compares what can
 * be read back from each result. The helpers at the end undo the file formats: they unzip the
 * workbook and inflate the page streams of the PDF, then pick out the texts by pattern. They know
 * just as much of the formats as these writers produce, so a change in how a writer lays out its
 * XML or PDF operators can break them without changing what a person sees.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { inflateSync } from 'node:zlib';
import { strFromU8, unzipSync } from 'fflate';
import { escreverCsv } from './csv';
import { escreverPdf } from './pdf';
import { escreverPlanilha, type Folhas } from './planilha';
import { tabela, type Coluna } from './tabela';

const DAY_MS = 86_400_000;

interface Venda {
  cliente: string;
  quando: Date;
  total: string | number;
  peso?: number;
  paga?: boolean;
  mesa?: string;
}

/**
 * The expected heads show the rule for optional columns: "Paga" and "Mesa" move behind the fixed
 * ones, and "Cupom", which has no value in either row, disappears.
 */
const COLUNAS: Coluna<Venda>[] = [
  { titulo: 'Cliente', valor: ({ cliente }) => cliente },
  { titulo: 'Mesa', valor: ({ mesa }) => mesa, opcional: true },
  { titulo: 'Cupom', valor: () => undefined, opcional: true },
  { titulo: 'Paga', valor: ({ paga }) => paga, opcional: true },
  { titulo: 'Quando', valor: ({ quando }) => quando },
  {
    titulo: 'Peso',
    valor: ({ peso }) => peso,
    // The type is chosen for each row: 0.25 is a "quantidade" and reads "0,250" in the report,
    // while 2 is an "inteiro" and reads "2".
    tipo: ({ peso }) => (Number.isInteger(peso) ? 'inteiro' : 'quantidade'),
  },
  { titulo: 'Total', valor: ({ total }) => total, tipo: 'dinheiro', somar: true },
];
/** In the business it is still the evening before. */
const NOITE = new Date('2026-04-01T02:14:05Z');
/**
 * One total is the text "10,10" and the other the number 0.2, yet they must add up to 10.3. The
 * control character after the pizza may not reach the workbook.
 */
const VENDAS = tabela<Venda>(
  [
    { cliente: '=HYPERLINK("x")', quando: NOITE, total: '10,10', peso: 0.25, paga: true },
    { cliente: 'Pão & Cia 🍕\u0007', quando: NOITE, total: 0.2, peso: 2, mesa: '7' },
  ],
  COLUNAS,
);

test('a workbook keeps values as what they are, and texts from people as texts', async () => {
  // The null holds the place of the cell that "Pastel" covers with its span of two columns.
  const ficha = [
    [{ value: 'Pastel', columnSpan: 2 }, null],
    ['Nome:', '+1'],
  ];
  const { names, rows } = await openWorkbook({
    'Vendas: 1/3 a 31/3 na Pastelaria da Lu': VENDAS,
    Ficha: { data: ficha },
  });
  // Colon and slashes become spaces, and the name is cut to 31 characters, the limit for a sheet.
  assert.deepEqual(names, ['Vendas  1 3 a 31 3 na Pastelari', 'Ficha']);
  // Workbook dates count days, with 1 January 1970 as 25569, and know no time zone. So the local
  // 23:14:05 of 31 March is expected, not the 02:14:05 UTC of the next day; month 2 is March.
  const quando = `B ${Date.UTC(2026, 2, 31, 23, 14, 5) / DAY_MS + 25569} as dd/mm/yyyy hh:mm:ss`;
  assert.deepEqual(rows(1), [
    'A Cliente|B Quando|C Peso|D Total|E Paga|F Mesa',
    `A =HYPERLINK("x")|${quando}|C 0.25 as 0.000|D 10.1 as "R$" #,##0.00|E Sim`,
    `A Pão & Cia 🍕|${quando}|C 2 as 0|D 0.2 as "R$" #,##0.00|F 7`,
    'A Total|D 10.3 as "R$" #,##0.00',
  ]);
  assert.deepEqual(rows(2), ['A Pastel', 'A Nome:|B +1']);
});

test('a report can be read, also where its font lacks a letter', async () => {
  // The expected text keeps "ë", reduces "Ż" to "Z" and drops the pizza.
  const dados = { 'Nome:': 'Zoë Żuk 🍕', 'Celular:': '(11) 98888-7777' };
  const partes = ['Abertura: 08:00', { titulo: 'Cliente', dados }, VENDAS];
  assert.equal(
    await readPdf(escreverPdf({ titulo: 'Movimentações', partes })),
    `Movimentações|Abertura: 08:00|Cliente|Nome:|Zoë Zuk |Celular:|(11) 98888-7777
Cliente|Quando|Peso|Total|Paga|Mesa
=HYPERLINK("x")|31/03/2026 23:14|0,250|R$\u00a010,10|Sim
Pão & Cia |31/03/2026 23:14|2|R$\u00a00,20|7
Total|R$\u00a010,30`.replaceAll('\n', '|'),
  );
});

test('a list of values opens in a spreadsheet as columns, and its texts still as texts', async () => {
  // `text()` swallows the byte order mark, so the first line starts with the quote. Weight and
  // total come plain, as 0,25 and 10,1.
  const texto = await escreverCsv(VENDAS).text();
  assert.deepEqual(texto.split('\r\n').slice(0, 2), [
    '"Cliente";"Quando";"Peso";"Total";"Paga";"Mesa"',
    `"'=HYPERLINK(""x"")";"31/03/2026 23:14";0,25;10,1;"Sim";""`,
  ]);
});

/** Texts as they are, numbers with the form in which they are shown. A formula would be missing. */
async function openWorkbook(folhas: Folhas) {
  const zip = unzipSync(new Uint8Array(await (await escreverPlanilha(folhas)).arrayBuffer()));
  const read = (file: string) => strFromU8(zip[`xl/${file}.xml`]!);
  const texts = find(read('sharedStrings'), /<t>(.*?)<\/t>/g).flat();
  const formats = new Map(find(read('styles'), /numFmtId="(\d+)" formatCode="(.*?)"/g) as [string, string][]);
  // Cells refer to a style by its position, so entries without a known format must stay in the
  // list as undefined.
  const styles = find(read('styles'), /<xf (?:numFmtId=")?(\d*)/g).map(([id]) => formats.get(id!));
  const cells = (row: string) =>
    find(row, /<c r="([A-Z]+)\d+" s="(\d+)"(| t="s")><v>(.*?)<\/v>/g).map(([column, style, isText, value]) =>
      isText ? `${column} ${texts[Number(value)]}` : `${column} ${value} as ${styles[Number(style)]}`,
    );
  return {
    names: find(read('workbook'), /<sheet .*?name="(.*?)"/g).flat(),
    rows: (sheet: number) =>
      find(read(`worksheets/sheet${sheet}`), /<row (.*?)<\/row>/g).map(([row]) => cells(row!).join('|')),
  };
}

function find(xml: string, pattern: RegExp): string[][] {
  // `&amp;` comes last, so that an escaped "&amp;quot;" ends as "&quot;" and is not decoded twice.
  return Array.from(xml.matchAll(pattern), ([, ...parts]) =>
    parts.map((part) => part.replaceAll('&quot;', '"').replaceAll('&amp;', '&')),
  );
}

async function readPdf(pdf: Blob): Promise<string> {
  // Latin-1 maps each byte to one character and back, so the compressed streams survive the search
  // by pattern.
  const file = Buffer.from(await pdf.arrayBuffer()).toString('latin1');
  const pages = Array.from(file.matchAll(/stream\n(.*?)\nendstream/gs), ([, page]) =>
    inflateSync(Buffer.from(page!, 'latin1')).toString('latin1'),
  );
  // Parentheses inside a PDF text are escaped, so the backslashes before them are removed:
  // "\(11\)" reads "(11)".
  return Array.from(pages.join('').matchAll(/\((.+)\) Tj/g), ([, text]) => text!.replace(/\\(?=[()])/g, '')).join('|');
}
