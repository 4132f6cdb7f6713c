import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { TipoLancamento } from '../../../app/finance/lancamento';
import type { Business } from '../../business/business';
import { identificar } from '../pessoas';

/** Stays in the drawer for the next day. */
const PARA_TROCO = 200;

/** Opens the cash register and answers where it is kept. */
export function abrirCaixa(business: Business, local: string): string {
  const { documents } = business;
  const id = documents.newId();
  const caminho = `locais/${local}/caixas_financeiro/${id}`;
  const usuario = identificar(business, 'Ana Ribeiro');
  documents.set(caminho, { id, status: 'aberto', usuario, saldoInicial: PARA_TROCO, observacao: '' });
  return caminho;
}

/** Brings the cash of the day to a safe place first. */
export function fecharCaixa({ documents }: Business, caminho: string): void {
  const valor = documents.get<CaixaFinanceiro>(caminho)!.saldoFinalDinheiro! - PARA_TROCO;
  const id = documents.newId();
  const sangria = { id, tipo: TipoLancamento.sangria, valor, observacao: 'Cofre' };
  if (valor > 0) documents.set(`${caminho}/lancamentos/${id}`, sangria);
  documents.update(caminho, { status: 'fechado' });
}
