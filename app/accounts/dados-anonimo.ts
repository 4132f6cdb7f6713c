import type { Endereco } from '../core/business-document/endereco';
import type { Cartao } from '../payment/cartao';
import { limparNome } from './limpar-nome';

const CHAVE = 'anonimo';

/** What a customer without an account has told about himself. It stays on his device. */
export interface DadosAnonimo {
  uid: string;
  nome?: string | null;
  celular?: string | null;
  enderecos?: Endereco[] | null;
  cartoes?: Cartao[] | null;
  cpf?: string | null;
  cnpj?: string | null;
  idPagarMe?: string | null;
  idMercadoPago?: string | null;
}

export function guardarAnonimo({ uid, nome, celular, enderecos, ...outros }: DadosAnonimo): void {
  const dados = {
    uid,
    nome: limparNome(nome ?? '') || null,
    celular: celular || null,
    enderecos: enderecos ?? [],
    ...outros,
  };
  localStorage.setItem(CHAVE, JSON.stringify(dados));
}

/** Undefined when nothing readable is stored. */
export function lerAnonimo(): DadosAnonimo | undefined {
  try {
    return (JSON.parse(localStorage.getItem(CHAVE) ?? 'null') as DadosAnonimo | null) ?? undefined;
  } catch {
    return undefined;
  }
}
