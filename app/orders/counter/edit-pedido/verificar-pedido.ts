import { temEndereco } from '../../../core/business-document/endereco';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { pagoOnline } from '../../record/pago-online';
import { TipoPedido, type Pedido } from '../../record/pedido';
import { trocoInvalido } from '../../record/troco';
import type { NomeDoCampo } from './formulario';
import type { Segmento } from './pedido-em-edicao';

/** What the checks before saving need to know besides the order. */
export interface Formulario {
  /** The fields in which something is wrong. */
  invalidos: ReadonlySet<NomeDoCampo>;
  /** Delivery is priced by distance, so the street may be unknown. */
  taxaPorKm: boolean;
  /** Orders carry the number of a table; the business also serves at tables. */
  exibeMesa: boolean;
  podeConsumir: boolean;
}

/** Why the order cannot be saved whatever is typed into the fields. */
export function recusarPagamento(pedido: Pedido): string | undefined {
  if (pagoOnline(pedido)) {
    const naMaquina = pedido.forma_pagamento === FormaPagamentoTipo.online;
    return `Não é possível alterar pedido pago por "${naMaquina ? 'Pagamento pelo app' : 'Transferência Pix'}".`;
  }
  return trocoInvalido(pedido) ? 'O cliente precisa efetuar o pagamento total do pedido.' : undefined;
}

/** What the person is told, and the part of the editor in which it can be mended. */
export interface Falta {
  aviso: string;
  onde: Segmento;
}

/** What is still missing, the most important first. */
export function oQueFalta(pedido: Pedido, formulario: Formulario): Falta | undefined {
  const { invalidos, exibeMesa, podeConsumir } = formulario;
  if (levarInvalido(pedido, exibeMesa)) {
    const mesa = podeConsumir && exibeMesa ? ' ou número da mesa' : '';
    return { aviso: `Insira o nome do cliente${mesa}.`, onde: 'cliente' };
  }
  const semCliente = invalidos.has('nome') || invalidos.has('celular');
  const semEndereco = enderecoInvalido(pedido, formulario);
  if (semCliente && semEndereco) return { aviso: 'Insira o nome do cliente e seu endereço.', onde: 'cliente' };
  if (semCliente) return { aviso: 'Insira os dados do cliente.', onde: 'cliente' };
  if (semEndereco) return { aviso: 'Insira o endereço do cliente.', onde: 'cliente' };
  if (invalidos.has('endereco')) return { aviso: 'Defina o endereço de entrega.', onde: 'cliente' };
  if (!pedido.produtos.length) return { aviso: 'Adicione produtos no pedido.', onde: 'produtos' };
  return invalidos.size ? { aviso: 'Verifique todos os campos e tente novamente.', onde: 'dados' } : undefined;
}

/** Somebody who fetches an order has to be called by something. */
function levarInvalido({ tipo, cliente, numero_mesa }: Pedido, exibeMesa: boolean): boolean {
  return tipo === TipoPedido.levar && !cliente?.nome && !(exibeMesa && numero_mesa);
}

export function enderecoInvalido(
  { tipo, endereco_entrega }: Pedido,
  { invalidos, taxaPorKm }: Pick<Formulario, 'invalidos' | 'taxaPorKm'>,
): boolean {
  if (tipo !== TipoPedido.entregar) return false;
  const campos: NomeDoCampo[] = taxaPorKm ? ['numero'] : ['endereco', 'bairro', 'logradouro', 'numero'];
  return !temEndereco(endereco_entrega) || campos.some((campo) => invalidos.has(campo));
}
