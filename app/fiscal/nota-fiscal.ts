import type { Timestamp } from 'firebase/firestore';
import type { NotaFiscalProduto } from '../catalog/nota-fiscal-produto';
import type { Produto } from '../catalog/produto';
import type { Endereco } from '../core/business-document/endereco';

export const TipoNotaFiscal = {
  /** Of a sale to a consumer. */
  nfce: 'NFC-e',
  /** Of goods, also to companies. */
  nfe: 'NF-e',
} as const;
export type TipoNotaFiscal = (typeof TipoNotaFiscal)[keyof typeof TipoNotaFiscal];

export const StatusNotaFiscal = {
  /** Written by hand, and not sent yet. */
  rascunho: 'rascunho',
  pendente: 'pendente',
  /** On its way to the fiscal provider. */
  emitindo: 'emitindo',
  /** The tax authority has not answered yet. */
  processando: 'processando_autorizacao',
  autorizado: 'autorizado',
  erro: 'erro_autorizacao',
  cancelado: 'cancelado',
} as const;

/** A fiscal receipt (`notas_fiscais`). The staff writes drafts; everything else is the back end's. Amounts are in reais. */
export interface NotaFiscal {
  id?: string;
  /** Missing on a receipt that was written by hand. */
  pedidoId?: string | null;
  /** The number by which people know that order. */
  numeroPedido?: number | null;
  /** One of `StatusNotaFiscal`. */
  status?: string | null;
  tipoNotaFiscal?: TipoNotaFiscal;
  /** Sold on the premises, or delivered. */
  tipo?: 'presencial' | 'entrega' | null;

  /** The fiscal provider knows it by this. */
  referencia?: string | null;
  statusSefaz?: string | null;
  /** What the tax authority says about it. */
  msgSefaz?: string | null;
  /** Under this key the tax authority knows it. */
  chaveNfe?: string | null;
  /** Address of the printable receipt. */
  caminhoDanfe?: string | null;
  /** When it was last sent; of a draft, when it was written. */
  dataEmissao?: Timestamp | null;
  dataCancelamento?: Timestamp | null;
  serie?: string | number | null;
  numero?: string | number | null;
  /** It never went to the tax authority in earnest. */
  teste?: boolean | null;
  /** Issued while the tax authority could not be reached, and whether that has heard of it since. */
  contingencia?: boolean | null;
  contingenciaEfetiva?: boolean | null;

  total: number;
  desconto?: number | null;
  valorEntrega?: number | null;
  formaPagamento?: string | null;
  /** "Crédito Visa" */
  tipoCartao?: string | null;
  atendente?: { uid: string; nome: string } | null;

  /** 1 within the state, 2 between states, 3 with another country. */
  localOperacao?: number;
  /** 1 normal, 2 complementary, 3 adjustment, 4 return. */
  finalidadeEmissao?: number;
  /** 0 buys to sell on, 1 for himself. */
  consumidorFinal?: number;

  cliente?: ClienteNotaFiscal | null;
  endereco?: Endereco | null;
  produtos: ItemNotaFiscal[];
}

export interface ClienteNotaFiscal {
  /** Account of an app user, or `id` of a customer registered by the staff. */
  uid?: string | null;
  id?: string | null;
  nome?: string | null;
  celular?: string | null;
  email?: string | null;
  cpfCnpj?: string | null;
  /** 1 pays ICMS, 2 is exempt from the registration, 9 does not pay it. */
  indicadorEstadual: number;
  inscricaoEstadual?: string | null;
}

/** One line. `valor` is the whole line, after its part of a surcharge. */
export interface ItemNotaFiscal {
  id?: string | null;
  /** Units, or for a product sold by weight the `peso` in kg. */
  qnt?: number;
  peso?: number;
  valor: number;
  /** Its part of the receipt's discount, never stored. */
  desconto?: number;
  produto: ProdutoDaNota;
}

export interface ProdutoDaNota extends Partial<Pick<Produto, 'categoria' | 'codigoInterno' | 'medida'>> {
  id: string;
  nome: string;
  preco: string | number | null;
  minPeso?: number | null;
  maxPeso?: number | null;
  /** The codes with which it was issued. */
  notaFiscal?: NotaFiscalProduto | null;
}

/** What the back end says about a receipt that it was asked for. */
export interface RespostaNotaFiscal {
  msg?: string;
  notaFiscal?: NotaFiscal;
}

/** It was sent, and the answer will come by itself. */
export function emAndamento(status: string | null | undefined): boolean {
  return status === StatusNotaFiscal.emitindo || status === StatusNotaFiscal.processando;
}

/** It was never issued, so it can be sent, sent again, or deleted. */
export function podeReenviar({ status }: Pick<NotaFiscal, 'status'>): boolean {
  return !emAndamento(status) && status !== StatusNotaFiscal.autorizado && status !== StatusNotaFiscal.cancelado;
}
