import type { Usuario } from '../../../app/accounts/usuario';
import { cpfCnpjValido } from '../../../app/core/forms/cpf-cnpj';
import type { ClientePedido } from '../../../app/orders/record/pedido';
import { celularReal } from '../customers/celular';
import { emUmaLinha } from '../frame/em-uma-linha';
import type { Desejo } from './desejo';

/**
 * The customer as the order keeps him. Whoever has an account orders in its name: it may be the only one by which the
 * business finds what he owes. `anterior` is what the order has kept of him so far.
 */
export function quemPede(
  uid: string,
  dito: Desejo['cliente'],
  conta: Pick<Usuario, 'nome' | 'celular' | 'cpf' | 'cnpj'> | undefined,
  anterior: ClientePedido | null | undefined,
): ClientePedido {
  const { cpfCnpj = null } = dito;
  const dele = (campo: 'nome' | 'celular') => emUmaLinha(String(conta?.[campo] ?? '')).trim() || (dito[campo] ?? null);
  const celular = dele('celular');
  const daConta = [conta?.cpf, conta?.cnpj].find((documento) => cpfCnpjValido(documento)) ?? null;
  // What was typed for the receipt stays, also nothing; a document that was copied from the account follows it.
  const copiado = anterior?.cpfCnpjDaConta && anterior.cpfCnpj === cpfCnpj;
  const documento = copiado ? daConta : cpfCnpj;
  return {
    ...(dito as ClientePedido),
    uid,
    nome: dele('nome'),
    celular: celularReal(celular) ?? celular,
    cpfCnpj: documento,
    cpfCnpjDaConta: documento === daConta,
    ...(anterior?.id && { id: anterior.id }),
  };
}
