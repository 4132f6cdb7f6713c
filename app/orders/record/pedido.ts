import type { Timestamp } from 'firebase/firestore';
import type { Endereco } from '../../core/business-document/endereco';
import type { FormaPagamentoTipo } from '../../core/business-document/local';
import type { AparelhoDoCliente } from '../../core/device/aparelho-do-navegador';
import type { EnderecoRetirar } from '../../delivery/endereco-retirar';
import type { Recebimento } from './recebimentos';
import type { Entregador } from '../deliverers/entregador';
import type { ProdutoPedido } from './produto-pedido';

export const StatusPedido = {
  /** Being built by the customer; not yet sent to the business. */
  emCadastro: 'Em cadastro',
  novo: 'Novo',
  confirmado: 'Confirmado',
  andamento: 'Em andamento',
  entregando: 'Saiu para entrega',
  prontoRetirar: 'Pronto para retirar',
  /** Waiting for an automatic PIX payment. */
  aguardandoPagamento: 'Aguardando pagamento',
  finalizado: 'Finalizado',
  rejeitado: 'Rejeitado',
  cancelado: 'Cancelado',
  /** The customer asked to finish a dine-in order. */
  finalizadoCliente: 'Cliente quer finalizar',
  agendado: 'Agendado',
  /** Only in filters, never stored. */
  todos: 'Todos',
} as const;
export type StatusPedido = (typeof StatusPedido)[keyof typeof StatusPedido];

/** Nothing was sold in the end. */
export const SEM_VENDA: readonly (string | null)[] = [StatusPedido.cancelado, StatusPedido.rejeitado];

export const TipoPedido = {
  /** Not chosen yet; in questions about time slots, every type. */
  indefinido: 'Qualquer',
  consumir: 'Consumir',
  entregar: 'Entregar',
  levar: 'Levar',
} as const;
export type TipoPedido = (typeof TipoPedido)[keyof typeof TipoPedido];

/** How the delivery fee was found; null when the normal rules gave it. */
export const StatusEntrega = {
  gratis: 'gratis',
  /** The neighbourhood has no fee yet: the business must confirm the delivery. */
  novoBairro: 'novoBairro',
  /** The business confirmed such a delivery. */
  novoOk: 'novoOk',
  /** Beyond the largest delivery distance: the business must confirm. */
  distanciaMaior: 'distanciaMaior',
} as const;
export type StatusEntrega = (typeof StatusEntrega)[keyof typeof StatusEntrega];

export const NomeAdquirente = {
  cielo: 'Cielo',
  mercadoPago: 'MercadoPago',
  pagarMe: 'Pagar.me',
} as const;
export type NomeAdquirente = (typeof NomeAdquirente)[keyof typeof NomeAdquirente];

/**
 * An order (`pedidos`). Amounts are in reais. The members without a question mark are those that every new order has;
 * the others appear when somebody sets them.
 */
export interface Pedido {
  id?: string;
  /** Schema of the document. */
  versao?: 1;
  tipo?: TipoPedido | null;
  status: StatusPedido | null;
  /** The customer placed it in the app; false when the staff entered it. */
  cliente_solicitou: boolean;
  /** The customer as known when ordering. */
  cliente?: ClientePedido | null;
  /** Member of the staff who entered it, or was the last to decide something about it. */
  atendente: { uid: string; nome: string } | null;
  /** The names of all who did, the first one first. Kept by the back end. */
  atendentes?: string[];
  /** The staff has had it printed, and what a printer says is made. Kept by the back end. */
  impresso?: boolean;
  /** Its tickets. Kept by the back end. */
  impressoes?: ImpressaoDoPedido[];
  /** What was taken off the bill, and what others have put onto it. Kept by the back end. */
  retiradas?: RetiradaDoPedido[];
  /** What the staff has written over. Kept by the back end. */
  correcoes?: CorrecaoDoPedido[];
  /** Pickup at the counter, known by a name only. */
  levarSimples?: boolean;
  /** The customer himself cancelled it. */
  cli_cancelou?: boolean;
  /** Start of the shift that it belongs to, not the time of ordering. */
  data_hora?: Timestamp | null;
  observacoes?: string | null;
  numero_mesa: number | string | null;
  qntPessoas: number | null;

  /** Only for orders of type "Entregar". */
  endereco_entrega: Endereco | null;
  /** The pickup place chosen, when the business has several. */
  enderecoRetirar?: EnderecoRetirar | null;
  valor_entrega: number;
  st_entrega: StatusEntrega | null;
  entregador?: Entregador | null;
  /** The deliverer has handed it over. */
  entregou?: boolean;

  agendado: boolean;
  /** The time slot chosen; `agendamento` in it is true once it is booked. */
  agendamento?: VagaDoPedido | null;
  /** Start and end of that slot, "HH:mm". */
  previsao?: { min: string; max: string } | null;

  produtos: ProdutoPedido[];
  /** With fee and surcharge, after discounts. */
  valor_total: number;
  /** The surcharge in `valorAcrescimo` was typed in reais; off, in percent. */
  acrescimoReais: boolean;
  valorAcrescimo: number;
  /** Surcharge and discount by the staff, in reais. */
  acrescimo?: number | null;
  descontoEquipe?: number | null;
  /** Discount by a coupon, in reais. */
  cupom?: number | null;
  cupomId?: string | null;
  /** The names of those of the staff who have made the coupon, or changed it before it was used. Kept by the back end. */
  autoresDoCupom?: string[];
  /** Loyalty: discount used on this order, in reais, and points that it earns. */
  desc?: number | null;
  pontos?: number | null;

  /** Null while none is chosen, and when `formasPagamento` splits the payment. */
  forma_pagamento: FormaPagamentoTipo | null;
  formasPagamento?: FormaPagamentoPedido[] | null;
  /** What was paid before something was added to the order, in the ways in which it was. */
  partesPagas?: FormaPagamentoPedido[] | null;
  /** How the customer has paid what he owed for it, where the cash register has to know. */
  fpDaDivida?: FormaPagamentoTipo | null;
  /** And when; given by the back end. */
  data_quitacao?: Timestamp | null;
  /** Kind and brand of the card for the terminal, "Crédito Visa". */
  tipoCartao: string | null;
  chavePix?: string | null;
  /** Cash that the customer will hand over, as typed, and the change due. */
  troco: string | number | null;
  troco_do_cliente: number | null;
  pago: boolean;
  /** The names of those of the staff who have taken the money. Kept by the back end. */
  quemRecebeu?: string[];
  /** Those who have sold it on credit. Kept by the back end. */
  quemVendeuAPrazo?: string[];
  /** Card of an online payment. */
  cartaoPagamento?: CartaoDoPedido | null;
  /** Acquirer of an automatic PIX, and what the order becomes once that is paid: new, or scheduled. */
  adquirentePix?: string | null;
  pendenteNovo?: boolean;
  pendenteAgendamento?: boolean;

  // Given by the back end.
  numero?: number;
  data_insercao?: Timestamp;
  data_confirmacao?: Timestamp;
  data_producao?: Timestamp;
  data_entrega?: Timestamp;
  dataRetirar?: Timestamp;
  data_finalizado?: Timestamp;
  data_rejeitado?: Timestamp;
  data_cancelado?: Timestamp;
  /** Picture of the QR code, and the code to copy. */
  pixOnline?: { qrcode: string; chave: string } | null;
  /** The cash register that took its money first, and what came in then. Later changes are entries of their own. */
  caixaFinanceiroId?: string | null;
  recebidoNoCaixa?: Recebimento[] | null;
  /** What nobody had paid yet when the end of its shift has finished it. It may still be on its way. */
  aReceber?: number;
  /** The name of whoever had that done, or done sooner; none when the shift ended as always. */
  quemFinalizou?: string;
  /** When somebody last took it a step further, or changed what is on it. */
  ultimoPasso?: Timestamp;
  /** It has been an order of a table, and one of another kind. */
  mudouDeMesa?: boolean;
  notaFiscal?: { id?: string; emitida?: boolean; cancelada?: boolean } | null;
}

export function novoPedido(): Pedido {
  return {
    valor_total: 0,
    tipoCartao: null,
    numero_mesa: null,
    forma_pagamento: null,
    troco: null,
    troco_do_cliente: null,
    pago: false,
    cliente_solicitou: false,
    status: null,
    endereco_entrega: null,
    produtos: [],
    valor_entrega: 0,
    atendente: null,
    st_entrega: null,
    qntPessoas: null,
    agendado: false,
    acrescimoReais: false,
    valorAcrescimo: 0,
  };
}

/** Older orders know the last one only. */
export function nomesDosAtendentes(pedido: Pick<Pedido, 'atendente' | 'atendentes'> | undefined): string[] {
  return pedido?.atendentes ?? (pedido?.atendente?.nome ? [pedido.atendente.nome] : []);
}

/** What somebody has done to an order. */
export interface AnotacaoDoPedido {
  nome: string;
  data: Timestamp;
  /** Where the list has become long: how often. Amounts are those of all times, and the rest is that of the first one. */
  vezes?: number;
}

/** Who has taken something off the bill, or put something onto that of a colleague, and what it was before and after that. */
export interface RetiradaDoPedido extends AnotacaoDoPedido {
  de: number;
  para: number;
}

/** Who has put something else in the place of what an order said, and what that was; an empty text where it was nothing. */
export interface CorrecaoDoPedido extends AnotacaoDoPedido {
  oQue: 'status' | 'tipo' | 'mesa' | 'servico' | 'cliente' | 'endereco' | 'entregador' | 'pagamento' | 'observacao';
  era: string;
}

/** Who has asked for tickets, for which table, and what the order cost then. */
export interface ImpressaoDoPedido extends AnotacaoDoPedido {
  mesa: number | string | null;
  total: number;
  /** At a table it had only what no ticket had before. */
  soNovos: boolean;
  /** The printer of each copy. */
  impressoras: string[];
}

export interface ClientePedido {
  /** Account of an app user, or `id` of a customer registered by the staff. */
  uid?: string;
  id?: string;
  nome?: string | null;
  celular?: string | null;
  email?: string | null;
  cpfCnpj?: string | null;
  /** The document was copied from his account, and not typed for the receipt, or taken off it. */
  cpfCnpjDaConta?: boolean;
  anonimo?: boolean;
  /** Where an anonymous customer is told how the order is going. */
  tokenNotificacao?: string | null;
  device?: AparelhoDoCliente;
}

/** One part of a split payment. */
export interface FormaPagamentoPedido {
  id?: string;
  fp: FormaPagamentoTipo;
  valor: number;
  tipoCartao?: string | null;
  chavePix?: string | null;
  percentual?: number | null;
}

/** Copy of the saved card that the customer pays with. */
export interface CartaoDoPedido {
  id: string;
  tipo: 'CREDITO' | 'DEBITO' | 'VOUCHER';
  token?: string | null;
  descricao?: string | null;
  nome?: string | null;
  dataVencimento?: string | null;
  adquirenteId?: string | null;
  /** Why the payment failed, told to the customer. */
  erro?: string | null;
}

/** Copy of the time slot that the order was placed for. */
export interface VagaDoPedido {
  id?: string;
  inicio: Timestamp;
  termino: Timestamp;
  agendamento?: boolean;
  maximo?: { entregas: number; retiradas: number };
}

export const StatusPagamento = {
  pendente: 'PENDENTE',
  confirmado: 'CONFIRMADO',
  estornado: 'ESTORNADO',
  recusado: 'RECUSADO',
  falha: 'FALHA',
  naoAutorizado: 'NAO_AUTORIZADO',
} as const;
export type StatusPagamento = (typeof StatusPagamento)[keyof typeof StatusPagamento];

/** An attempt to pay an order in the app (`pagamentos`), kept by the back end. The latest one counts. */
export interface Pagamento {
  /** Id of the order. */
  pedido: string;
  dataPagamento: Timestamp;
  status: StatusPagamento;
  /** What was asked for, in reais, less what has gone back of it since. */
  valor: number;
  /** So much of it has gone back to the customer, in reais, because the order had become cheaper. */
  devolvido?: number;
}
