/** "+5541999998888" as the phone fields show it; landlines have one digit less. Empty when the account has none. */
export function celularDaConta(telefone: string | undefined): string {
  const numero = (telefone ?? '').replace(/^\+55/, '').replace(/\D/g, '');
  return numero.replace(/^(\d{2})(\d{4,5})(\d{4})$/, '($1) $2-$3');
}
