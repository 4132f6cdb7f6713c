/*
 * Turns a stored fiscal receipt into the lines of a ticket, from the name of the shop down to the
 * access key. It reads nothing else and changes nothing.
 */
import { dinheiro } from '../../../app/core/dinheiro';
import { numeroLegivel } from '../../../app/core/numero-legivel';
import type { NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import type { Stored } from '../../business/frame/plain-values';
import type { Linha } from './ticket';

/** A fiscal receipt for the customer. */
export function ticketDaNota(nota: Stored<NotaFiscal>, local: string): Linha[] {
  const { tipoNotaFiscal, numero, serie, produtos, valorEntrega, desconto, total, cliente, chaveNfe } = nota;
  // A line without a second argument gets no `valor` at all, while `null` is still passed on to
  // `dinheiro`.
  const linha = (texto: string, valor?: number | null): Linha => ({
    texto,
    tamanho: 1,
    ...(valor !== undefined && { valor: dinheiro(valor) }),
  });
  // A weight goes before a quantity, and without either the line counts 1. Delivery and discount
  // are left out when zero or missing; a discount of 5 is shown as -5.
  return [
    linha(local),
    { texto: `Danfe ${tipoNotaFiscal}`, tamanho: 1.4, negrito: true },
    linha(`Número ${numero} Série ${serie}`),
    { texto: '', tamanho: 1, separa: true },
    ...produtos.map(({ qnt, peso, produto, valor }) =>
      linha(`${peso ? `${numeroLegivel(peso)} kg` : (qnt ?? 1)} ${produto.nome}`, valor),
    ),
    ...(valorEntrega ? [linha('Entrega', valorEntrega)] : []),
    ...(desconto ? [linha('Desconto', -desconto)] : []),
    { texto: 'TOTAL', valor: dinheiro(total), tamanho: 1.4, negrito: true },
    { ...linha(cliente?.cpfCnpj ? `CPF/CNPJ ${cliente.cpfCnpj}` : 'Consumidor não identificado'), separa: true },
    linha(`Chave de acesso ${chaveNfe ?? ''}`),
  ];
}
