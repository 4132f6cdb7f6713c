import type { Usuario } from '../../../../accounts/usuario';
import type { Endereco } from '../../../../core/business-document/endereco';

/** The default address of a customer in one line, for the register. */
export function enderecoDoCliente({ enderecos }: Usuario): string | null {
  const endereco = enderecos?.find(({ padrao }) => padrao) ?? enderecos?.[0];
  if (!endereco) return null;
  const { bairro, logradouro, numero } = endereco;
  return [bairro || 'Bairro não identificado', logradouro || 'Logradouro não identificado', numero || '0'].join(' - ');
}

/** An address while it is being filled in, with what is still missing. */
export function linhasDoFormulario({ logradouro, numero, bairro, cidade, uf }: Endereco): string[] {
  return [
    `${logradouro || 'Logradouro não informado'} - ${numero || 'sem número'}`,
    [bairro || 'Bairro não informado', cidade, uf].filter(Boolean).join(' - '),
  ];
}
