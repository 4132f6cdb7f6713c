import type { Usuario } from '../../accounts/usuario';
import type { Endereco } from '../../core/business-document/endereco';
import type { Coluna } from '../../core/export/tabela';

const ENDERECOS = 3;
const MEMBROS: [titulo: string, membro: keyof Endereco][] = [
  ['Logradouro', 'logradouro'],
  ['Número', 'numero'],
  ['Complemento', 'complemento'],
  ['Bairro', 'bairro'],
  ['Cidade', 'cidade'],
  ['UF', 'uf'],
  ['CEP', 'cep'],
  ['Referência', 'referencia'],
  ['Latitude', 'latitude'],
  ['Longitude', 'longitude'],
];

/** The register as a spreadsheet. What only some customers have stands behind what all have. */
export const COLUNAS: Coluna<Usuario>[] = [
  { titulo: 'Nome', valor: ({ nome }) => nome },
  { titulo: 'Celular', valor: ({ celular }) => celular },
  { titulo: 'E-mail', valor: ({ email }) => email },
  { titulo: 'Quantidade de Pedidos', valor: ({ qntPedidos }) => qntPedidos ?? 0, tipo: 'inteiro' },
  { titulo: 'CPF/CNPJ', valor: ({ cpf, cnpj }) => cpf || cnpj },
  { titulo: 'Data Cadastro', valor: ({ dataCadastro }) => dataCadastro },
  { titulo: 'Data Nascimento', valor: ({ dataNascimento }) => dataNascimento },
  { titulo: 'Fidelidade Cashback', valor: ({ score }) => score || null, opcional: true },
  { titulo: 'Fidelidade Produtos', valor: ({ scoreProdutos }) => scoreProdutos || null, opcional: true },
  ...Array.from({ length: ENDERECOS }, (_, i) => MEMBROS.map((membro) => colunaDoEndereco(i, ...membro))).flat(),
];

/** All columns of an address come with the first customer who has it, also those that are empty for him. */
function colunaDoEndereco(i: number, titulo: string, membro: keyof Endereco): Coluna<Usuario> {
  const valor = ({ enderecos }: Usuario) => enderecos?.[i] && (enderecos[i][membro] || '');
  return { titulo: `${titulo} ${i + 1}`, valor, opcional: true };
}
