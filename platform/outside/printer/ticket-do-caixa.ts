/*
 * Turns a cash register into the lines of a ticket: who opened it and when, the accounts from
 * `resumoDoCaixa`, and the balances at the end. The same layout serves each type of print, whose
 * name becomes the title.
 */
import { dinheiro } from '../../../app/core/dinheiro';
import { dataLegivel } from '../../../app/core/time/calendario';
import { diaEm, horaEm } from '../../../app/core/time/fuso';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { resumoDoCaixa } from '../../../app/finance/resumo-do-caixa';
import type { TipoImpressao } from '../../../app/printing/impressao';
import type { Stored } from '../../business/frame/plain-values';
import { Tamanho, type Linha } from './ticket';

/** What a cash register took in and gave out, to be kept with the money. */
export function ticketDoCaixa(
  tipo: TipoImpressao,
  caixa: Stored<CaixaFinanceiro>,
  { nome, timezone }: { nome?: string; timezone?: string | null },
): Linha[] {
  const { texto: tamanho, destaque } = Tamanho;
  const { usuario, dataHora, dataFechamento, observacao, saldoFinalDinheiro } = caixa;
  const quando = (data: Date) => `${dataLegivel(diaEm(data, timezone))} ${horaEm(data, timezone)}`;
  const contas = resumoDoCaixa(caixa).map(({ nome: texto, valor }) => ({ texto, valor: dinheiro(valor), tamanho }));
  // The last row of the summary is taken off to be printed larger at the very bottom. So
  // `resumoDoCaixa` has to return at least one row, with the final balance last.
  const saldoFinal = contas.pop()!;
  // A register that is still open has no line for its closing, and a remark of nothing but spaces
  // is dropped.
  return [
    { texto: nome ?? '', tamanho },
    { texto: tipo.toUpperCase(), tamanho: destaque, negrito: true },
    { texto: 'Usuário', valor: usuario?.nome ?? '', tamanho, separa: true },
    { texto: 'Abertura', valor: quando(dataHora), tamanho },
    ...(dataFechamento ? [{ texto: 'Fechamento', valor: quando(dataFechamento), tamanho }] : []),
    ...(observacao?.trim() ? [{ texto: observacao.trim(), tamanho }] : []),
    { texto: '', tamanho, separa: true },
    ...contas,
    { texto: 'Saldo (Somente Dinheiro)', valor: dinheiro(saldoFinalDinheiro), tamanho, negrito: true, separa: true },
    { ...saldoFinal, tamanho: destaque, negrito: true },
  ];
}
