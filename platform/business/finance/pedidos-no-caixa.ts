import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { TipoLancamento, type Lancamento } from '../../../app/finance/lancamento';
import { rotuloComNomes, rotuloDoPedido } from '../../../app/finance/movimentacoes';
import { recebidoNaLoja, recebimentos, vendidoAPrazo, type Recebimento } from '../../../app/orders/record/recebimentos';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { porForma } from '../../../app/orders/record/por-forma';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Found } from '../frame/documents';
import type { Data, Stored } from '../frame/plain-values';
import { terminou } from '../orders/terminou';
import { assinar, caixaAberto, ultimoCaixa } from './caixa-financeiro';
import { somar, totalDaForma } from './totais-do-caixa';

type Forma = Recebimento['fp'];
type Linha = Omit<Lancamento, 'id'>;
/** So many cents more in that way, or less. */
type Diferenca = [Forma, number];

const SEM_FORMA = 'Não informado';
/** Entries for the next register that opens. */
const ESPERAM = 'esperam-pelo-caixa/';

/**
 * Brings the money of orders into the cash register that is open at that moment, or else into the one that was closed last:
 * the next one begins with what is in the drawer then. An order belongs to the register that first took money for it. What
 * changes later, such as a cancelled order's money that goes back, is an entry of the register of that moment.
 *
 * While none is open, the staff finishes no order, nor takes cash for a debt. A debt that is paid by PIX or card at any hour
 * stands in the next register.
 */
export function pedidosNoCaixa({ documents, duties, equipe, memory }: Business): void {
  duties.keep('pedidos', ['caixaFinanceiroId', 'recebidoNoCaixa']);

  // This is when all that was paid has to be in a register. Later on, none would take it any more.
  duties.refuse<Pedido>('pedidos', ({ before, after, byClient, local }) => {
    const { dinheiro } = FormaPagamentoTipo;
    const recebeuDivida = before && pagouDivida(before, after) && (after?.fpDaDivida ?? dinheiro) === dinheiro;
    if (!byClient || !(terminou(before, after) || recebeuDivida)) return;
    if (usaCaixa(local) && !caixaAberto(documents, local)) throw new Recusa('O caixa está fechado.');
  });

  duties.follow<CaixaFinanceiro>('caixas_financeiro', ({ before, id, local }) => {
    for (const chave of before ? [] : memory.keys(`${ESPERAM}${local}/`)) {
      for (const linha of memory.get<Linha[]>(chave)!) lancar(local, id, linha);
      memory.remove(chave);
    }
  });

  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, local, path } = change;
    if (before?.caixaFinanceiroId && !after) guardarLinhas(local, before);
    // What was sold on credit before there was a register is in none of them until it is paid.
    if (before && (before.caixaFinanceiroId || pagouDivida(before, after))) return lancarDiferenca(change, before);
    if (!after || after.caixaFinanceiroId || !recebeu(before, after)) return;
    // What was paid in the app before the shop opens is a sale of that evening.
    const caixa =
      terminou(before, after) || recebidoNaLoja(after) ? caixaDaGaveta(local) : caixaAberto(documents, local);
    if (!caixa) return;
    const recebidoNoCaixa = recebimentos(after);
    documents.update(path, { caixaFinanceiroId: caixa.id, recebidoNoCaixa });
    somar(documents, caminhoDo(local, caixa.id), parcelas(recebidoNoCaixa, 1));
  });

  /** Enters what a changed order brings or gives back. */
  function lancarDiferenca(change: DocumentChange<Pedido>, before: Stored<Pedido>): void {
    const { after, local } = change;
    const linhas = diferencas(before, after).map((diferenca) => linhaDa(diferenca, change, before));
    const quitou = pagouDivida(before, after);
    const caixa = quitou ? caixaAberto(documents, local) : caixaDaGaveta(local);
    if (caixa) for (const linha of linhas) lancar(local, caixa.id, linha);
    else if (quitou && usaCaixa(local)) memory.set(`${ESPERAM}${local}/${documents.newId()}`, linhas);
  }

  function linhaDa([fp, valor]: Diferenca, change: DocumentChange<Pedido>, before: Stored<Pedido>): Linha {
    const { after } = change;
    const pedido = rotuloDoPedido(before);
    const venda = terminou(before, after) && after.aReceber ? rotuloComNomes(after) : pedido;
    const entrada = pagouDivida(before, after) ? `Venda a prazo paga: ${pedido}` : venda;
    const entrou = valor > 0;
    return {
      tipo: entrou ? TipoLancamento.pedido : TipoLancamento.saida,
      valor: Math.abs(valor) / 100,
      observacao: assinar(equipe, change, entrou ? entrada : `Estorno: ${pedido}`),
      formaPagamento: fp ?? SEM_FORMA,
    };
  }

  /** The drawer is that of the last register until the next one opens. What it takes and gives back at night is counted then. */
  function caixaDaGaveta(local: string): Found<CaixaFinanceiro> | undefined {
    return usaCaixa(local) ? ultimoCaixa(documents, local) : caixaAberto(documents, local);
  }

  function usaCaixa(local: string): boolean {
    const { ativado, ativadoCaixa } = documents.get<Local>(`locais/${local}`)?.config?.financeiroConfig ?? {};
    return Boolean(ativado && ativadoCaixa);
  }

  /** An order that is deleted leaves the list of its register. What it had brought stays there, as entries, and who took it. */
  function guardarLinhas(local: string, pedido: Stored<Pedido>): void {
    const caixa = pedido.caixaFinanceiroId!;
    const recebido = pedido.recebidoNoCaixa ?? [];
    somar(documents, caminhoDo(local, caixa), parcelas(recebido, -1));
    for (const { fp, valor } of recebido) {
      const observacao = rotuloComNomes(pedido);
      const linha = { tipo: TipoLancamento.pedido, valor, observacao, formaPagamento: fp ?? SEM_FORMA };
      lancar(local, caixa, linha, { dataHora: pedido.data_insercao });
    }
  }

  function lancar(local: string, caixa: string, lancamento: Linha, outros: Data = {}): void {
    const id = documents.newId();
    documents.set(`${caminhoDo(local, caixa)}/lancamentos/${id}`, { id, ...lancamento, ...outros });
  }
}

function diferencas(before: Stored<Pedido>, after: Stored<Pedido> | undefined): Diferenca[] {
  const eram = porForma(recebimentos(before));
  const sao = porForma(after ? recebimentos(after) : depoisDeExcluido(before));
  return [...new Set([...eram.keys(), ...sao.keys()])]
    .map((fp): Diferenca => [fp, (sao.get(fp) ?? 0) - (eram.get(fp) ?? 0)])
    .filter(([, valor]) => valor);
}

/**
 * Whoever deletes a finished order only tidies up: its money stays. What was paid in the app is given back, and what was
 * still owed nobody owes any more.
 */
function depoisDeExcluido(pedido: Stored<Pedido>): Recebimento[] {
  if (pedido.status !== StatusPedido.finalizado) return [];
  const perdido = pedido.pago ? undefined : FormaPagamentoTipo.prazo;
  return recebimentos(pedido).filter(({ fp }) => !pagaPeloApp(fp) && fp !== perdido);
}

/** The customer has come to pay what he owed for it. */
export function pagouDivida(before: Stored<Pedido>, after: Stored<Pedido> | undefined): boolean {
  return vendidoAPrazo(before) && !before.pago && Boolean(after?.pago);
}

/** An order is booked when money comes in for it, or else when it is finished. */
function recebeu(before: Stored<Pedido> | undefined, after: Stored<Pedido>): boolean {
  const [tinha, tem] = [before ? recebimentos(before) : [], recebimentos(after)].map((recebidos) =>
    recebidos.reduce((soma, { valor }) => soma + centavos(valor), 0),
  ) as [number, number];
  return tem > tinha || (tem > 0 && terminou(before, after));
}

function parcelas(recebido: Recebimento[], sinal: number): Parameters<typeof somar>[2] {
  return recebido.map(({ fp, valor }) => [totalDaForma(fp), sinal * centavos(valor)]);
}

function caminhoDo(local: string, caixa: string): string {
  return `locais/${local}/caixas_financeiro/${caixa}`;
}
