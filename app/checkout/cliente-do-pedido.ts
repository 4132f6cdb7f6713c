import type { Usuario } from '../accounts/usuario';
import { cpfCnpjValido } from '../core/forms/cpf-cnpj';
import type { ClientePedido } from '../orders/record/pedido';

type Comprador = Pick<Usuario, 'nome' | 'celular' | 'email' | 'cpf' | 'cnpj'>;

/** The customer as the order keeps him. `anterior` is the copy made before, with the document that he has typed. */
export function clienteDoPedido(
  uid: string,
  { nome, celular, email, cpf, cnpj }: Comprador,
  anterior?: ClientePedido | null,
): ClientePedido {
  const proprio = [cpf, cnpj].find((documento) => cpfCnpjValido(documento));
  return {
    uid,
    nome: nome?.trim() || null,
    celular: celular ?? null,
    cpfCnpj: anterior?.cpfCnpj || proprio || null,
    ...(email && { email }),
  };
}
