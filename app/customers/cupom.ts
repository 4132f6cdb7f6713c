import type { Timestamp } from 'firebase/firestore';
import type { Novo } from '../core/data/colecao';

export const TipoCupom = {
  /** The customer types its code. */
  cupom: 'Cupom',
  /** Every order that meets its rules gets it. At most one is active. */
  auto: 'Automático',
} as const;
export type TipoCupom = (typeof TipoCupom)[keyof typeof TipoCupom];

export const TipoValorCupom = { pct: 'Porcentagem', real: 'Reais' } as const;
export type TipoValorCupom = (typeof TipoValorCupom)[keyof typeof TipoValorCupom];

/** A discount for customers' orders: `cupons_desconto/{id}`. */
export interface Cupom {
  id: string;
  on: boolean;
  tipo: TipoCupom;
  /** Last day on which it can be used, "YYYY-MM-DD". */
  validade: string | null;
  tipoValor: TipoValorCupom;
  /** Per cent, or reais. */
  valorDesconto: number | null;
  /** Smallest total that it applies to. */
  valorMinimo: number | null;
  primeiraCompra: boolean;
  /** Uses by everybody together, and by each customer; 0 is no limit, like null. */
  limiteUso: number | null;
  limiteUsoCliente: number | null;
  /** The discount also applies to the delivery fee. Missing means yes. */
  incluiValorEntrega?: boolean | null;
  /** Customers are told about it, with this text or a standard one. */
  notificacao: boolean;
  msgNotificacao: string | null;
  codigo?: string | null;
  /** Missing means yes. */
  aceitaPromocao?: boolean | null;

  // Kept by the back end.
  qntUtilizado: number;
  cadastro?: Timestamp;
  /** Asks the back end to tell the customers now. */
  notificarDenovo?: boolean;
}

export function novoCupom(): Novo<Cupom> {
  return {
    on: true,
    tipo: TipoCupom.cupom,
    validade: null,
    tipoValor: TipoValorCupom.pct,
    valorDesconto: null,
    valorMinimo: null,
    primeiraCompra: false,
    limiteUso: null,
    limiteUsoCliente: null,
    qntUtilizado: 0,
    incluiValorEntrega: true,
    notificacao: true,
    msgNotificacao: null,
  };
}

/** A use of a coupon in an order: `cupons_desconto/{id}/clientes/{uso}`, written by the back end. */
export interface UtilizacaoCupom {
  uid: string;
  nome: string;
  email: string | null;
  celular: string | null;
  /** Where the order went, if each customer has the coupon only so often. */
  endereco?: string;
  /** The same, however it was written. */
  porta?: string;
  uso: Timestamp;
}
