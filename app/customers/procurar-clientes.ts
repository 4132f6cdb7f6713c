import type { Usuario } from '../accounts/usuario';

/** The customers of the register whose name, phone or street holds the text, just as it was typed. */
export function filtrarClientes(clientes: Usuario[], termo: string): Usuario[] {
  if (!termo) return clientes;
  const procurado = termo.toLowerCase();
  return clientes.filter(
    ({ nome, celular, enderecos }) =>
      nome?.toLowerCase().includes(procurado) ||
      celular?.includes(termo) ||
      enderecos?.some(({ logradouro }) => logradouro?.toLowerCase().includes(procurado)),
  );
}

/** Whom somebody may mean who is typing a name or a phone, from the third character on. */
export function sugerirClientes(clientes: Usuario[], termo: string | null | undefined, completo = false): Usuario[] {
  if (!termo || termo.length < 3) return [];
  const procurado = limpar(termo);
  return clientes.filter(
    ({ nome, celular, cpf, email }) =>
      nome?.toLowerCase().includes(procurado.toLowerCase()) ||
      contem(celular, procurado) ||
      (completo && (contem(cpf, procurado) || contem(email, procurado))),
  );
}

function contem(texto: string | null | undefined, procurado: string): boolean {
  return Boolean(texto) && limpar(texto!).includes(procurado);
}

/** Without what a mask puts in; the blank after the area code stays. */
function limpar(texto: string): string {
  return texto.trim().replace(/[^\w\s]/g, '');
}
