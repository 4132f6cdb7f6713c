import { temAcessoPedido } from '../accounts/acesso';
import { PermissaoPedido, TipoUsuario, type Usuario } from '../accounts/usuario';
import { recebidoNaLoja } from './record/recebimentos';
import { StatusEntrega, StatusPedido, TipoPedido, type Pedido } from './record/pedido';
import { StatusProduto } from './record/produto-pedido';

/** Who wants to do something with an order. An anonymous customer has no user document. */
export interface Pessoa {
  usuario: Usuario | null | undefined;
  anonimo?: boolean;
}

interface Movimento {
  de: readonly StatusPedido[];
  para: StatusPedido;
  /** What else must hold for the order. */
  se?: (pedido: Pedido) => boolean;
  /** Any of these lets a member of the staff do it; without them it is up to the customer. */
  permissoes?: readonly PermissaoPedido[];
  /** What becomes of every line. */
  linhas?: StatusProduto;
  /** What else is written. */
  grava?: (pedido: Pedido) => Partial<Pedido>;
}

const { emCadastro, novo, agendado, aguardandoPagamento, confirmado, andamento } = StatusPedido;
const { entregando, prontoRetirar, finalizadoCliente, finalizado, cancelado, rejeitado } = StatusPedido;

/** Every step that people take an order through, from its being placed to its end. */
export const movimentos = {
  /** The customer books a slot of a later shift. He may still change his mind until the business has confirmed. */
  agendar: { de: [emCadastro, novo, agendado, aguardandoPagamento], para: agendado },
  confirmar: {
    de: [novo],
    para: confirmado,
    permissoes: [PermissaoPedido.confirmar],
    // Whoever accepts the order accepts the distance with it.
    grava: ({ st_entrega }) =>
      st_entrega === StatusEntrega.distanciaMaior ? { st_entrega: StatusEntrega.novoOk } : {},
  },
  produzir: { de: [confirmado], para: andamento, permissoes: [PermissaoPedido.produzir] },
  entregar: {
    de: [confirmado, andamento],
    para: entregando,
    se: ({ tipo }) => tipo === TipoPedido.entregar,
    permissoes: [PermissaoPedido.entregar],
  },
  retirar: {
    de: [confirmado, andamento],
    para: prontoRetirar,
    se: ({ tipo }) => tipo === TipoPedido.levar,
    permissoes: [PermissaoPedido.confirmar, PermissaoPedido.produzir],
    linhas: StatusProduto.pronto,
  },
  finalizar: {
    de: [novo, confirmado, andamento, entregando, prontoRetirar, finalizadoCliente, aguardandoPagamento],
    para: finalizado,
    // At a table the bill may be asked for before anybody has confirmed the order.
    se: ({ status, pago, tipo }) =>
      (status !== novo || tipo === TipoPedido.consumir) && (status !== aguardandoPagamento || pago),
    permissoes: [PermissaoPedido.finalizar],
    linhas: StatusProduto.pronto,
  },
  /** Only what a customer has asked for can be refused. */
  rejeitar: {
    de: [novo],
    para: rejeitado,
    se: ({ cliente_solicitou }) => cliente_solicitou,
    permissoes: [PermissaoPedido.rejeitar],
    linhas: StatusProduto.cancelado,
  },
  cancelar: {
    de: [confirmado, andamento, entregando, prontoRetirar, finalizadoCliente, aguardandoPagamento, agendado],
    para: cancelado,
    permissoes: [PermissaoPedido.cancelar],
    linhas: StatusProduto.cancelado,
  },
  /** The customer cancels what he has ordered himself, unless the staff has worked on it since, or was paid for it. */
  desistir: {
    de: [novo, agendado],
    para: cancelado,
    se: (pedido) =>
      pedido.cliente_solicitou &&
      !(pedido.atendente || pedido.impresso) &&
      pedido.tipo !== TipoPedido.consumir &&
      !recebidoNaLoja(pedido),
    linhas: StatusProduto.cancelado,
    grava: () => ({ cli_cancelou: true }),
  },
} as const satisfies Record<string, Movimento>;

export type NomeMovimento = keyof typeof movimentos;

/** Whether the order, as it stands now, can take this step. */
export function permiteMover(pedido: Pedido, nome: NomeMovimento): boolean {
  const { de, se }: Movimento = movimentos[nome];
  return pedido.status !== null && de.includes(pedido.status) && (se?.(pedido) ?? true);
}

/** An order with a valid receipt cannot be called off: the receipt has to be cancelled first. */
export function exigeCancelarNota({ notaFiscal }: Pedido, nome: NomeMovimento): boolean {
  const { para } = movimentos[nome];
  return Boolean(notaFiscal?.emitida) && (para === cancelado || para === rejeitado);
}

/** Whether the order is its customer's alone: he may change it and call it off. */
export function aindaDoCliente(pedido: Pedido): boolean {
  return permiteMover(pedido, 'desistir') && !exigeCancelarNota(pedido, 'desistir');
}

/** Whether this person may take the order through this step now. */
export function podeMover(pedido: Pedido | null | undefined, nome: NomeMovimento, pessoa: Pessoa): boolean {
  const { permissoes }: Movimento = movimentos[nome];
  const autorizado = permissoes ? permissoes.some((uma) => temAcessoPedido(pessoa.usuario, uma)) : ehCliente(pessoa);
  return Boolean(pedido) && autorizado && permiteMover(pedido!, nome);
}

/** What the step changes in the order, and nothing else. */
export function efeitoDe(nome: NomeMovimento, pedido: Pedido): Partial<Pedido> {
  const { para, linhas, grava }: Movimento = movimentos[nome];
  return {
    status: para,
    ...(linhas && { produtos: pedido.produtos.map((linha) => ({ ...linha, statusProduto: linhas })) }),
    ...grava?.(pedido),
  };
}

const ENCERRADOS: readonly unknown[] = [finalizado, cancelado, rejeitado];

/** Nothing leads out of these. */
export function encerrado({ status }: Pick<Pedido, 'status'>): boolean {
  return ENCERRADOS.includes(status);
}

/** Somebody is still entering it. */
export function ehRascunho({ status }: Partial<Pick<Pedido, 'status'>>): boolean {
  return !status || status === emCadastro;
}

/** The business has not taken it on, nor may somebody be paying for exactly this. */
export function aindaNaoAceito({ status }: Pick<Pedido, 'status'>): boolean {
  return status === emCadastro || status === novo || status === agendado;
}

/** Until the business takes it on, an order is the customer's, who may place it in another way. */
const DO_CLIENTE: readonly unknown[] = [emCadastro, novo, agendado, aguardandoPagamento];

/**
 * The status that is stored when somebody saves a whole order after working on a copy of it. The copy may be old by
 * then: it never takes an order back, neither from the business nor to before its payment.
 */
export function statusAoSalvar(guardado: Pedido, copia: Pedido): StatusPedido | null {
  if (ehRascunho(guardado)) return copia.status;
  const esperaDeNovo = copia.status === emCadastro || copia.status === aguardandoPagamento;
  const cabeAoCliente = DO_CLIENTE.includes(guardado.status) && DO_CLIENTE.includes(copia.status);
  return cabeAoCliente && !(guardado.pago && esperaDeNovo) ? copia.status : guardado.status;
}

export function ehCliente({ usuario, anonimo = false }: Pessoa): boolean {
  return anonimo || usuario?.tipo === TipoUsuario.cliente;
}
