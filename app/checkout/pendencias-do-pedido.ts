import { temEndereco } from '../core/business-document/endereco';
import { FormaPagamentoTipo, type Local } from '../core/business-document/local';
import { cpfCnpjValido } from '../core/forms/cpf-cnpj';
import { TipoPedido, type Pedido } from '../orders/record/pedido';
import { trocoInvalido } from '../orders/record/troco';
import { cartoesDaMaquininha, chavesPix } from '../payment/formas-de-pagamento';
import { conferirPessoas } from './conferir-pessoas';
import { pedidoGratis } from './total-do-pedido';

export const EtapaPedido = { tipo: 'tipo', anonimo: 'anonimo', entrega: 'entrega', pagamento: 'pagamento' } as const;
export type EtapaPedido = (typeof EtapaPedido)[keyof typeof EtapaPedido];

/** Whatever a customer is asked for. */
export type CampoPedido =
  | 'tipo'
  | 'nome'
  | 'celular'
  | 'endereco'
  | 'enderecoRetirar'
  | 'dataAgendamento'
  | 'agendamento'
  | 'qntPessoas'
  | 'fp'
  | 'troco'
  | 'tipoCartao'
  | 'chavePix'
  | 'cartaoPagamento'
  | 'cpfCnpj'
  | 'cvv'
  | 'document';

export type Falta = 'required' | 'minlength' | 'min' | 'max' | 'invalid';
export type Pendencias = Partial<Record<CampoPedido, Falta>>;

const CAMPOS_DA_ETAPA: Record<EtapaPedido, CampoPedido[]> = {
  tipo: ['tipo'],
  anonimo: ['nome', 'celular'],
  entrega: ['endereco', 'enderecoRetirar', 'dataAgendamento', 'agendamento', 'qntPessoas'],
  // The other two are checked with the whole order.
  pagamento: ['fp', 'troco', 'tipoCartao', 'chavePix', 'cartaoPagamento', 'cpfCnpj'],
};

/** What the screen knows besides the order itself. */
export interface Situacao {
  local: Local | null | undefined;
  /** What a customer without an account has told about himself. */
  anonimo?: { nome?: string | null; celular?: string | null; nomeCompleto: boolean };
  /** The business has several pickup places. */
  escolheLocalRetirar: boolean;
  /** The slots belong to a day that has to be chosen first, which this is. */
  escolheDia: boolean;
  dia: string | null;
  pedeQntPessoas: boolean;
  /** Undefined where they are not asked for. */
  cvv?: string;
  document?: string;
  agora: number;
}

/** What is still missing or wrong before the order can be placed. */
export function pendenciasDoPedido(pedido: Pedido, situacao: Situacao): Pendencias {
  const achadas = {
    tipo: pedido.tipo === TipoPedido.entregar || pedido.tipo === TipoPedido.levar ? undefined : 'required',
    ...daPessoa(situacao),
    ...daEntrega(pedido, situacao),
    ...doPagamento(pedido, situacao),
  } satisfies { [Campo in CampoPedido]?: Falta };
  return Object.fromEntries(Object.entries(achadas).filter(([, falta]) => falta));
}

export function faltasDaEtapa(pendencias: Pendencias, etapa: EtapaPedido): CampoPedido[] {
  return CAMPOS_DA_ETAPA[etapa].filter((campo) => pendencias[campo]);
}

function daPessoa({ anonimo }: Situacao): Pendencias {
  if (!anonimo) return {};
  const { nome, celular, nomeCompleto } = anonimo;
  return { nome: texto(nome, 4) ?? (nomeCompleto ? undefined : 'invalid'), celular: texto(celular, 14) };
}

function daEntrega(pedido: Pedido, situacao: Situacao): Pendencias {
  const { tipo, agendado, agendamento, qntPessoas } = pedido;
  const { escolheLocalRetirar, escolheDia, dia, pedeQntPessoas, agora } = situacao;
  const vagaVale = agendamento && agendamento.termino.toMillis() > agora;
  return {
    endereco: exigir(tipo === TipoPedido.entregar, temEndereco(pedido.endereco_entrega)),
    enderecoRetirar: exigir(tipo === TipoPedido.levar && escolheLocalRetirar, pedido.enderecoRetirar),
    dataAgendamento: exigir(agendado && escolheDia && !vagaVale, dia),
    agendamento: exigir(agendado, vagaVale),
    qntPessoas: pedeQntPessoas ? conferirPessoas(qntPessoas) : undefined,
  };
}

function doPagamento(pedido: Pedido, { local, cvv, document }: Situacao): Pendencias {
  const { forma_pagamento: forma, cliente } = pedido;
  const { maquininha, online, pix } = FormaPagamentoTipo;
  const documentos = {
    cpfCnpj: exigir(Boolean(local?.config?.cpfObrigatorioPedido), cliente?.cpfCnpj) ?? documento(cliente?.cpfCnpj),
  };
  if (pedidoGratis(pedido)) return documentos;
  return {
    ...documentos,
    fp: exigir(true, forma),
    troco: trocoInvalido(pedido) ? 'min' : undefined,
    // Of a business that has not said which, a customer cannot choose any.
    tipoCartao: exigir(forma === maquininha && cartoesDaMaquininha(local ?? {}).length > 0, pedido.tipoCartao),
    chavePix: exigir(forma === pix && chavesPix(local ?? {}).length > 0, pedido.chavePix),
    cartaoPagamento: exigir(forma === online, pedido.cartaoPagamento),
    cvv: exigir(cvv !== undefined, cvv),
    document: exigir(document !== undefined, document) ?? documento(document),
  };
}

function exigir(exigido: boolean | null | undefined, valor: unknown): Falta | undefined {
  return exigido && !valor ? 'required' : undefined;
}

function texto(valor: string | null | undefined, minimo: number): Falta | undefined {
  if (!valor?.trim()) return 'required';
  return valor.length < minimo ? 'minlength' : undefined;
}

/** A number that is still being typed is not wrong yet. */
function documento(valor: string | null | undefined): Falta | undefined {
  return valor && valor.length >= 14 && !cpfCnpjValido(valor) ? 'invalid' : undefined;
}
