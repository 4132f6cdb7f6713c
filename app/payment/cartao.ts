import type { Endereco } from '../core/business-document/endereco';
import type { Local } from '../core/business-document/local';
import type { CartaoDoPedido } from '../orders/record/pedido';
import type { TipoAdquirente } from './adquirente';

export type TipoCartao = CartaoDoPedido['tipo'];

/** A card that a customer keeps with an acquirer: `usuarios/{uid}/cartoes/{id}`. The back end writes it. */
export interface Cartao {
  id: string;
  tipo: TipoCartao;
  /** The acquirer that holds it. */
  adquirenteId: string;
  bandeira?: string | null;
  /** "**** 1234" */
  mascara: string;
  /** Name printed on the card. */
  nome: string;
  /** "MM/YYYY" */
  dataVencimento: string;
  token?: string | null;
  /** Who it belongs to. */
  nomeCompleto?: string | null;
  doc?: string | null;
  email?: string | null;
  contato?: string | null;
}

/** A card as it is registered. Number and security code go to the acquirer, and nobody keeps them. */
export interface CartaoNovo extends Omit<Cartao, 'id'> {
  numero: string;
  cvv: string;
  emissorId?: string | null;
  enderecoCobranca: Partial<Endereco>;
}

/** Which active acquirer serves each kind of card. */
export const ADQUIRENTE_DO_CARTAO: Record<TipoCartao, TipoAdquirente> = {
  CREDITO: 'credito',
  DEBITO: 'debito',
  VOUCHER: 'alelo',
};

const ROTULOS: Record<TipoCartao, string> = { CREDITO: 'Crédito', DEBITO: 'Débito', VOUCHER: 'Voucher' };

export function rotuloDoCartao({ tipo }: Pick<Cartao, 'tipo'>): string | undefined {
  return ROTULOS[tipo];
}

/** Kind of payment by which the back end knows a card. */
export function pagamentoDoCartao({ tipo }: Pick<Cartao, 'tipo'>): 'credito' | 'debito' {
  return tipo === 'DEBITO' ? 'debito' : 'credito';
}

/** A card can be used while the acquirer that holds it still serves its kind for the business. */
export function cartaoUtilizavel(
  { tipo, adquirenteId }: Pick<CartaoDoPedido, 'tipo' | 'adquirenteId'>,
  local: Pick<Local, 'adquirentesAtivas'> | null | undefined,
): boolean {
  const ativo = local?.adquirentesAtivas?.[ADQUIRENTE_DO_CARTAO[tipo] ?? ''];
  return Boolean(ativo) && ativo === adquirenteId;
}

/** Whether somebody has registered one card twice. It gets another id each time. */
export function mesmoCartao(a: Cartao, b: Cartao): boolean {
  const campos = ['adquirenteId', 'mascara', 'dataVencimento', 'tipo'] as const;
  return campos.every((campo) => a[campo] === b[campo]);
}

/** The card as the order that it pays names it. */
export function cartaoDoPedido(cartao: Cartao): CartaoDoPedido {
  const { id, tipo, token = null, mascara, bandeira, nome, dataVencimento, adquirenteId } = cartao;
  return { id, tipo, token, descricao: `${mascara} - ${bandeira ?? ''}`, nome, dataVencimento, adquirenteId };
}
