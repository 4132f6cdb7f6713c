import type { Endereco } from '../../../../core/business-document/endereco';
import { StatusEntrega, StatusPedido, type Pedido } from '../../../pedido';

export function temEndereco({ endereco_entrega }: Pedido): boolean {
  const { logradouro, bairro, cep, cidade } = endereco_entrega ?? {};
  return Boolean(logradouro || bairro || cep || cidade);
}

/** The address in the lines in which it stands on an envelope: street, town, and how to find the door. */
export function getEndereco(endereco: Endereco): string[] {
  const { logradouro, numero, complemento, bairro, cidade, uf, referencia } = endereco;
  const rua = [
    logradouro,
    numero && `, ${numero}`,
    complemento?.trim() && ` - ${complemento.trim()}`,
    bairro && ` - ${bairro.trim()}`,
  ];
  const lugar = [cidade?.trim(), uf && `/${uf.trim()}`];
  return [rua, lugar, [referencia?.trim()]].map((partes) => partes.filter(Boolean).join('')).filter(Boolean);
}

/** A phone number as it is dialled. */
export function celular(digitado: string): string {
  return digitado.replace(' ', '').replace('(', '').replace(')', '').replace('-', '').trim();
}

/** What the customer is told while the fee of his delivery is open. */
export function msgTaxa({ status, st_entrega }: Pedido): string | undefined {
  const aberta = st_entrega === StatusEntrega.novoBairro || st_entrega === StatusEntrega.distanciaMaior;
  if (!status || !aberta) return undefined;
  if (status === StatusPedido.rejeitado) return 'Infelizmente não conseguimos te atender!';
  return st_entrega === StatusEntrega.novoBairro
    ? 'Vamos verificar se conseguiremos entregar no seu bairro'
    : 'Vamos verificar se conseguiremos entregar nessa distância';
}
