import type { Usuario } from '../../../app/accounts/usuario';
import { cpfCnpjValido } from '../../../app/core/forms/cpf-cnpj';
import type { ClientePedido } from '../../../app/orders/record/pedido';
import { celularReal } from '../customers/celular';
import type { Desejo } from './desejo';

/** The customer as the order keeps him. `anterior` is what it has kept of him so far. */
export function quemPede(
  uid: string,
  dito: Desejo['cliente'],
  conta: Pick<Usuario, 'cpf' | 'cnpj'> | undefined,
  anterior: ClientePedido | null | undefined,
): ClientePedido {
  const { nome = null, celular = null, cpfCnpj = null } = dito;
  const daConta = [conta?.cpf, conta?.cnpj].find((documento) => cpfCnpjValido(documento)) ?? null;
  // What was typed for the receipt stays, also nothing; a document that was copied from the account follows it.
  const copiado = anterior?.cpfCnpjDaConta && anterior.cpfCnpj === cpfCnpj;
  const documento = copiado ? daConta : cpfCnpj;
  return {
    ...(dito as ClientePedido),
    uid,
    nome,
    celular: celularReal(celular) ?? celular,
    cpfCnpj: documento,
    cpfCnpjDaConta: documento === daConta,
    ...(anterior?.id && { id: anterior.id }),
  };
}
