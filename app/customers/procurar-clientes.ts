import type { Usuario } from '../accounts/usuario';
import { procurarPor } from '../core/lists/procurar-por';

/** The customers of the register with that name, phone or street. */
export const filtrarClientes = procurarPor<Usuario>(({ nome, celular, enderecos }) => [
  nome,
  celular,
  ...(enderecos ?? []).map(({ logradouro }) => logradouro),
]);

const porNomeOuCelular = procurarPor<Usuario>(({ nome, celular }) => [nome, celular]);
const porTudo = procurarPor<Usuario>(({ nome, celular, cpf, email }) => [nome, celular, cpf, email]);

/** Whom somebody may mean who is typing a name or a phone, from the third character on. */
export function sugerirClientes(clientes: Usuario[], termo: string | null | undefined, completo = false): Usuario[] {
  if (!termo || termo.trim().length < 3) return [];
  return (completo ? porTudo : porNomeOuCelular)(clientes, termo);
}
