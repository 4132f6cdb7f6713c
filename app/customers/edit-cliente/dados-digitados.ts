import { celularDaConta } from '../../accounts/celular-da-conta';
import type { Usuario } from '../../accounts/usuario';
import { formatarCpfCnpj } from '../../core/forms/cpf-cnpj';

/** The fields of the editor. `documento` is a CPF or a CNPJ. */
export interface CamposDoCliente extends Pick<
  Usuario,
  'celular' | 'dataNascimento' | 'indicadorEstadual' | 'inscricaoEstadual' | 'enderecos'
> {
  nome: string;
  documento: string | null;
}

/** A stored customer in the fields. Numbers get their punctuation, however they were written. */
export function emCampos({ nome, celular, cpf, cnpj, enderecos, ...cliente }: Usuario): CamposDoCliente {
  return {
    ...cliente,
    nome: nome ?? '',
    celular: celularDaConta(celular ?? undefined),
    documento: formatarCpfCnpj(soDigitos(cpf || cnpj)) || null,
    enderecos: enderecos ?? [],
  };
}

/** What was typed, as the customer's document holds it. A tax number that was emptied stays as it is stored. */
export function dadosDigitados({ documento, inscricaoEstadual, ...dados }: Partial<CamposDoCliente>): Usuario {
  const numero = soDigitos(documento);
  return {
    ...dados,
    ...(numero && (numero.length > 11 ? { cnpj: numero, cpf: null } : { cpf: numero, cnpj: null })),
    ...(inscricaoEstadual !== undefined && { inscricaoEstadual: soDigitos(inscricaoEstadual) || null }),
  };
}

function soDigitos(texto: string | null | undefined): string {
  return (texto ?? '').replace(/\D/g, '');
}
