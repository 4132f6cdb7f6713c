import type { Usuario } from '../accounts/usuario';
import { cpfCnpjValido } from '../core/forms/cpf-cnpj';
import type { ClientePedido } from '../orders/record/pedido';

type Comprador = Pick<Usuario, 'nome' | 'celular' | 'email' | 'cpf' | 'cnpj'>;

/**
 * The customer as the order keeps him. `anterior` is the copy made before: what he has typed for the receipt stays, also
 * if he wants no document on it; one that was copied from his account follows it.
 */
export function clienteDoPedido(
  uid: string,
  { nome, celular, email, cpf, cnpj }: Comprador,
  anterior?: ClientePedido | null,
): ClientePedido {
  const proprio = [cpf, cnpj].find((documento) => cpfCnpjValido(documento));
  const cpfCnpjDaConta = anterior?.cpfCnpjDaConta ?? !anterior?.cpfCnpj;
  return {
    uid,
    nome: nome?.trim() || null,
    celular: celular ?? null,
    cpfCnpj: (cpfCnpjDaConta ? proprio : anterior?.cpfCnpj) || null,
    cpfCnpjDaConta,
    ...(email && { email }),
  };
}
