import { FormaPagamentoTipo, type Local, type TipoCartao } from '../core/business-document/local';

const { online, pix, pixOnline, prazo } = FormaPagamentoTipo;

/** Which payments work at the moment. */
export interface Disponiveis {
  /** An acquirer takes cards, or an automatic PIX, in the app. */
  cartao: boolean;
  pix: boolean;
  /** This customer may buy on credit. */
  prazo: boolean;
}

/** The ways to pay that a customer is offered, in the order that the business gave them. */
export function formasDePagamento(
  { fps, adquirentesAtivas }: Pick<Local, 'fps' | 'adquirentesAtivas'>,
  disponiveis: Disponiveis,
): FormaPagamentoTipo[] {
  const oferecidas = (fps ?? []).flatMap((forma) => {
    if (forma !== online) return forma;
    return [...(disponiveis.cartao ? [online] : []), ...(disponiveis.pix ? [pixOnline] : [])];
  });
  // Where PIX payments are confirmed by themselves, nobody has to check a key's account.
  const semChave = oferecidas.includes(pixOnline) || Boolean(adquirentesAtivas?.pix);
  return [...oferecidas.filter((forma) => forma !== pix || !semChave), ...(disponiveis.prazo ? [prazo] : [])];
}

/** What the card terminal takes, each kind with each of its brands: "Crédito Visa". */
export function cartoesDaMaquininha({ cartoes, tipoCartoes }: Pick<Local, 'cartoes' | 'tipoCartoes'>): string[] {
  return (cartoes ?? []).flatMap((tipo) => bandeirasDo(tipo, tipoCartoes).map((bandeira) => `${tipo} ${bandeira}`));
}

/** Older entries are the bare name. */
function bandeirasDo(tipo: TipoCartao, tipoCartoes: Local['tipoCartoes']): string[] {
  const bandeiras: ({ nome: string } | string)[] = tipoCartoes?.find((um) => um.tipo === tipo)?.bandeiras ?? [];
  return bandeiras.map((bandeira) => (typeof bandeira === 'string' ? bandeira : bandeira.nome));
}

export function chavesPix({ chavesPix: chaves }: Pick<Local, 'chavesPix'>): string[] {
  return (chaves ?? []).map((chave) => (typeof chave === 'string' ? chave : chave.chave));
}
