/*
 * Holds the fixed code lists of the fiscal screens and picks the tax situations that fit the
 * regime of a business. An entry is a readonly pair with the code first and its text second, and
 * whoever shows a list relies on that position. Some lists have numbers as codes and others have
 * strings, so a stored value must have the same type as the code to match its entry. The two lists
 * of tax situations stay private and are reached through situacoesTributarias, which keeps the
 * choice between them in one place.
 */
import type { DefNotaFiscal } from '../../core/business-document/def-nota-fiscal';

/** The codes of the tax office, each with the words that explain it, in the order in which they are offered. */
type Tabela<T> = readonly (readonly [codigo: T, texto: string])[];

/**
 * The code 0 is a real choice although it is falsy, so a check for a missing origin has to compare
 * with null. The required rule in criarFormularioFiscal does accept 0. Unlike in the other numeric
 * list of codes, MODALIDADES, the texts here do not repeat the code.
 */
export const ORIGENS: Tabela<number> = [
  [0, 'Nacional'],
  [1, 'Estrangeira (importação direta)'],
  [2, 'Estrangeira (adquirida no mercado interno)'],
  [3, 'Nacional com mais de 40% de conteúdo estrangeiro'],
  [4, 'Nacional produzida através de processos produtivos básicos'],
  [5, 'Nacional com menos de 40% de conteúdo estrangeiro'],
  [6, 'Estrangeira (importação direta) sem produto nacional similar'],
  [7, 'Estrangeira (adquirida no mercado interno) sem produto nacional similar'],
];

/**
 * Offered for regime 1 and while the regime is unknown. It has no '00', the one code for which
 * criarFormularioFiscal asks for modalidadeBaseCalculo, so no choice from this list makes that
 * field mandatory.
 */
const SIMPLES_NACIONAL: Tabela<string> = [
  ['101', '101 - Tributada pelo Simples Nacional com permissão de crédito'],
  ['102', '102 - Tributada pelo Simples Nacional sem permissão de crédito'],
  ['103', '103 - Isenção do ICMS no Simples Nacional para faixa de receita bruta'],
  [
    '201',
    '201 - Tributada pelo Simples Nacional com permissão de crédito e com cobrança do ICMS por substituição tributária',
  ],
  [
    '202',
    '202 - Tributada pelo Simples Nacional sem permissão de crédito e com cobrança do ICMS por substituição tributária',
  ],
  [
    '203',
    '203 - Isenção do ICMS no Simples Nacional para faixa de receita bruta e com cobrança do ICMS por substituição tributária',
  ],
  ['300', '300 - Imune'],
  ['400', '400 - Não tributada pelo Simples Nacional'],
  ['500', '500 - ICMS cobrado anteriormente por substituição tributária (substituído) ou por antecipação'],
  ['900', '900 - Outras (regime Simples Nacional)'],
];

/**
 * The codes must stay strings: as a number '00' would turn into 0 and no longer equal the '00'
 * that criarFormularioFiscal compares with. Choosing '00' makes modalidadeBaseCalculo mandatory,
 * while '10' or '20' does not.
 */
const REGIME_NORMAL: Tabela<string> = [
  ['00', '00 – Tributada integralmente'],
  ['10', '10 – Tributada e com cobrança do ICMS por substituição tributária'],
  ['20', '20 – Tributada com redução de base de cálculo'],
  ['30', '30 – Isenta ou não tributada e com cobrança do ICMS por substituição tributária'],
  ['40', '40 – Isenta'],
  ['41', '41 – Não tributada'],
  ['50', '50 – Suspensão'],
  ['51', '51 – Diferimento'],
  ['60', '60 – Cobrado anteriormente por substituição tributária'],
  ['70', '70 – Tributada com redução de base de cálculo e com cobrança do ICMS por substituição tributária'],
  ['90', '90 – Outras (regime Normal)'],
];

/** Above the revenue limit of "Simples Nacional" the codes of everybody else apply. */
export function situacoesTributarias(regime?: DefNotaFiscal['regimeTributario']): Tabela<string> {
  // A missing regime counts as 1. So undefined and 1 give the three-digit codes such as '101',
  // while 2 and 3 give the two-digit ones such as '00'. Regime 2 belongs to the second group
  // although its label in REGIMES also starts with "Simples Nacional".
  return (regime ?? 1) === 1 ? SIMPLES_NACIONAL : REGIME_NORMAL;
}

/**
 * As with the origins, 0 is a valid code and not a sign of a missing value. The form starts with
 * null instead, which is what the required rule rejects.
 */
export const MODALIDADES: Tabela<number> = [
  [0, '0 - Margem de valor agregado (%)'],
  [1, '1 – Pauta (valor)'],
  [2, '2 – Preço tabelado máximo (valor)'],
  [3, '3 – Valor da operação'],
];

/**
 * The same code may come more than once, as 5101 does for meals and for drinks. The code alone
 * therefore does not identify an entry, and a lookup or list keyed by it would mix up the two
 * hints.
 */
export const DICAS_DE_CFOP: Tabela<string> = [
  ['5101', 'Venda de refeição preparada no estabelecimento:'],
  ['5101', 'Venda de bebida (suco, batida, caipirinha) preparada no estabelecimento:'],
  ['5102', 'Revenda de alimento adquirido de terceiro:'],
  ['5405', 'Revenda de bebida adquirida de terceiro:'],
];

/**
 * NonNullable takes undefined and null out of the type, so each entry has to be a regime that a
 * business can really have. The compiler rejects a code outside that type, but it does not notice
 * when one is left out.
 */
export const REGIMES: Tabela<NonNullable<DefNotaFiscal['regimeTributario']>> = [
  [1, 'Simples Nacional'],
  [2, 'Simples Nacional - Excesso de sublimite de receita bruta'],
  [3, 'Regime Normal'],
];

/** PIS and COFINS share their codes. */
export const SITUACOES_DE_PIS_E_COFINS: Tabela<string> = [
  ['01', '01 – Operação tributável: base de cálculo = valor da operação (alíquota normal – cumulativo/não cumulativo)'],
  ['02', '02 – Operação tributável: base de cálculo = valor da operação (alíquota diferenciada)'],
  ['03', '03 – Operação tributável: base de cálculo = quantidade vendida × alíquota por unidade de produto'],
  ['04', '04 – Operação tributável: tributação monofásica (alíquota zero)'],
  ['05', '05 – Operação tributável: substituição tributária'],
  ['06', '06 – Operação tributável: alíquota zero'],
  ['07', '07 – Operação isenta da contribuição'],
  ['08', '08 – Operação sem incidência da contribuição'],
  ['09', '09 – Operação com suspensão da contribuição'],
  ['49', '49 – Outras operações de saída'],
  ['50', '50 – Operação com direito a crédito: vinculada exclusivamente a receita tributada no mercado interno'],
  ['51', '51 – Operação com direito a crédito: vinculada exclusivamente a receita não tributada no mercado interno'],
  ['52', '52 – Operação com direito a crédito: vinculada exclusivamente a receita de exportação'],
  ['53', '53 – Operação com direito a crédito: vinculada a receitas tributadas e não tributadas no mercado interno'],
  ['54', '54 – Operação com direito a crédito: vinculada a receitas tributadas no mercado interno e de exportação'],
  ['55', '55 – Operação com direito a crédito: vinculada a receitas não tributadas no mercado interno e de exportação'],
  [
    '56',
    '56 – Operação com direito a crédito: vinculada a receitas tributadas e não tributadas no mercado interno e de exportação',
  ],
  ['60', '60 – Crédito presumido: aquisição vinculada exclusivamente a receita tributada no mercado interno'],
  ['61', '61 – Crédito presumido: aquisição vinculada exclusivamente a receita não tributada no mercado interno'],
  ['62', '62 – Crédito presumido: aquisição vinculada exclusivamente a receita de exportação'],
  ['63', '63 – Crédito presumido: aquisição vinculada a receitas tributadas e não tributadas no mercado interno'],
  ['64', '64 – Crédito presumido: aquisição vinculada a receitas tributadas no mercado interno e de exportação'],
  ['65', '65 – Crédito presumido: aquisição vinculada a receitas não tributadas no mercado interno e de exportação'],
  [
    '66',
    '66 – Crédito presumido: aquisição vinculada a receitas tributadas e não tributadas no mercado interno e de exportação',
  ],
  ['67', '67 – Crédito presumido: outras operações'],
  ['70', '70 – Operação de aquisição sem direito a crédito'],
  ['71', '71 – Operação de aquisição com isenção'],
  ['72', '72 – Operação de aquisição com suspensão'],
  ['73', '73 – Operação de aquisição a alíquota zero'],
  ['74', '74 – Operação de aquisição sem incidência da contribuição'],
  ['75', '75 – Operação de aquisição por substituição tributária'],
  ['98', '98 – Outras operações de entrada'],
  ['99', '99 – Outras operações'],
];
