import type { BalancoDiario } from '../../../app/finance/balanco-diario';
import { GrupoDRE } from '../../../app/finance/categoria-despesa';
import { getTipoCartao } from '../../../app/finance/cartoes-aceitos';
import { StatusFinanceiro, type Despesa } from '../../../app/finance/despesa';
import type { Receita } from '../../../app/finance/receita';
import type { Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { vendidoAPrazo } from '../../../app/orders/record/recebimentos';
import { faltaPagar } from '../../../app/orders/record/partes-pagas';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { Recontagem } from './recontagem';

/** What is added up for each day: by when it moved, by when it was due, and by the period that it belongs to. */
export interface SomasDoDia extends Omit<BalancoDiario, 'id' | 'dia' | 'resultadoPago'> {
  totalPedidos?: number;
  /** Orders that are paid, on the day of their sale, whenever that was. */
  vendasPagas?: number;
  /** What customers have paid of their debts; part of `totalPedidosPagos`. */
  dividasPagas?: number;
  recebimentosPrevistos?: number;
  pagamentosPrevistos?: number;
  outrasReceitas?: number;
  /** Expenses by the group of their category. */
  impostos?: number;
  operacional?: number;
  pessoal?: number;
  financeiro?: number;
  comercial?: number;
}

const DIAS = 'balancos_diario';

/** So many cents belong to that sum of the day in which the moment lies. */
type Parcela = [soma: keyof SomasDoDia, quando: Date | null | undefined, valor: number];

/**
 * Keeps what came and went on each day. Every statement adds up these days, so it reads at most a year of them, however
 * many orders there were, and all statements agree. An order counts on the day on which its shift began, as in the
 * reports on sales; only the money for a debt comes in on the day on which it is paid.
 */
export function balancoDiario({ documents, duties, memory, timetable }: Business): void {
  const recontagem = new Recontagem({ documents, memory, timetable });
  recontagem.incluir(DIAS, ({ id }, local) => documents.remove(`locais/${local}/${DIAS}/${id}`));
  acompanhar<Pedido>('pedidos', doPedido);
  acompanhar<Receita>('receitas', daReceita);
  acompanhar<Despesa>('despesas', daDespesa);

  // What was stored before the days were added up like this is in none of them.
  if (memory.once('dias-somados-com-dividas')) {
    for (const { id } of documents.find('locais', { only: [] })) recontagem.comecar(id);
  }
  duties.follow<Local>('locais', ({ before, after, local }) => {
    if (before && after && before.timezone !== after.timezone) recontagem.comecar(local);
  });

  function acompanhar<Registro>(colecao: string, parcelasDe: (registro: Stored<Registro>) => Parcela[]): void {
    recontagem.incluir<Registro>(colecao, (registro, local) => somar(local, parcelasDe(registro)));
    duties.follow<Registro>(colecao, ({ before, after, local, id }) => {
      const eram = before ? parcelasDe(before) : [];
      const sao = after ? parcelasDe(after) : [];
      if (JSON.stringify(eram) === JSON.stringify(sao) || !recontagem.contou(local, colecao, id)) return;
      somar(local, [...eram.map(([soma, quando, valor]): Parcela => [soma, quando, -valor]), ...sao]);
    });
  }

  function somar(local: string, parcelas: Parcela[]): void {
    const fuso = fusoDoLocal(documents, local);
    const comData = parcelas.filter(([, quando]) => quando instanceof Date);
    for (const [dia, doDia] of Map.groupBy(comData, ([, quando]) => diaEm(quando!, fuso))) {
      somarNoDia(`locais/${local}/${DIAS}/${dia}`, momentoDe(dia, '00:00', fuso), doDia);
    }
  }

  function somarNoDia(caminho: string, dia: Date, parcelas: Parcela[]): void {
    const somas: SomasDoDia = { ...documents.get<SomasDoDia>(caminho) };
    for (const [soma, , valor] of parcelas) somas[soma] = (centavos(somas[soma]) + valor) / 100;
    const { totalPedidosPagos, recebimentosRealizados, pagamentosRealizados } = somas;
    const entrou = centavos(totalPedidosPagos) + centavos(recebimentosRealizados);
    documents.set(caminho, { ...somas, dia, resultadoPago: (entrou - centavos(pagamentosRealizados)) / 100 });
  }
}

function doPedido(pedido: Stored<Pedido>): Parcela[] {
  const { status, pago, data_hora, data_quitacao, valor_total, partesPagas } = pedido;
  if (status !== StatusPedido.finalizado) return [];
  const valor = centavos(valor_total);
  const aPrazo = vendidoAPrazo(pedido);
  const divida = aPrazo ? centavos(faltaPagar({ valor_total, partesPagas })) : 0;
  const parcelas: Parcela[] = [['totalPedidos', data_hora, valor]];
  if (pago) parcelas.push(['vendasPagas', data_hora, valor]);
  if (pago || aPrazo) parcelas.push(['totalPedidosPagos', data_hora, valor - divida]);
  if (pago && divida) {
    const quando = data_quitacao ?? data_hora;
    parcelas.push(['totalPedidosPagos', quando, divida], ['dividasPagas', quando, divida]);
  }
  return parcelas;
}

function daReceita(receita: Stored<Receita>): Parcela[] {
  const { formaPagamento, dataCredito, dataPagamento } = receita;
  // The date stays when another way to pay is chosen.
  const creditada = getTipoCartao(formaPagamento) ? dataCredito : null;
  return daConta(receita, creditada ?? dataPagamento, {
    previsto: 'recebimentosPrevistos',
    realizado: 'recebimentosRealizados',
    competencia: 'outrasReceitas',
  });
}

function daDespesa(despesa: Stored<Despesa>): Parcela[] {
  const grupo = despesa.categoria?.grupoDRE ?? '';
  return daConta(despesa, despesa.dataPagamento, {
    previsto: 'pagamentosPrevistos',
    realizado: 'pagamentosRealizados',
    competencia: Object.hasOwn(GrupoDRE, grupo) ? (grupo as keyof typeof GrupoDRE) : undefined,
  });
}

function daConta(
  { status, valor, dataCompetencia, dataVencimento }: Stored<Receita | Despesa>,
  moveu: Date | null | undefined,
  somas: { previsto: keyof SomasDoDia; realizado: keyof SomasDoDia; competencia: keyof SomasDoDia | undefined },
): Parcela[] {
  if (status === StatusFinanceiro.cancelado) return [];
  const parcelas: Parcela[] = [[somas.previsto, dataVencimento, centavos(valor)]];
  // A date of payment may stand there before anything was paid.
  if (status === StatusFinanceiro.pago) parcelas.push([somas.realizado, moveu ?? dataVencimento, centavos(valor)]);
  if (somas.competencia) parcelas.push([somas.competencia, dataCompetencia ?? dataVencimento, centavos(valor)]);
  return parcelas;
}
