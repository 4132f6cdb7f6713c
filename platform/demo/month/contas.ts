/*
 * Books the income and expenses that don't come from orders, and the payments for stock purchases.
 * lancarContas runs once: it stores categories and suppliers, then spreads the fixed lists around
 * the real date of today, with situacao deciding what counts as paid. pagarCompra is called for
 * each later purchase and dates it by the business clock instead. Both draw on the same supplier
 * list and on COMPRAS.
 */
import type { CategoriaDespesa } from '../../../app/finance/categoria-despesa';
import { CATEGORIAS_BASE } from '../../../app/finance/categorias-base';
import { FormaPagamentoFinanceiro, StatusFinanceiro } from '../../../app/finance/despesa';
import type { Fornecedor } from '../../../app/finance/fornecedor';
import { criarRecorrencia, type Frequencia } from '../../../app/finance/recorrencia';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { Business } from '../../business/business';
import { idDe } from '../catalogo';

/**
 * Suppliers are looked up by their exact name, both from DESPESAS and by pagarCompra, so a name
 * changed here has to change there and in the price list of the purchases too. The id follows from
 * the name.
 */
const FORNECEDORES: Fornecedor[] = [
  ['Imobiliária do Largo', '(41) 3333-0101'],
  ['Forno & Cia', '(41) 3333-0102'],
  ['Laticínios Serra Clara', '(41) 3333-0103'],
  ['Hortifrúti do Vale', '(41) 3333-0104'],
  ['Distribuidora Boa Taça', '(41) 3333-0105'],
  ['Açougue Três Irmãs', '(41) 3333-0106'],
  ['Atacado Planalto', '(41) 3333-0107'],
].map(([nome, telefone]) => ({ id: idDe(nome!), nome: nome!, telefone: telefone! }));

/** The income statement counts what was used up, and not what was bought. */
const COMPRAS: CategoriaDespesa = { id: 'compras', descricao: 'Compras para o estoque', grupoDRE: 'outro' };

/** Days are counted from today; a minus lies in the past. */
type Conta = [descricao: string, valor: number, vence: number, forma: keyof typeof FormaPagamentoFinanceiro];

/** By how often they come again, with what they are for and who gets the money. */
const DESPESAS: Partial<Record<Frequencia | 'unica', [...Conta, categoria: string, fornecedor?: string][]>> = {
  mensal: [
    ['Aluguel', 2600, -24, 'transf', 'Aluguel', 'Imobiliária do Largo'],
    ['Salários', 4900, -25, 'pix', 'Salários'],
    ['Contador', 520, -22, 'pix', 'Contabilidade'],
    ['Internet', 129.9, -20, 'debitoAuto', 'Tecnologia'],
  ],
  semanal: [['Garçom extra', 160, -28, 'pix', 'Freelancer']],
  unica: [
    ['Anúncios', 300, -18, 'credito', 'Marketing'],
    ['Energia elétrica', 874.35, -17, 'debitoAuto', 'Contas básicas'],
    ['Água', 262.8, -15, 'debitoAuto', 'Contas básicas'],
    ['INSS', 540, -12, 'debitoAuto', 'INSS'],
    ['Simples Nacional', 860, -10, 'debitoAuto', 'Impostos'],
    ['Aluguel das maquininhas', 118, -6, 'debitoAuto', 'Taxa de Cartão'],
    ['Conserto do forno', 460, -2, 'pix', 'Equipamentos', 'Forno & Cia'],
    ['Botijões de gás', 390, 0, 'pix', 'Insumos'],
    ['Toalhas de mesa', 340, 4, 'pix', 'Estrutura'],
  ],
};
/**
 * Handed to criarRecorrencia as the quantity for each recurring expense.
 */
const REPETICOES = 5;
/** Nobody has thought of it yet. */
const ATRASADA = 'Conserto do forno';

const RECEITAS: Conta[] = [
  ['Salão alugado para uma festa', 900, -16, 'pix'],
  ['Venda de óleo usado', 64, -9, 'dinheiro'],
  ['Oficina de massas', 560, -5, 'transf'],
  ['Nhoque para a quermesse', 420, 0, 'pix'],
  ['Jantar do coral', 1250, 6, 'transf'],
];

/** What comes and goes besides the orders. */
export function lancarContas({ documents }: Business, local: string): void {
  // The real date and not the business clock, which moves through the past while the days are
  // played.
  const hoje = diaEm(new Date());
  // The document's own id becomes the last part of its path, so the two can't differ.
  const guardar = <Documento extends { id: string }>(colecao: string, documento: Documento) =>
    documents.set(`locais/${local}/${colecao}/${documento.id}`, { ...documento });
  // COMPRAS goes in as well, because the expenses written by pagarCompra carry it as their
  // category.
  for (const categoria of [...CATEGORIAS_BASE, COMPRAS]) guardar('categorias_despesa', categoria);
  for (const fornecedor of FORNECEDORES) guardar('fornecedores', fornecedor);
  for (const [descricao, valor, vence, forma] of RECEITAS) {
    const formaPagamento = FormaPagamentoFinanceiro[forma];
    const receita = { id: documents.newId(), tipo: 'outraReceita', descricao, valor, formaPagamento };
    guardar('receitas', { ...receita, ...situacao(descricao, somarDias(hoje, vence), hoje) });
  }
  // The key is either a frequency or 'unica'. The latter is no Frequencia despite the cast below,
  // which does no harm as recorrencia is read only when recorrente is true.
  for (const [repete, contas] of Object.entries(DESPESAS)) {
    const recorrente = repete !== 'unica';
    const recorrencia = { quantidade: recorrente ? REPETICOES : 0, frequencia: repete as Frequencia };
    for (const [descricao, valor, vence, formaPagamento, categoria, fornecedor] of contas) {
      const primeira = { descricao, valor, dataVencimento: somarDias(hoje, vence) };
      // The first bill comes from the list itself, and those from criarRecorrencia are put after
      // it; a single expense has none.
      const seguintes = recorrente ? criarRecorrencia(primeira, recorrencia) : [];
      // The order of the spreads matters: parcela brings its due date as a day in text, which
      // situacao needs, and the result of situacao then replaces it with a moment. The category
      // has to match a description in CATEGORIAS_BASE exactly, as the lookup is asserted to
      // succeed; an expense without a supplier gets null.
      const despesas = [primeira, ...seguintes].map((parcela) => ({
        ...parcela,
        id: documents.newId(),
        categoria: CATEGORIAS_BASE.find(({ descricao }) => descricao === categoria)!,
        fornecedor: FORNECEDORES.find(({ nome }) => nome === fornecedor) ?? null,
        formaPagamento,
        recorrente,
        ...situacao(descricao, parcela.dataVencimento, hoje),
      }));
      for (const despesa of despesas) guardar('despesas', despesa);
      // The recurrence keeps only a short form of each expense, whose ids lead to the full
      // documents stored just before.
      const juntas = despesas.map(({ id, descricao, valor }) => ({ id, descricao, valor }));
      if (recorrente) guardar('recorrencias_despesa', { id: documents.newId(), ...recorrencia, despesas: juntas });
    }
  }
}

/** Pays a supplier at once for what he has brought. */
export function pagarCompra({ clock, documents }: Business, local: string, nome: string, valor: number): void {
  // The purchase is due and paid at the same moment, that of the simulated day, so it never passes
  // through situacao.
  const id = documents.newId();
  const agora = clock.now();
  documents.set(`locais/${local}/despesas/${id}`, {
    id,
    descricao: 'Compra de insumos',
    valor,
    fornecedor: FORNECEDORES.find((fornecedor) => fornecedor.nome === nome),
    categoria: COMPRAS,
    formaPagamento: 'pix',
    status: StatusFinanceiro.pago,
    dataCompetencia: agora,
    dataVencimento: agora,
    dataPagamento: agora,
  });
}

/** What was due by today has been paid on its day. */
function situacao(descricao: string, vencimento: string, hoje: string) {
  // Days are text with the year first, so comparing them as text follows the calendar. Gas due
  // today (0) is paid, the tablecloths due in 4 days are pending, and the oven repair due 2 days
  // ago stays pending because it is ATRASADA. Whatever is pending has null as its payment date.
  const dia = momentoDe(vencimento);
  const pago = vencimento <= hoje && descricao !== ATRASADA;
  const status = pago ? StatusFinanceiro.pago : StatusFinanceiro.pendente;
  return { status, dataCompetencia: dia, dataVencimento: dia, dataPagamento: pago ? dia : null };
}
