/*
 * Chooses the one message to show when a receipt cannot be issued yet, or undefined when nothing
 * stands in the way. The checks run in order and the first that applies wins, so their order is
 * their priority.
 */
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';

interface Situacao {
  clienteIncompleto: boolean;
  enderecoIncompleto: boolean;
  semProdutos: boolean;
  camposIncompletos: boolean;
  cpfCnpj: string | null;
}

/** What keeps a receipt from being issued, the weightiest first. */
export function faltaNaNota(situacao: Situacao): string | undefined {
  const { clienteIncompleto, enderecoIncompleto, semProdutos, camposIncompletos, cpfCnpj } = situacao;
  if (clienteIncompleto && enderecoIncompleto) return 'Insira o nome do cliente e seu endereço!';
  if (clienteIncompleto) return 'Insira os dados do cliente!';
  if (enderecoIncompleto) return 'Insira o endereço do cliente!';
  if (semProdutos) return 'Adicione produtos na nota!';
  if (camposIncompletos) return 'Verifique todos os campos e tente novamente!';
  // The document is optional: null or an empty text passes, and only a filled-in one is checked.
  return cpfCnpj && !cpfCnpjValido(cpfCnpj) ? 'O CPF/CNPJ do cliente está errado!' : undefined;
}
