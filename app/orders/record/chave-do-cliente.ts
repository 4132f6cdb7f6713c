/**
 * Id of a customer's document, under which the business also keeps what he earns and owes. Of some customers an order
 * only knows the name.
 */
export function chaveDoCliente(
  cliente: { uid?: string | null; id?: string | null } | null | undefined,
): string | undefined {
  return cliente?.uid || cliente?.id || undefined;
}
