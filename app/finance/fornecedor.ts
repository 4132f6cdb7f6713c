/** Whom the business pays (`fornecedores`). */
export interface Fornecedor {
  id: string;
  nome: string;
  documento?: string | null;
  celular?: string | null;
  telefone?: string | null;
  email?: string | null;
}
