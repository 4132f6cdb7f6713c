import type { Endereco } from '../core/business-document/endereco';
import { enderecoEmTexto } from '../core/business-document/endereco-em-linhas';

/** A place where customers fetch their orders (`enderecos_retirar`). Orders keep a copy, found again by its `id`. */
export interface EnderecoRetirar extends Partial<
  Pick<Endereco, 'logradouro' | 'numero' | 'complemento' | 'bairro' | 'cidade' | 'uf'>
> {
  id: string;
  nome?: string;
}

/** "Balcão: Rua das Flores, 45 - Centro" */
export function rotuloDoLugar({ nome, ...endereco }: EnderecoRetirar): string {
  return [nome, enderecoEmTexto(endereco)].filter(Boolean).join(': ');
}
