import { FormaPagamentoTipo, type Local } from '../../../core/business-document/local';

const { dinheiro, maquininha, online, pix } = FormaPagamentoTipo;

/** The ways to pay among which the business chooses; in the app only once an acquirer takes the money. */
export function formasQuePodeAceitar({ adquirentesAtivas }: Pick<Local, 'adquirentesAtivas'>): FormaPagamentoTipo[] {
  return [dinheiro, pix, maquininha, ...(temAdquirente({ adquirentesAtivas }) ? [online] : [])];
}

export function temAdquirente({ adquirentesAtivas: ativas }: Pick<Local, 'adquirentesAtivas'>): boolean {
  return Boolean(ativas?.credito || ativas?.debito || ativas?.pix || ativas?.alimentacao || ativas?.refeicao);
}
